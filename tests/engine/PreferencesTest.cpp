#include "engine/base/Preferences.h"
#include "engine/base/DataFolder.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/SafeFile.h"
#include "engine/base/Worker.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Object.h"
#include <csignal>
#include <filesystem>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <pwd.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {
class PreferencesTest : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        Log::SetSink([this](const Log::Line& line) { lines.push_back(line.text); });
        folder = testing::TempDir() + "data" + std::to_string(getpid());
        std::filesystem::create_directories(folder);
        file = folder + "/preferences.json";
    }
    void TearDown() override
    {
        Loop::Reset();
        Log::SetSink({});
        std::filesystem::remove_all(folder);
    }
    std::string folder, file;
    std::vector<std::string> lines;
};

class Witness : public Component {
public:
    std::string *told = nullptr, file;
    void Paused(bool paused) override { *told += paused ? "p" : "r"; }
    void Focused(bool focused) override { *told += focused ? "f" : "u"; }
    void Quitting() override
    {
        *told += "q";
        Preferences::Set("saved by", "the screen");
    }
    void Destroyed() override
    {
        *told += SafeFile::Read(file).value_or("").find("saved by") != std::string::npos ? "d" : "?";
    }
};
} // namespace

TEST_F(PreferencesTest, KeepTextsExactly)
{
    Preferences::Open(file);
    Preferences::Set("Key", "a \"Σ\"\nb");
    Preferences::Set("key", "");
    EXPECT_TRUE(Preferences::SaveNow());
    struct stat facts;
    ASSERT_EQ(stat(file.c_str(), &facts), 0);
    EXPECT_EQ(facts.st_mode & 0777, 0600u);

    Preferences::Set("never saved", "1");
    Preferences::Open(file);
    EXPECT_EQ(Preferences::Get("Key"), "a \"Σ\"\nb");
    EXPECT_EQ(Preferences::Get("key"), "");
    EXPECT_EQ(Preferences::Get("KEY"), std::nullopt);
    EXPECT_FALSE(Preferences::Has("never saved"));
    EXPECT_TRUE(lines.empty());
}

TEST_F(PreferencesTest, SetAsideWhatCantBeRead)
{
    for (std::string text : {"", "{\"a\":\"1\"", "[]", "{\"a\":1}"}) {
        SafeFile::Write(file, text);
        Preferences::Open(file);
        EXPECT_FALSE(Preferences::Has("a")) << text;
        Preferences::Set("b", "2");
        EXPECT_TRUE(Preferences::SaveNow());
        std::filesystem::remove(file);
    }
    EXPECT_EQ(SafeFile::Read(file + ".unreadable2"), "{\"a\":\"1\"");
    EXPECT_TRUE(std::filesystem::exists(file + ".unreadable4"));
    EXPECT_EQ(lines.size(), 4u);
}

TEST_F(PreferencesTest, ReportWhatCantBeWritten)
{
    Preferences::Open(folder + "/missing/preferences.json");
    Preferences::Set("a", "1");
    EXPECT_FALSE(Preferences::SaveNow());
    EXPECT_THAT(lines, testing::ElementsAre(testing::HasSubstr("could not be saved")));
}

TEST_F(PreferencesTest, TryAgainByThemselves)
{
    const std::string late = folder + "/late/preferences.json";
    Preferences::Open(late);
    Preferences::Set("a", "1");
    Preferences::Save(); // the folder is missing, as on a full disk
    FinishBackground();
    Loop::Step(0.1);
    std::filesystem::create_directories(folder + "/late");
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(std::filesystem::exists(late), i == 2) << i;
        Loop::Step(6);
        FinishBackground();
    }
    EXPECT_THAT(lines, testing::ElementsAre(testing::HasSubstr("could not be saved"), testing::HasSubstr("again")));
}

TEST_F(PreferencesTest, OneProgramAtATimeHoldsALock)
{
    auto first = std::make_unique<FileLock>(file + ".lock");
    EXPECT_FALSE(first->IsTaken());
    EXPECT_TRUE(FileLock(file + ".lock").IsTaken());
    first.reset();
    EXPECT_FALSE(FileLock(file + ".lock").IsTaken());
    EXPECT_FALSE(FileLock(folder + "/missing/lock").IsTaken()) << "who can't write disturbs nobody";
}

TEST_F(PreferencesTest, SurviveAKillBetweenTwoSaves)
{
    for (int round = 0; round < 5; ++round) {
        pid_t child = fork();
        if (child == 0) {
            Preferences::Open(file);
            for (int i = 0;; ++i) {
                std::string text(20000, char('a' + i % 26));
                Preferences::Set("one", text);
                Preferences::Set("two", text);
                Preferences::SaveNow();
            }
        }
        while (!std::filesystem::exists(file)) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        std::this_thread::sleep_for(std::chrono::milliseconds(3 + round * 4));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        Preferences::Open(file);
        EXPECT_EQ(Preferences::Get("one").value().size(), 20000u);
        EXPECT_EQ(Preferences::Get("one"), Preferences::Get("two"));
    }
    EXPECT_TRUE(lines.empty());
}

TEST_F(PreferencesTest, SaveThemselves)
{
    auto reaches = [&](const std::string& text) {
        for (int i = 0; i < 60000; ++i) {
            if (SafeFile::Read(file).value_or("") == text) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    };
    Preferences::Open(file);
    Preferences::Set("a", "1");
    Preferences::Set("b", "2");
    Loop::Step(0.01);
    EXPECT_FALSE(std::filesystem::exists(file)); // the game's own flush saves this
    LifeCycle::SetPaused(true);
    EXPECT_TRUE(reaches("{\n    \"a\": \"1\",\n    \"b\": \"2\"\n}"));
    Preferences::Delete("b");
    Loop::Step(0.01);
    EXPECT_TRUE(reaches("{\n    \"a\": \"1\"\n}"));
    Preferences::Delete("a");
    Preferences::DeleteAll(); // nothing is left to delete, but much to write
    Loop::Step(0.01);
    EXPECT_TRUE(reaches("{}"));
}

TEST_F(PreferencesTest, SignalsEndTheProgramInOrder)
{
    for (int signal : {SIGTERM, SIGINT, SIGHUP}) {
        Preferences::Open(file);
        std::string told;
        auto& witness = Object::New("screen").Add<Witness>();
        witness.told = &told;
        witness.file = file;
        LifeCycle::SetFocused(false);
        LifeCycle::SetFocused(false);
        LifeCycle::SetFocused(true);
        Loop::Host();
        MainThread::Post([signal] { kill(getpid(), signal); });
        Loop::Run();
        EXPECT_EQ(told, "ufqd");
        Preferences::Open(file);
        EXPECT_EQ(Preferences::Get("saved by"), "the screen");
        std::filesystem::remove(file);
    }
}

TEST_F(PreferencesTest, LieBelowTheDataFolder)
{
    DataFolder::Set(folder + "/player two");
    EXPECT_EQ(DataFolder::File("packs/list.json"), folder + "/player two/packs/list.json");
    EXPECT_TRUE(std::filesystem::is_directory(folder + "/player two/packs"));
    DataFolder::Set("");
}

TEST_F(PreferencesTest, LieInTheHomeThatTheSystemKnows)
{
    const std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
    unsetenv("XDG_DATA_HOME");
    unsetenv("HOME");
    EXPECT_EQ(DataFolder::Usual(), std::string(getpwuid(getuid())->pw_dir) + "/.local/share/zorv");
    setenv("HOME", home.c_str(), 1);
}
