/*
 * Plays whole matches with random moves, for two to six players. Open prepares the shared managers
 * once; Begin then sets up and starts a new match in each iteration, so set-up is part of the
 * time.
 */
#include "../tests/match/RandomMatch.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchScreen.h"
#include <benchmark/benchmark.h>

namespace {
// Without a game screen nothing is saved.
struct NoScreen : MatchScreen {
    bool IsCurrent() const override { return false; }
};

void Begin(int players)
{
    GameManager::Seats seats;
    for (int i = 0; i < players; ++i) seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
    GameManager::Setup(true, std::move(seats));
    GameManager::Start();
}

void Open()
{
    // Static, because MatchHost is given its address and uses it after Open has returned.
    static NoScreen screen;
    Loop::Reset();
    MatchHost::Init();
    MatchHost::Set(&screen);
    MapManager::Init();
    GameManager::Init();
}

// Whole matches with random moves, set-up included. Goal: 1,000 in under 10 s.
void WholeMatches(benchmark::State& state)
{
    Open();
    for (auto _ : state) {
        Begin(int(state.range(0)));
        if (!RandomMatch().Play()) state.SkipWithError("the match never ends");
    }
}
BENCHMARK(WholeMatches)->DenseRange(2, 6)->Iterations(200)->Unit(benchmark::kMillisecond);
} // namespace
