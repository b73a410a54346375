/*
 * Builds small trees of objects in the shared Loop and checks lookup by path, following a target,
 * the notice of destruction and the life of a singleton. The fixture resets Loop before and after
 * each test, so no object passes from one test into the next. Some effects come at once, such as
 * the first position of a tracker; others need a frame, which Loop::Step supplies.
 */
#include "core/objects/GameObjectUtil.h"
#include "core/objects/MonoTracker.h"
#include "core/objects/Singleton.h"
#include "core/objects/TransformTracker.h"
#include "core/objects/TransformUtil.h"
#include "engine/scene/Loop.h"
#include <gtest/gtest.h>

namespace {
class ObjectsTest : public testing::Test {
protected:
    void SetUp() override { Loop::Reset(); }
    void TearDown() override { Loop::Reset(); }
};
class Only : public Singleton<Only> {};
} // namespace

TEST_F(ObjectsTest, AreFoundAndNamedByPath)
{
    Object& top = Object::New("Top");
    EXPECT_EQ(TransformUtil::GetChild(top, "Mid//Leaf"), nullptr);
    EXPECT_EQ(top.ChildCount(), 0);
    // With the third argument the missing Mid and Leaf are created, while the lookup above left
    // Top without children. The empty part between the slashes is skipped, so "Mid/Leaf" finds the
    // same object.
    Object* leaf = TransformUtil::GetChild(top, "Mid//Leaf", true);
    EXPECT_EQ(TransformUtil::GetChild(top, "Mid/Leaf"), leaf);
    EXPECT_EQ(TransformUtil::GetChild(top, ""), &top);
    EXPECT_EQ(TransformUtil::GetPath(*leaf), "Top/Mid/Leaf");
    EXPECT_EQ(TransformUtil::GetPath(*leaf, &top), "Mid/Leaf");

    top.SetLocalScale(glm::vec3(3));
    leaf->SetLocalScale({2, 2, 1});
    EXPECT_EQ(TransformUtil::GetGlobalScale(leaf), glm::vec3(6, 6, 3));
    EXPECT_EQ(TransformUtil::GetGlobalScale(nullptr), glm::vec3(1));
    // The layer has to reach inactive objects too.
    leaf->SetActive(false);
    GameObjectUtil::SetLayerRecursively(top, 5);
    EXPECT_EQ(leaf->LayerIndex(), 5);
}

TEST_F(ObjectsTest, FollowTheirTarget)
{
    Object& target = Object::New("target");
    target.SetPosition({1, 2, 3});
    auto& tracker = Object::New("follower").Add<TransformTracker>();
    tracker.SetOffset({0, 1, 0});
    tracker.SetTarget(&target);
    // SetTarget moves the follower without waiting for a frame: (1, 2, 3) + (0, 1, 0) = (1, 3, 3).
    EXPECT_EQ(tracker.Self().Position(), glm::vec3(1, 3, 3));
    target.SetPosition({5, 0, 0});
    Loop::Step(0.1);
    EXPECT_EQ(tracker.Self().Position(), glm::vec3(5, 1, 0));
    target.Destroy();
    Loop::Step(0.1);
    EXPECT_EQ(tracker.Self().Position(), glm::vec3(5, 1, 0));
}

TEST_F(ObjectsTest, TellWhenTheyAreDestroyed)
{
    auto& tracker = Object::New("asset").Add<MonoTracker>();
    tracker.key = std::string("address");
    std::string told;
    auto token = tracker.OnDestroyed.Add([&](MonoTracker& gone) { told += std::any_cast<std::string>(gone.key); });
    tracker.Self().Destroy();
    Loop::Step(0.1);
    EXPECT_EQ(told, "address");
}

TEST_F(ObjectsTest, ASingletonNeverComesBack)
{
    Only::Init();
    Only* only = Only::Instance();
    EXPECT_EQ(Only::Instance(), only);
    Object::New("another").Add<Only>().Self().Destroy();
    Loop::Step(0.1);
    EXPECT_TRUE(Only::IsAvailable());
    only->Self().Destroy();
    // Instance is null as soon as Destroy was called, even before the frame ends, and asking for
    // it doesn't create a new one.
    EXPECT_EQ(Only::Instance(), nullptr);
    Loop::Step(0.1);
    EXPECT_FALSE(Only::IsAvailable());
    EXPECT_EQ(Only::Instance(), nullptr);
}
