/*
 * Runs the built program as a child process and judges it by its output and exit code. Each test
 * gets a temporary folder; Run starts the program with the given options, and Play feeds it a
 * script that clicks and expects things on the screen. Play uses the same data folder every time,
 * so a second Play in one test sees what the first one stored. Some tests write settings there
 * themselves before the program starts.
 */
#include "Folders.h"
#include "core/settings/Settings.h"
#include "engine/base/Preferences.h"
#include "engine/base/SafeFile.h"
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
// Starts the real program as a player would.
class StartTest : public testing::Test {
protected:
    // The process number keeps test programs that run at the same time out of each other's folder.
    StartTest() : folder(std::filesystem::temp_directory_path() / ("start" + std::to_string(getpid())))
    {
        std::filesystem::create_directories(folder);
        // A plain file, used below as a data folder that can't be one.
        std::ofstream(folder / "file") << "text";
    }
    ~StartTest() override { std::filesystem::remove_all(folder); }

    // What it says, and with which result it ends.
    std::string Run(const std::string& options, int result)
    {
        // Without these variables the program finds no display even when the tests run on a
        // desktop, which the case without --windowless relies on.
        const std::string desktop = "env -u DISPLAY -u WAYLAND_DISPLAY -u SDL_VIDEODRIVER ";
        // popen hands over only the standard output, so errors are sent there too.
        std::FILE* program = popen((desktop + BuildFolder() + "/zorv " + options + " 2>&1").c_str(), "r");
        std::string text;
        // An int, because EOF has to stay apart from every possible byte.
        for (int letter; (letter = std::fgetc(program)) != EOF;) text += char(letter);
        // pclose waits for the program to end and returns a wait status, from which the exit code
        // has to be extracted.
        EXPECT_EQ(WEXITSTATUS(pclose(program)), result) << options;
        return text;
    }
    void Play(const char* lines)
    {
        // The stream is a temporary that closes at the end of this statement, so the script is
        // complete before the program reads it.
        std::ofstream(folder / "script.txt") << lines;
        Run("--windowless --seed 5 --server none --data " + (folder / "own").string() + " --script " +
                (folder / "script.txt").string(),
            0);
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
        {"--game-mode KingOfTheHill", "error: --game-mode can't be KingOfTheHill, only WorldDomination, .*, Speedy"},
        {"--ai-battles 1 --game-mode Sleepy", "error: --game-mode can't be Sleepy, only .*"},
        {"--seats person,9", "error: --seats can't have 9"},
        {"--seats person,easy --game-mode ZombieApocalypse", "error: --seats needs 3 to 6 players"},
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
    // Held by this process while the child runs, just as another running game would hold it.
    const FileLock otherGame(folder / "profile.lock");
    EXPECT_THAT(Run("--windowless --data " + folder.string(), 1),
                testing::HasSubstr("Another game uses the profile in " + folder.string()));
}

TEST_F(StartTest, EachServerHasSettingsOfItsOwn)
{
    const std::string text = R"({"session":"a","userID":"b","another":"c"})";
    const std::string options = "--windowless --scene test --script /dev/null --data " + folder.string() + " --server ";
    SafeFile::Write(folder / "preferences.json", text);
    // The part after the slash has 64 letters, of which the name of the settings file below
    // carries 16. The new file starts as a copy of the general one, but without session and
    // userID, which belong to a single server; the general file keeps its own.
    Run(options + "127.0.0.1:9/" + std::string(64, 'a'), 0);
    const std::string own = SafeFile::Read(folder / "preferences-aaaaaaaaaaaaaaaa.json").value_or("");
    EXPECT_THAT(own, testing::HasSubstr("another"));
    EXPECT_THAT(own, testing::Not(testing::ContainsRegex("session|userID")));
    EXPECT_THAT(SafeFile::Read(folder / "preferences.json").value_or(""), testing::HasSubstr("session"));
    EXPECT_THAT(Run(options + "nowhere", 1), testing::StartsWith("error: --server needs"));
}

TEST_F(StartTest, WhoCantReachTheServerPlaysInPeace)
{
    std::ofstream(folder / "script.txt") << "await Age/all/ages/age1\nwait 1\nclick Age/all/ages/age1\n"
                                            "await Initial/all/new/newPlayer\nwait 1\n"
                                            "click Initial/all/new/newPlayer\nawait modes/single\nwait 1\ntell\n";
    // Names ending in .invalid are reserved and never resolve, so this fails the same way on every
    // network. The fresh profile is why the script first has to pass the age question and choose a
    // new player.
    const std::string said = Run("--windowless --server nowhere.invalid:8380 --data " + (folder / "own").string() +
                                     " --script " + (folder / "script.txt").string(),
                                 0);
    EXPECT_THAT(said, testing::HasSubstr("warning: The server can't be reached"));
    // The failure is only logged: no error popup stands in the way of a single player match.
    EXPECT_THAT(said, testing::Not(testing::HasSubstr("Uh-oh!")));
}

TEST_F(StartTest, TheLastMatchAndItsOptionsOutliveTheProgram)
{
    // Moves mode and difficulty one step on each and starts a match, which is still running when
    // the script ends. That is why the second run offers to continue it, and after that is
    // declined the menus still show both choices.
    Play("click modes/single\nwait 2\nclick popup/btnCancel\nwait 2\n"
         "click counter/btnDown\nwait 1\n"
         "click Overlay/btnNext\nwait 2\n"
         "click GameModeOption/Container/NextButton\nwait 0.5\n"
         "click AIDifficulty/Container/NextButton\nwait 0.5\n"
         "click Overlay/btnNext\nwait 2\n"
         "click Overlay/btnNext\nwait 12\n"
         "expect Status/Container/Info\n");
    Play("wait 1\nexpect popup/txtTitleAttention Continue Last Game?\nclick popup/btnCancel\nwait 1\n"
         "click modes/single\nwait 2\nexpect MapContainer/txtName World Conquest\n"
         "click Overlay/btnNext\nwait 2\nexpect GameModeOption/ValueText 5-Round-Rumble\n"
         "expect AIDifficulty/Container/ValueText Hard\n");
}

TEST_F(StartTest, PlannedMaintenanceIsToldBeforeTheLastMatchIsOffered)
{
    std::filesystem::create_directories(folder / "own");
    Preferences::Open((folder / "own/preferences.json").string());
    Settings::SetOfflineGameSaveState("some match");
    Settings::SetMaintenanceStarts(90'120);
    // The program reads the file in its own process, so the settings have to be on disk before it
    // starts.
    Preferences::SaveNow();
    Preferences::Open({}); // this program is done with it
    Play("wait 1\nexpect popup/txtTitleAttention Maintenance Scheduled\n"
         "expect popup/txtBody The servers are going under maintenance in 1 hours and 2 minutes.\n"
         "click popup/btnOk\nwait 1\nexpect popup/txtTitleAttention Continue Last Game?\n");
    // The announcement was confirmed in the first run and isn't repeated, while the match, never
    // declined, is offered again.
    Play("wait 1\nexpect popup/txtTitleAttention Continue Last Game?\n");
}

TEST_F(StartTest, AMatchThatCantGoOnCanBeDeclined)
{
    std::filesystem::create_directories(folder / "own");
    Preferences::Open((folder / "own/preferences.json").string());
    Settings::SetOfflineGameSaveState("damaged");
    Preferences::SaveNow();
    Preferences::Open({}); // this program is done with it
    // Accepting fails, since the saved text is no match. The offer then returns instead of leaving
    // the player stuck, and declining it leads on to the menus.
    Play("wait 1\nexpect popup/txtTitleAttention Continue Last Game?\nclick popup/btnOk\nwait 1\n"
         "expect popup/txtTitle Uh-oh!\nclick popup/btnOk\nwait 1\n"
         "expect popup/txtTitleAttention Continue Last Game?\nclick popup/btnCancel\nwait 1\n"
         "click modes/single\nwait 2\nexpect Maps\n");
}
