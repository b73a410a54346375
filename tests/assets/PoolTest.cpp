/*
 * Checks the pools that lend copies of prefabs: how they grow, what they do when they are
 * exhausted, whom they tell, and how a timer gives copies back. Pools are found by the name of
 * their object, so two living ones can't share it. A Row writes down each event it receives in a
 * string common to all of them, which shows the order of spawning and despawning.
 */
#include "assets/Pool.h"
#include "AssetsFixture.h"
#include "assets/Despawner.h"

namespace {
class Row : public Component, public IPooledInstanceSpawnedHandler, public IPooledInstanceDespawnedHandler {
public:
    void OnPooledInstanceSpawned() override { told += "+"; }
    void OnPooledInstanceDespawned() override { told += "-"; }
    // Shared by the copies and cleared by NewPool, so a test reads the events of its latest pool.
    static inline std::string told;
};

class PoolTest : public AssetsFixture {
protected:
    Pool& NewPool(PrefabPoolDescriptor descriptor)
    {
        Row::told.clear();
        Object& prefab = Object::New("row");
        prefab.Add<Row>();
        prefab.SetActive(false);
        descriptor.prefab = prefab;
        if (descriptor.eventExecution == EventExecution::None) descriptor.eventExecution = EventExecution::Self;
        Object& object = Object::New("rows");
        // The object is off while the pool gets its descriptor, so the pool first becomes active
        // with its prefab known.
        object.SetActive(false);
        Pool& pool = object.Add<Pool>();
        pool.Add(descriptor);
        object.SetActive(true);
        return pool;
    }
};
} // namespace

TEST_F(PoolTest, LendsCopiesAndMakesMore)
{
    Pool& pool = NewPool({.count = 1, .growSize = 3});
    EXPECT_EQ(Pools::Get("rows"), &pool);
    Row* first = pool.Spawn<Row>("row");
    Object* second = pool.Spawn("row");
    ASSERT_TRUE(first && second);
    EXPECT_TRUE(first->Self().IsActiveInTree());
    // The single copy is lent first; the second request makes three and lends one of them, which
    // leaves 3 - 1 = 2.
    EXPECT_EQ(pool.GetPrefabPool("row")->IdleCount(), 2);
    EXPECT_TRUE(PooledInstance::TryDespawn(second));
    EXPECT_TRUE(PooledInstance::TryDespawn(second)) << "it is a pooled copy, and back already";
    // The second despawn reports success too, but tells the copy nothing: two spawns, one despawn.
    EXPECT_EQ(Row::told, "++-");
    EXPECT_EQ(pool.GetPrefabPool("row")->IdleCount(), 3);

    EXPECT_EQ(pool.Spawn<Pool>("row"), nullptr);
    EXPECT_EQ(pool.GetPrefabPool("row")->IdleCount(), 3) << "without that component it stays";
    for (int i = 0; i < 3; ++i) pool.Spawn("row")->Destroy();
    EXPECT_NE(pool.Spawn("row"), nullptr) << "a new one for those that others destroyed";
    EXPECT_EQ(pool.TrySpawn("column"), nullptr) << "without a word";
    EXPECT_EQ(pool.Spawn("column"), nullptr);
    expectedLines = {"No prefab pool exists for prefab: column"};
}

TEST_F(PoolTest, TemplatesOfOneNameLendTheirOwnCopies)
{
    Object &plain = Object::New("row"), &told = Object::New("row"), &unknown = Object::New("row");
    Row& row = told.Add<Row>();
    Object& object = Object::New("rows");
    object.SetActive(false);
    Pool& pool = object.Add<Pool>();
    for (Object* prefab : {&plain, &told}) pool.Add({.prefab = *prefab});
    object.SetActive(true);
    EXPECT_EQ(pool.Spawn(plain)->Get<Row>(), nullptr);
    EXPECT_NE(pool.Spawn(row), nullptr);
    // Both templates are called "row" and only the second has the component, so the order in which
    // they were added decides this.
    EXPECT_NE(pool.Spawn<Row>("row"), nullptr) << "the name means the last one";
    EXPECT_EQ(pool.TrySpawn(unknown), nullptr) << "it only has that name";
}

TEST_F(PoolTest, ExhaustedPoolsDoAsTheirTypeSays)
{
    Pool& last = NewPool({.type = PrefabPoolType::FIFO, .count = 2});
    Object* first = last.Spawn("row");
    last.Spawn("row");
    EXPECT_EQ(last.Spawn("row"), first);
    // The third request finds both copies lent, takes the oldest back and lends it again: hence
    // the minus and then a plus.
    EXPECT_EQ(Row::told, "++-+");
    last.Self().Destroy();
    // The destroyed pool must be gone before the next one can take the name "rows".
    Loop::Step(0.01);

    Pool& fixed = NewPool({.type = PrefabPoolType::Fixed, .count = 1, .errorIfExhausted = true});
    EXPECT_NE(fixed.Spawn("row"), nullptr);
    EXPECT_EQ(fixed.Spawn("row"), nullptr);
    fixed.Self().Destroy();
    Loop::Step(0.01);

    EXPECT_EQ(NewPool({.count = 0, .growSize = 0}).Spawn("row"), nullptr);
    // The pool made just above is still there, so this one is refused for its name.
    NewPool({});
    expectedLines = {"Fixed prefab pool is exhausted (row)",
                     "Prefab pool type is Flexible, but does not allow growth (row)",
                     "A pool with this name already exists"};
}

TEST_F(PoolTest, PlainCopiesTellTheNearestHandlerThatIsSwitchedOn)
{
    Pool& pool = NewPool({.count = 0, .eventExecution = EventExecution::Hierarchy});
    pool.GetPrefab("row")->Get<Row>()->SetEnabled(false);
    pool.Spawn("row");
    EXPECT_EQ(Row::told, "");
    // The prefab's own handler is switched off, so the event goes up the tree and finds this one
    // on the pool's object.
    pool.Self().Add<Row>();
    pool.Spawn("row");
    EXPECT_EQ(Row::told, "+");
}

TEST_F(PoolTest, DespawnerGivesBackAfterAWhile)
{
    Pool& pool = NewPool({});
    Object* copy = pool.Spawn("row");
    Despawner& timer = copy->Add<Despawner>();
    Loop::RunFor(0.8);
    timer.Despawn();
    Loop::RunFor(0.8);
    EXPECT_TRUE(copy->IsActive()) << "a new call restarts the time";
    // The copy is still there 0.8 seconds after the last call and gone after 1.2.
    Loop::RunFor(0.4);
    EXPECT_FALSE(copy->IsActive());

    Ref<Object> stranger(Object::New("stranger"));
    DespawnManager::Register(*stranger, 1);
    DespawnManager::Deregister(*stranger);
    Loop::RunFor(1.2);
    EXPECT_TRUE(stranger) << "it was taken back";
    DespawnManager::Register(*stranger, 0);
    EXPECT_FALSE(stranger) << "what has no pool is destroyed";
}
