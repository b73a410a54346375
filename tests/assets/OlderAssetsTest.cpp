/*
 * Exercises the older way to load assets by key: the manager, the pools built on it and the older
 * dice view. Most tests put in a store that parks each request until Answer is called, so they can
 * look at the state between asking and arriving. The manager's state is static, so the fixture
 * resets it before and after each test. Unloading a key reaches through every layer: it destroys
 * the copies, ends the pool and answers those who still wait.
 */
#include "AssetsFixture.h"
#include "assets/DieAsset.h"
#include "assets/older/AddressableManager.h"
#include "assets/older/AssetReferencePool.h"
#include "assets/older/OldImage3D.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ObjectTemplate.h"
#include <gmock/gmock.h>

using testing::ElementsAre;
using Manager = AddressableAssetManager;

namespace {
// "a" and "b" carry the label "both"; GUIDs lead to each, and one to both of them.
class TableStore : public AddressableStore {
public:
    // guidB is written without dashes, so both spellings of a GUID are tried.
    static inline const std::string guidA = "0f8fad5b-d9cb-469f-a165-70867728950a",
                                    guidB = "0f8fad5bd9cb469fa16570867728950b",
                                    guidBoth = "0f8fad5b-d9cb-469f-a165-70867728950c";

    std::vector<std::string> Keys() const override { return {"a", "b", "x.bundle", guidA, guidB, guidBoth, "both"}; }
    // Several locations mean that a key stands for a group. No value at all, as for "x.bundle",
    // means that the key leads nowhere.
    std::optional<std::vector<Location>> Locate(const std::string& key) const override
    {
        const Location a{"a", "file a"}, b{"b", "file b"};
        if (key == "a" || key == guidA) return {{a}};
        if (key == "b" || key == guidB) return {{b}};
        if (key == "both" || key == guidBoth) return {{a, b}};
        return {};
    }
    // Notes the key and parks the answer, so nothing arrives inside the call itself. The key
    // "missing" gets an empty asset, as after a failed load; any other gets an object of that name
    // with one child.
    void Load(const std::string& key, std::function<void(Asset<Object>)> then) override
    {
        started.push_back(key);
        waiting.push_back([key, then = std::move(then)] {
            if (key == "missing") return then({});
            Object* made = nullptr;
            auto loaded = ObjectTemplate::Make([&](Object& parent) -> Object& {
                made = &Object::New(key, &parent);
                Object::New("child", made);
                return *made;
            });
            then(Asset<Object>(std::move(loaded)));
        });
    }
    // The list is taken out before the calls run. A callback that starts another load therefore
    // adds to the new list, which waits for the next Answer, and doesn't disturb this loop.
    void Answer()
    {
        for (const auto& call : std::exchange(waiting, {})) call();
    }
    std::vector<std::string> started;
    std::vector<std::function<void()>> waiting;
};

class OlderAssetsTest : public AssetsFixture {
protected:
    void SetUp() override
    {
        AssetsFixture::SetUp();
        Manager::Reset();
        AddressableStore::Set(&store);
    }
    // The store is a member of the fixture and dies with it, so its pointer is taken out before
    // the manager is cleared.
    void TearDown() override
    {
        AddressableStore::Set(nullptr);
        Manager::Reset();
        AssetsFixture::TearDown();
    }
    static Manager::Copies<Object> Copies(const std::string& key, int count)
    {
        return Manager::TryInstantiateMultiSync<Object>(key, count, {1, 2, 3}, {1, 0, 0, 0}, nullptr);
    }
    TableStore store;
};
} // namespace

TEST_F(OlderAssetsTest, AreLoadedOnceAndUnloadedForAll)
{
    std::string told;
    EventToken unloaded = Manager::OnAssetUnloaded.Add([&](const std::string& key) { told += "-" + key; });
    const auto answer = [&](Object* asset) { told += asset ? asset->Name() : "none"; };
    EXPECT_FALSE(Manager::TryGetOrLoadObjectAsync("a", answer));
    // The second request joins the load that is under way, so the store hears of "a" once. With
    // the request after the answer, which is served at once and returns true, `told` holds three
    // names: "aaa".
    EXPECT_FALSE(Manager::TryGetOrLoadObjectAsync("a", answer));
    EXPECT_TRUE(Manager::IsLoading("a"));
    EXPECT_EQ(Manager::TryGetObjectSync("a"), nullptr);
    store.Answer();
    EXPECT_TRUE(Manager::TryGetOrLoadObjectAsync("a", answer));
    EXPECT_EQ(told, "aaa");
    EXPECT_THAT(store.started, ElementsAre("a"));
    EXPECT_THROW(Manager::TryGetComponentSync<DieAsset>("a"), ConversionException);

    EXPECT_THAT(Manager::LoadedAssets(), ElementsAre(Manager::TryGetObjectSync("a")));

    // An empty list and no value differ: none is asked for here, but the asset is loaded. After
    // the unload below, the same function returns no value.
    EXPECT_TRUE(Copies("a", 0)) << "no copies, but there is something to copy";
    const std::vector<Object*> copies = Copies("a", 3).value();
    EXPECT_EQ(copies[0]->Position(), glm::vec3(1, 2, 3));
    copies[1]->Destroy();
    Loop::Step(0.01);
    EXPECT_EQ(Manager::InstantiatedCount("a"), 2);
    Ref<Object> last = copies[2];
    Manager::Unload("a");
    // The copies are gone as soon as Unload returns, without a step of the Loop.
    EXPECT_FALSE(last);
    EXPECT_FALSE(Manager::IsLoaded("a") || Manager::IsInstantiated("a"));
    EXPECT_EQ(told, "aaa-a");
    EXPECT_FALSE(Copies("a", 3));
    Manager::Unload("a");
    Manager::DestroyAllInstances("a");
    expectedLines = {"AddressableAssetManager::Cannot Unload RuntimeKey 'a': It is not loading or loaded.",
                     "AssetReference 'a' has not been instantiated. 0 Instances destroyed."};
}

