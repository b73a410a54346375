#include "Folders.h"
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {
// Starts the real program as a player would.
class StartTest : public testing::Test {
protected:
    StartTest() : folder(std::filesystem::temp_directory_path() / ("start" + std::to_string(getpid())))
    {
        std::filesystem::create_directories(folder);
        std::ofstream(folder / "file") << "text";
    }
    ~StartTest() override { std::filesystem::remove_all(folder); }

    // What it says, and with which result it ends.
    std::string Run(const std::string& options, int result)
    {
        const std::string desktop = "env -u DISPLAY -u WAYLAND_DISPLAY -u SDL_VIDEODRIVER ";
        std::FILE* program = popen((desktop + BuildFolder() + "/zorv " + options + " 2>&1").c_str(), "r");
        std::string text;
        for (int letter; (letter = std::fgetc(program)) != EOF;) text += char(letter);
        EXPECT_EQ(WEXITSTATUS(pclose(program)), result) << options;
        return text;
    }
    std::filesystem::path folder;
};
} // namespace

TEST_F(StartTest, WhatIsWrongIsOneClearLine)
{
    const std::string own = " --windowless --data " + (folder / "own").string();
    const std::pair<std::string, std::string> cases[] = {
        {"--map nowhere", "error: --map can't be nowhere, only classic, .*"},
        {"--scene board --map nowhere" + own, "error: --map can't be nowhere, only classic, .*"},
        {"--ai-battles 1 --map nowhere", "error: --map can't be nowhere, only classic, .*"},
        {"--scene nowhere", "error: --scene can't be nowhere, only test, widgets, board, dice, .*"},
        {"--language xx", "error: --language can't be xx, only en, .*"},
        {"europe", "error: There is no option europe; --help lists them"},
        {"--windowless --data " + (folder / "file").string(),
         "error: Settings and saves need a folder, and .*file is none"},
        {"--data " + (folder / "own").string(), "error: There is no display.*"},
    };
    for (const auto& [options, line] : cases)
        EXPECT_THAT(Run(options, 1), testing::MatchesRegex(line + "\n")) << options;
    EXPECT_THAT(Run("-h", 0), testing::StartsWith("Options:\n"));
}

TEST_F(StartTest, TwoGamesDontShareAProfile)
{
    const std::string data = folder / "shared";
    const pid_t first = fork();
    if (first == 0) {
        execl((BuildFolder() + "/zorv").c_str(), "zorv", "--windowless", "--data", data.c_str(), nullptr);
        _exit(1);
    }
    for (int i = 0; i < 1000 && !std::filesystem::exists(data + "/profile.lock"); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    std::this_thread::sleep_for(std::chrono::milliseconds(50)); // between making the file and locking it
    EXPECT_THAT(Run("--windowless --data " + data, 1), testing::HasSubstr("Another game uses the profile in " + data));
    kill(first, SIGTERM);
    int status = 0;
    waitpid(first, &status, 0);
    EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0);
}
