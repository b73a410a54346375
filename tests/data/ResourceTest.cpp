/*
 * Exercises loading, caching and unloading of a resource against a real folder with one small
 * file. The fixture registers a reader, points Resources at the folder and catches logged errors;
 * asynchronous answers arrive while the test steps the Loop. Root, log sink and loop are shared by
 * the process, so the fixture sets them up before each test and puts root and sink back
 * afterwards.
 */
#include "data/DResource.h"
#include "engine/base/Log.h"
#include "engine/scene/Loop.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <thread>
#include <unistd.h>

namespace {
struct Picture : Referable {};
struct Melody : Referable {};

class ResourceTest : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        // The reader works in two stages: the outer function takes the string, and the one it
        // returns makes the asset. The file's content is ignored.
        AssetStore::AddReader<Picture>(".picture",
                                       [](const std::string&) { return [] { return std::make_shared<Picture>(); }; });
        std::filesystem::create_directories(_root);
        std::ofstream(_root + "/sun.picture") << "sun";
        Resources::SetRoot(_root);
        Log::SetSink([this](const Log::Line& line) {
            if (line.level == Log::Level::Error) error = line.text;
        });
        sun.path = "sun";
    }
    void TearDown() override
    {
        // The sink captures this fixture, so it must be gone before the fixture is destroyed.
        Log::SetSink({});
        Resources::SetRoot(_former);
        std::filesystem::remove_all(_root);
    }
    // Takes the counter by reference, because callbacks raise it during Loop::Step. It gives up
    // after 60000 rounds of at least a millisecond each, so a lost answer fails instead of
    // hanging.
    void WaitFor(const int& answers, int count)
    {
        for (int i = 0; i < 60000 && answers < count; ++i) {
            Loop::Step(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_EQ(answers, count);
    }

    DResource sun;
    std::string error;

private:
    // The process id keeps parallel runs out of each other's folder. The former root is read at
    // construction, before SetUp replaces it.
    std::string _root = testing::TempDir() + "resources" + std::to_string(getpid()), _former = Resources::Root();
};
} // namespace

TEST_F(ResourceTest, KeepsWhatItLoadedUntilUnload)
{
    EXPECT_TRUE(sun.Has<Picture>());
    EXPECT_FALSE(sun.Has<Melody>());
    EXPECT_FALSE(sun.IsLoaded());
    auto picture = sun.Load<Picture>();
    ASSERT_TRUE(picture);
    EXPECT_EQ(sun.Load<Picture>().Get(), picture.Get());
    EXPECT_FALSE(sun.Load<Melody>());
    EXPECT_TRUE(error.starts_with("Resource is not of that type | Requested Type: ")) << error;
    bool isThere = false;
    // A resource already loaded answers before LoadAsync returns; no loop step is needed.
    sun.LoadAsync<Picture>([&](Asset<Picture> asset) { isThere = bool(asset); });
    EXPECT_TRUE(isThere);
    sun.Unload();
    EXPECT_FALSE(sun.IsLoaded());

    sun.path = "moon";
    EXPECT_FALSE(sun.Load<Picture>());
    EXPECT_TRUE(error.ends_with(" | Path: moon")) << error;
}

TEST_F(ResourceTest, GivesNothingToThoseWhoUnloadedMeanwhile)
{
    int answers = 0, pictures = 0;
    auto count = [&](Asset<Picture> asset) { ++answers, pictures += bool(asset); };
    sun.LoadAsync<Picture>(count);
    EXPECT_TRUE(sun.IsLoading());
    // Unloading doesn't cancel the callback: it still comes once, but with an empty asset.
    sun.Unload();
    WaitFor(answers, 1);
    EXPECT_EQ(pictures, 0);
    sun.LoadAsync<Picture>(count);
    WaitFor(answers, 2);
    EXPECT_EQ(pictures, 1);
    EXPECT_FALSE(sun.IsLoaded());
}