TEST_F(OlderAssetsTest, AreCopiedAsSoonAsTheyAreThere)
{
    const glm::quat upright(1, 0, 0, 0);
    EXPECT_EQ(Manager::TryInstantiateSync<Object>("b", {}, upright, nullptr), nullptr);
    Object* copy = nullptr;
    const auto answer = [&](Object* made) { copy = made; };
    EXPECT_FALSE(Manager::TryInstantiateOrLoadAsync<Object>("b", {1, 2, 3}, upright, nullptr, answer));
    // It starts out as a real die, so that null afterwards proves that the callback ran.
    DieAsset* die = &Object::New("die").Add<DieAsset>();
    Manager::TryGetOrLoadComponentAsync<DieAsset>("b", [&](DieAsset* found) { die = found; });
    store.Answer();
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->Position(), glm::vec3(1, 2, 3));
    EXPECT_EQ(die, nullptr) << "it is no die";
    EXPECT_NE(Manager::TryInstantiateSync<Object>("b", {}, upright, nullptr), copy);
    EXPECT_EQ(Manager::InstantiatedCount("b"), 2);
}

TEST_F(OlderAssetsTest, WhatCouldNotBeHadHasNoParts)
{
    DieAsset* die = &Object::New("die").Add<DieAsset>();
    const auto answer = [&](DieAsset* found) { die = found; };
    Manager::TryGetOrLoadComponentAsync<DieAsset>("missing", answer);
    store.Answer();
    EXPECT_EQ(die, nullptr);
    // A failed load is still a finished one: the key counts as loaded, with a null object. Who was
    // waiting is told null, but who asks for a component afterwards gets an exception.
    EXPECT_TRUE(Manager::IsLoaded("missing"));
    EXPECT_EQ(Manager::TryGetObjectSync("missing"), nullptr);
    EXPECT_THROW(Manager::TryGetOrLoadComponentAsync<DieAsset>("missing", answer), ConversionException);
}

TEST_F(OlderAssetsTest, ALabelLoadsAllThatCarriesIt)
{
    std::size_t loaded = 0;
    Manager::LoadAssetsByLabelAsync("both", [&](const std::vector<Manager::Handle>& all) { loaded = all.size(); });
    EXPECT_TRUE(Manager::IsLoading(TableStore::guidA));
    store.Answer();
    EXPECT_EQ(loaded, 2u);
    EXPECT_TRUE(Manager::IsLoaded(TableStore::guidA) && Manager::IsLoaded(TableStore::guidB));
    // The label's assets are kept under the GUIDs that lead to one asset each. guidBoth leads to
    // two and "a" is a plain name, so neither is counted as loaded.
    EXPECT_FALSE(Manager::IsLoaded(TableStore::guidBoth) || Manager::IsLoaded("a"));
    EXPECT_EQ(Manager::loadingAssetsCount(), 0);
    Manager::UnloadByLabel("both");
    EXPECT_EQ(Manager::loadedAssetsCount(), 0);
    // No Answer is needed, since there is nothing to load. `loaded` was 2, so 0 shows that the
    // callback was called with an empty list.
    Manager::LoadAssetsByLabelAsync("nothing", [&](const std::vector<Manager::Handle>& all) { loaded = all.size(); });
    EXPECT_EQ(loaded, 0u);
    Manager::UnloadByLabel("  ");
    Manager::UnloadByLabel("nothing");
    expectedLines = {"AddressableAssetManager::UnloadByLabel Label cannot be empty.",
                     "AddressableAssetManager::UnloadByLabel Cannot Unload by label 'nothing'"};
}

