#include "core/settings/Config.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/state/GameState.h"
#include <benchmark/benchmark.h>

namespace {
// A match of six seats on the largest board that scenarios play on.
void StartMatch()
{
    Log::SetSink([](const Log::Line&) {});
    MatchHost::Init();
    MapManager::Init();
    GameManager::Init();
    GameState::Validate(GameData::scenario().scenario_northVsSouth()->gameState);
    GameManager::Seats seats;
    for (const char* name : {"Ann", "Bob", "Cleo", "Dan", "Eve", "Finn"})
        seats.push_back(std::make_unique<Player>(name));
    GameManager::SetSeats(std::move(seats));
    GameManager::game()->SetPlayer(GameManager::players[0], false);
    const auto& land = MapManager::Map()->Territories();
    for (std::size_t i = 0; i < land.size(); ++i) land[i]->SetPlayer(GameManager::players[i % 6]);
}

// Online, every action writes one and every other device reads it. Goal: under 0.3 ms each.
void Writing(benchmark::State& state)
{
    StartMatch();
    for (auto _ : state) benchmark::DoNotOptimize(GameState::complete());
}
BENCHMARK(Writing)->Unit(benchmark::kMicrosecond);

void Reading(benchmark::State& state)
{
    StartMatch();
    std::string text = GameState::complete();
    for (auto _ : state) benchmark::DoNotOptimize(GameState::Validate(text));
}
BENCHMARK(Reading)->Unit(benchmark::kMicrosecond);
} // namespace
