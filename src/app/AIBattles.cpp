/*
 * Plays battles from the command line and prints a single report. The options and the board are
 * loaded once, before the processes are forked, so each child inherits them. Each child plays its
 * share and sends one line per battle through its pipe, and the parent reads the pipes one after
 * another into a simulator that sorts by index. Errors in a child become its exit status and, once
 * the report is out, an exception.
 */
#include "app/AIBattles.h"
#include "ai/devtools/AIBattleSimulator.h"
#include "app/OptionNames.h"
#include "data/GameData.h"
#include "engine/base/CommandLine.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include "match/board/MapManager.h"
#include <algorithm>
#include <cstdio>
#include <fmt/format.h>
#include <regex>
#include <stdexcept>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {
int ReadNumber(const std::string& option, int otherwise, int least, int most)
{
    if (!CommandLine::Has(option)) return otherwise;
    std::string text = CommandLine::After(option);
    std::optional<int64_t> number = NumberText::ReadInteger(text);
    // Checked as a 64-bit number, before the cast to int could cut it off.
    if (!number || *number < least || *number > most)
        throw std::invalid_argument(fmt::format("{} can't be {}", option, text));
    return int(*number);
}

AIBattle ReadOptions()
{
    AIBattle battle;
    battle.seed = uint64_t(ReadNumber("--seed", 1, 0, INT32_MAX));
    battle.isRandomOrder = CommandLine::Has("--random-order");
    if (CommandLine::Has("--mode"))
        throw std::invalid_argument("--mode is the window's; --game-mode names the match's");
    // Has to be set before the seats are read, which depend on it.
    GameManager::gameMode = OptionNames::ReadGameMode();
    battle.seats = OptionNames::ReadSeats("expert,hard,medium,easy,beginner,expert", "advised", GameManager::gameMode);
    if (CommandLine::Has("--map")) {
        OptionNames::Check("--map", OptionNames::Maps());
        MapManager::SetMap(GameData::map().Item(CommandLine::After("--map")));
    }
    if (!MapManager::Load()) throw std::runtime_error("The board of the classic map is missing");
    return battle;
}

// Everything of a match is static, so each core has a process of its own, which plays its share of the matches and
// writes their results into a pipe.
class Process {
public:
    Process(const AIBattle& battle, int first, int step, int count)
    {
        int ends[2];
        if (pipe(ends)) throw std::runtime_error("No pipe for a process");
        // Text still in the buffers would be copied by the fork and come out twice.
        std::fflush(nullptr);
        _id = fork();
        if (_id < 0) throw std::runtime_error("No process can be started");
        // The parent keeps the reading end and the child the writing one. If the parent held the
        // writing end open, getline would never see the end of the pipe.
        close(ends[_id ? 1 : 0]);
        _results = fdopen(ends[_id ? 0 : 1], _id ? "r" : "w");
        if (_id) return;
        bool isSound = Work(battle, first, step, count);
        // _exit doesn't flush streams, so results still in the buffer would be lost. It ends the
        // child here, which therefore never returns into the loop that starts the processes.
        std::fflush(nullptr);
        _exit(isSound ? 0 : 1);
    }

    // Takes what it writes until it ends. False when something went wrong there.
    bool Collect(AIBattleSimulator& simulator)
    {
        char* line = nullptr;
        std::size_t size = 0;
        while (getline(&line, &size, _results) > 0) simulator.Add(AIBattleResult::Read(line));
        // getline allocates this buffer and reuses it for all lines, so it is freed once.
        std::free(line);
        std::fclose(_results);
        int status = 0;
        // The status is 0 only after a normal exit with code 0, so a child that was killed counts
        // as failed too.
        return waitpid(_id, &status, 0) == _id && status == 0;
    }

private:
    bool Work(const AIBattle& battle, int first, int step, int count)
    {
        int errors = 0;
        Log::SetSink([&](const Log::Line& line) {
            if (line.level != Log::Level::Error) return;
            ++errors;
            std::fprintf(stderr, "%s\n", line.text.c_str());
        });
        // With 10 battles and 4 processes, the one that starts at 1 plays 1, 5 and 9.
        for (int index = first; index < count; index += step) {
            try {
                std::fputs(battle.Play(index).Write().c_str(), _results);
            } catch (const std::exception& failure) {
                // The failed battle sends no line, and the loop goes on with the next one.
                Log::Error(fmt::format("Battle {}: {}", index + 1, failure.what()));
            }
        }
        return errors == 0;
    }

    pid_t _id;
    std::FILE* _results;
};
} // namespace

void AIBattles::Play()
{
    AIBattle::Init();
    AIBattle battle = ReadOptions();
    int count = ReadNumber("--ai-battles", 0, 1, INT32_MAX);
    // hardware_concurrency may return 0, which becomes 1; for 3 battles on 8 cores 3 processes are
    // enough.
    int processes = std::clamp(int(std::thread::hardware_concurrency()), 1, count);
    std::vector<Process> started;
    for (int i = 0; i < processes; ++i) started.emplace_back(battle, i, processes, count);
    AIBattleSimulator simulator;
    bool isSound = true;
    // &= doesn't stop at the first failure, so every process is still read and waited for.
    for (Process& process : started) isSound &= process.Collect(simulator);
    std::string report =
        std::regex_replace(simulator.Report(CommandLine::Has("--statistics")), std::regex("</?[bi]>"), "");
    std::fputs(report.c_str(), stdout);
    if (!isSound) throw std::runtime_error("Not all battles went well");
}
