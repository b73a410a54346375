/*
 * Runs scene loads through the frame loop and checks when old objects go and new ones come. Actors
 * append their name to one shared string when created, stepped or destroyed, so comparing that
 * string checks both the calls and their order. The fixture registers a scene whose second of
 * three building steps throws, and resets the loop and the log sink after each test.
 */
#include "engine/scene/Scene.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Object.h"
#include <gtest/gtest.h>

namespace {
std::string told;

class Actor : public Component {
public:
    void Created() override { told += Self().Name() + "+"; }
    void Destroyed() override { told += Self().Name() + "-"; }
    void Step() override { told += Self().Name(); }
};

void Place(std::string name, Object* parent = nullptr)
{
    Object::New(std::move(name), parent).Add<Actor>();
}

class SceneTest : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        told.clear();
        Scene::Add("game",
                   {[](Object& parent) { Place("a", &parent); }, [](Object&) { throw std::runtime_error("lost"); },
                    [](Object& parent) { Place("b", &parent); }});
    }
    void TearDown() override
    {
        Loop::Reset();
        Log::SetSink({});
    }
};
} // namespace

TEST_F(SceneTest, TakesThePlaceOfTheOldOneBetweenTwoFrames)
{
    int failures = 0;
    Log::SetSink([&](const Log::Line&) { ++failures; });
    Place("s");
    Object& kept = Object::New("kept");
    kept.KeepAcrossLoads();
    Scene::Load("game", Scene::Switch::WhenAllowed);
    EXPECT_EQ(Scene::Progress(), 0);
    for (int i = 0; i < 5; ++i) Loop::Step(0.1);
    // Everything is built up to the switch, which still waits for AllowSwitch, so progress stops
    // at 0.9 and the old scene keeps stepping.
    EXPECT_DOUBLE_EQ(Scene::Progress(), 0.9);
    EXPECT_EQ(told, "s+sssss");
    // The throwing step is logged once and doesn't keep the third step from placing b.
    EXPECT_EQ(failures, 1);

    told.clear();
    Scene::AllowSwitch();
    Loop::Step(0.1);
    EXPECT_EQ(told, "s-a+b+ab");
    EXPECT_EQ(Scene::Progress(), 1);
    EXPECT_EQ(Clock::SceneGame(), 0);
    EXPECT_TRUE(Object::FindAnywhere("kept"));
    EXPECT_EQ(Object::Tops().size(), 3u);
}

TEST_F(SceneTest, ALaterLoadReplacesAnEarlierOne)
{
    int warnings = 0;
    Log::SetSink([&](const Log::Line&) { ++warnings; });
    Scene::Add("menu", {[](Object& parent) { Place("m", &parent); }});
    Scene::Load("game");
    Loop::Step(0.1);
    Scene::Load("menu");
    Scene::Load("nothing");
    EXPECT_EQ(warnings, 1);
    for (int i = 0; i < 4; ++i) Loop::Step(0.1);
    // The unknown name only warns and leaves the menu load standing. One of the four frames passes
    // before m steps, and nothing of "game" appears.
    EXPECT_EQ(told, "m+mmm");
}
