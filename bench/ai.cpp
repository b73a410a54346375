#include "ai/devtools/AIBattle.h"
#include "match/board/MapManager.h"
#include <benchmark/benchmark.h>

namespace {
// A whole match of six players on the classic board, with all that they think. Goal: under 20 ms.
void WholeMatch(benchmark::State& state)
{
    MapsInfo::SetFolder("build/assets/boards");
    AIBattle::Init();
    GameManager::gameMode = eGameMode(state.range(0));
    AIBattle battle;
    for (auto level : {AI::Difficulty::expert, AI::Difficulty::hard, AI::Difficulty::medium, AI::Difficulty::easy,
                       AI::Difficulty::beginner, AI::Difficulty::expert})
        battle.seats.push_back({level});
    int index = 0, turns = 0;
    battle.Play(0); // fills the tables of odds
    for (auto _ : state)
        for (const AIBattlePlayer& player : battle.Play(++index).players) turns += player.turns;
    state.counters["turns"] = benchmark::Counter(turns, benchmark::Counter::kAvgIterations);
}
BENCHMARK(WholeMatch)->DenseRange(0, 5)->Iterations(200)->Unit(benchmark::kMillisecond);
} // namespace
