/*
 * Measures the odds of battles: building their tables, asking for estimates, and fighting battles
 * with a Simulator. The caches of odds belong to the whole program, so a benchmark that wants a
 * first use calls ForgetOdds in each iteration, while the others work with whatever the caches
 * hold. Two benchmarks also check results: one that a large blitz ends, the other that thrown dice
 * agree with the exact odds.
 */
#include "dice/BalancedBattleInfo.h"
#include "dice/BattleCache.h"
#include "dice/Estimator.h"
#include "dice/EstimatorCache.h"
#include "dice/RoundCache.h"
#include "dice/Simulator.h"
#include "dice/WinChanceCache.h"
#include "dice/battleRandom/PCGRNG.h"
#include "engine/base/Clock.h"
#include "engine/scene/Loop.h"
#include <benchmark/benchmark.h>
#include <thread>

using namespace Qel::Dice;

namespace {
void ForgetOdds()
{
    RoundCache::Clear();
    BattleCache::Clear();
    WinChanceCache::Clear();
    EstimatorCache::Clear();
}

// Everything that battles of up to 70 against 70 need, from nothing. Goal: under 5 ms.
void ExactTable(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        // Without this only the first iteration would calculate, as the later ones would find the
        // table in the cache. The clock stands still meanwhile.
        ForgetOdds();
        state.ResumeTiming();
        BattleCache::Get(RoundConfig::Default(), {70, 70, 0})->Calculate();
    }
}
BENCHMARK(ExactTable)->Unit(benchmark::kMillisecond);

void WinChanceTable(benchmark::State& state)
{
    for (auto _ : state)
        WinChanceInfo(int(state.range(0)), RoundConfig::Default(), BalanceConfig::Default()).Calculate();
}
BENCHMARK(WinChanceTable)->Arg(65)->Arg(129)->Arg(257)->Arg(513)->Unit(benchmark::kMillisecond);

// Goal: under 20 µs.
void SmartBlitz(benchmark::State& state)
{
    // One generator serves all iterations, so each battle goes on with the next numbers of a
    // sequence that is the same in every run.
    RNG::PCGRNG rng(1);
    Simulator simulator({int(state.range(0)), int(state.range(0)), 0}, RoundConfig::Default(), BalanceConfig::Default(),
                        rng);
    for (auto _ : state) {
        simulator.Reset();
        simulator.Blitz(Simulator::BlitzMethod::Smart);
    }
}
BENCHMARK(SmartBlitz)->Arg(10)->Arg(70)->Arg(100)->Unit(benchmark::kMicrosecond);

// What the AI asks many times a turn.
void Estimates(benchmark::State& state)
{
    const auto balance = std::optional(BalanceConfig::Default());
    int units = 0;
    for (auto _ : state) {
        // Goes through 1 to 60 and starts again: 59 becomes 60, and 60 becomes 1.
        units = units % 60 + 1;
        benchmark::DoNotOptimize(Estimator::EstimateWinChance({units, 20, 0}, RoundConfig::Default(), balance));
        benchmark::DoNotOptimize(Estimator::EstimateIdealUnits(units, 0.9f, RoundConfig::Default(), balance));
    }
}
BENCHMARK(Estimates);

// 3,000 against 2,500 on first use, while frames go on. Goals: under 50 ms, no frame over 16 ms.
void LargeBlitz(benchmark::State& state)
{
    double longestFrame = 0;
    for (auto _ : state) {
        ForgetOdds();
        Loop::Reset();
        RNG::PCGRNG rng(1);
        Simulator simulator({3000, 2500, 0}, RoundConfig::Default(), BalanceConfig::Default(), rng);
        RoutineHandle blitz;
        Stopwatch total, frame;
        blitz.Start(Loop::Host(), simulator.BlitzCoroutine(Simulator::BlitzMethod::Smart, TimeSpan::FromSeconds(0.02)));
        // Start is timed as a frame of its own, since work done there would hold up the game just
        // as a slow step does.
        longestFrame = std::max(longestFrame, frame.Seconds());
        while (blitz.IsRunning()) {
            // The pause between frames counts in the total, but not in any frame, because the
            // stopwatch restarts after it.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            frame.Restart();
            Loop::Step(1 / 60.0);
            longestFrame = std::max(longestFrame, frame.Seconds());
        }
        state.SetIterationTime(total.Seconds());
        if (!simulator.IsComplete()) state.SkipWithError("the blitz didn't end");
    }
    state.counters["longest frame, ms"] = longestFrame * 1000;
}
BENCHMARK(LargeBlitz)->UseManualTime()->Unit(benchmark::kMillisecond);

// A million battles with thrown dice end as often in each way as the exact odds say.
void MillionBattles(benchmark::State& state)
{
    constexpr int battles = 1'000'000;
    const BattleConfig units(10, 8, 0);
    auto odds = BattleCache::Get(RoundConfig::Default(), units);
    odds->Calculate();
    for (auto _ : state) {
        // The fixed seed throws the same dice in every run, so the check below can't fail by
        // chance now and then.
        RNG::PCGRNG rng(7);
        Simulator simulator(units, RoundConfig::Default(), {}, rng);
        std::vector<double> counts(units.AttackUnitCount() + 1);
        for (int i = 0; i < battles; ++i) {
            simulator.Reset();
            simulator.Blitz(Simulator::BlitzMethod::DiceRoll);
            ++counts[simulator.AttackLossCount()];
        }
        double furthest = 0; // in standard deviations
        for (std::size_t i = 0; i < counts.size(); ++i) {
            double chance = odds->AttackLossChances()[i];
            // A chance of zero would make the divisor below zero.
            if (chance <= 0) continue;
            // The spread of a binomial count. With a chance of 0.1, 100,000 battles are expected
            // and one deviation is the root of 90,000, or 300, so a count of 101,200 is 4 off.
            double deviation = std::abs(counts[i] - battles * chance) / std::sqrt(battles * chance * (1 - chance));
            furthest = std::max(furthest, deviation);
        }
        state.counters["furthest off, deviations"] = furthest;
        if (furthest > 4) state.SkipWithError("the dice don't agree with the odds");
    }
}
BENCHMARK(MillionBattles)->Iterations(1)->Unit(benchmark::kMillisecond);
} // namespace