TEST_F(OlderAssetsTest, PoolsLendTheirCopies)
{
    auto pool = AssetReferencePool::GetOrCreate("a", 6);
    EXPECT_EQ(AssetReferencePool::GetOrCreate("a"), pool);
    EXPECT_EQ(pool->TakeSync({}, {1, 0, 0, 0}, nullptr), nullptr);
    Object* awaited = nullptr;
    EXPECT_FALSE(pool->TryTake({}, {1, 0, 0, 0}, nullptr, [&](Object* taken) { awaited = taken; }));
    store.Answer();
    ASSERT_TRUE(awaited);
    EXPECT_TRUE(awaited->Find("child")->IsActive());
    EXPECT_EQ(pool->Count(), 6) << "six were free: no more are made";
    Object* next = pool->TakeSync({4, 5, 6}, {1, 0, 0, 0}, nullptr);
    // With one of the six copies lent, this take makes five more: 6 + 5 = 11. The take further
    // down finds ten free copies and makes none, so destroying one leaves 10.
    EXPECT_EQ(pool->Count(), 11);
    EXPECT_EQ(next->Position(), glm::vec3(4, 5, 6));
    awaited->Get<PoolObject>()->ReturnToPool();
    EXPECT_FALSE(awaited->Find("child")->IsActive());
    EXPECT_EQ(pool->TakeSync({}, {1, 0, 0, 0}, nullptr), awaited) << "the first that is free";
    next->Destroy();
    Loop::Step(0.01);
    EXPECT_EQ(pool->Count(), 10);
    Manager::Unload("a");
    // Unloading the asset also takes its pool off the list. Who still holds the pool finds it no
    // longer ready.
    EXPECT_EQ(AssetReferencePool::TryGetPool("a"), nullptr);
    EXPECT_FALSE(pool->isReady());
    expectedLines = {"AssetReferencePool Error: not ready."};
}

TEST_F(OlderAssetsTest, WhoWaitsForAPoolThatGoesGetsNone)
{
    int answers = 0;
    // Counts only answers without a copy. The waiting request is answered by Unload itself, the
    // later one at once; each writes the same line.
    const auto answer = [&](Object* taken) { answers += !taken; };
    auto pool = AssetReferencePool::GetOrCreate("a");
    pool->TryTake({}, {1, 0, 0, 0}, nullptr, answer);
    Manager::Unload("a");
    EXPECT_EQ(answers, 1);
    pool->TryTake({}, {1, 0, 0, 0}, nullptr, answer);
    EXPECT_EQ(answers, 2);
    expectedLines = {"AssetReferencePool Error: not ready.", "AssetReferencePool Error: not ready."};
}

TEST_F(OlderAssetsTest, ACopyComesBackAsItWas)
{
    class Listener : public PoolBehaviour {
    public:
        std::string told;

    protected:
        void OnAwakeFromPool() override { told += "+"; }
        void OnReturnToPool() override { told += "-"; }
    };
    Object& copy = Object::New("copy");
    Listener& listener = copy.Add<Listener>();
    Object::New("off", &copy).SetActive(false);
    DieAsset& dark = copy.Add<DieAsset>();
    dark.SetEnabled(false);
    PoolObject& pooled = copy.Add<PoolObject>();
    // This object belongs to no pool, which writes the expected line, but its parts are switched
    // off all the same.
    pooled.ReturnToPool();
    EXPECT_FALSE(listener.IsEnabled());
    Object::New("later", &copy).SetActive(false);
    pooled.AwakeFromPool();
    EXPECT_TRUE(listener.IsEnabled());
    EXPECT_FALSE(dark.IsEnabled() || copy.Find("off")->IsActive());
    // A child added while the copy rests was not there when the states were noted, so it is
    // switched on. "off" and the die were noted as off and stay so.
    EXPECT_TRUE(copy.Find("later")->IsActive());
    EXPECT_EQ(listener.told, "-+");
    expectedLines = {"I DONT HAVE A POOL and it's Summer!"};
}

// The game's own addresses, as the lab uses them.
TEST_F(OlderAssetsTest, OlderViewsShowDice)
{
    // Without the test's store the manager uses the game's own addresses again.
    AddressableStore::Set(nullptr);
    OldImage3D& view = Object::New("view").Add<OldImage3D>();
    view.Self().Add<Image>();
    view.Initialize(true);
    const DDice &first = *GameData::dice().Item(0), &second = *GameData::dice().Item(1);
    int shown = 0;
    view.SetData(&first, [&] { ++shown; });
    EXPECT_TRUE(view.IsLoading()) << "nobody has read the names yet: it is never answered";
    view.Unload();
    Manager::Initialise();
    view.SetData(&first, [&] { ++shown; });
    view.SetData(&first, [&] { ++shown; });
    view.SetData(&second, [&] { ++shown; });
    EXPECT_EQ(shown, 1) << "the second row is refused";
    WaitFor([&] { return !view.IsLoading(); });
    // One answer is the refusal of the second row, two are for the first row asked for twice. The
    // request made before Initialise was dropped by Unload and adds nothing.
    EXPECT_EQ(shown, 3);
    ASSERT_TRUE(view.GetDieAsset());
    EXPECT_EQ(view.GetDieAsset()->Data(), &first);
    EXPECT_EQ(view.Dice(), &first);
    view.Unload();
    EXPECT_EQ(view.Dice(), nullptr);
    EXPECT_FALSE(Manager::IsLoaded(std::string(first.addressable)));
    expectedLines = {"Cannot load dice because we are already loading | Requested: " + std::string(second.id) +
                     " | Loading: " + std::string(first.id)};
}
