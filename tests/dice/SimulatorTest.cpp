/*
 * Plays battles through Simulator, both at once with Blitz and spread over frames with
 * BlitzCoroutine, and checks losses, dice, statistics and timing. Run drives a routine by stepping
 * the Loop until it ends, which also gives background threads time to finish. A scripted generator
 * is used where the exact draw matters, and a generator created anew for each test elsewhere. Odds
 * are cached for the whole program, so tests that depend on their being calculated or found call
 * ForgetOdds first.
 */
#include "dice/Simulator.h"
#include "dice/BattleCache.h"
#include "dice/EstimatorCache.h"
#include "dice/RoundCache.h"
#include "dice/SimulatorHelper.h"
#include "dice/WaitForThread.h"
#include "dice/WaitForTimeBudget.h"
#include "dice/WinChanceCache.h"
#include "dice/battleRandom/PCGRNG.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Loop.h"
#include <gmock/gmock.h>
#include <numeric>
#include <thread>

using namespace Qel::Dice;
using enum Simulator::BlitzMethod;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
const RoundConfig standard = RoundConfig::Default();
const std::optional<BalanceConfig> balanced = BalanceConfig::Default();
constexpr Simulator::BlitzMethod allMethods[] = {DiceRoll,    OddsBasedRound, OddsBasedBattle, Smart,
                                                 RoundReduce, Chunked,        ChunkedRatio,    Extrapolate};

// Gives what the test says.
class Script : public RNG::IRNG {
public:
    std::vector<int> faces;
    double share = 0.5;
    int draws = 0;

    // Counts the draw and returns the same share each time, so a test can see how many draws a
    // battle took.
    double NextDouble() override { return ++draws, share; }
    // The number of draws is also the index of the next face. The bounds are ignored, and at()
    // throws after the last face.
    int NextInt(int, int) override { return faces.at(draws++); }
    uint32_t NextUInt() override { return 0; }
    uint64_t NextULong() override { return 0; }
    void NextBytes(std::span<uint8_t>) override {}
};

class SimulatorTest : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        // The sink holds a pointer to this fixture, so TearDown has to replace it before the lines
        // are gone.
        Log::SetSink([this](const Log::Line& line) { lines.push_back(line.text); });
    }
    void TearDown() override
    {
        Loop::Reset();
        Log::SetSink({});
    }

    int Run(Routine routine) // and count the frames
    {
        RoutineHandle handle;
        handle.Start(Loop::Host(), std::move(routine));
        int frames = 0;
        // The limit is in real seconds: a routine that never ends fails the check below instead of
        // blocking the run.
        for (Stopwatch patience; handle.IsRunning() && patience.Seconds() < 120; ++frames) {
            Loop::Step(1 / 60.0);
            // Lets the threads work that the routine may be waiting for.
            std::this_thread::yield();
        }
        EXPECT_FALSE(handle.IsRunning());
        return frames;
    }

    std::vector<std::string> lines;
    RNG::PCGRNG rng{3};
    TimeSpan budget = TimeSpan::FromSeconds(0.02);
};

// Empties all the shared caches, so that a battle has to find its odds anew whatever ran before.
void ForgetOdds()
{
    RoundCache::Clear();
    BattleCache::Clear();
    WinChanceCache::Clear();
    EstimatorCache::Clear();
}

// Tells whether the wait ended well or with the exception of the other thread, which comes out at
// co_await. The string is held by reference and has to outlive the routine.
Routine WaitFor(std::function<void()> action, std::string& told)
{
    try {
        co_await WaitForThread(std::move(action));
        told = "done";
    } catch (const std::exception& failure) {
        told = failure.what();
    }
}

Routine BlitzOf(Simulator& simulator, std::string& told)
{
    try {
        co_await simulator.BlitzCoroutine(Smart, TimeSpan::FromSeconds(0.02));
        told = "done";
    } catch (const std::exception& failure) {
        told = failure.what();
    }
}
} // namespace

TEST_F(SimulatorTest, ThrowsAndComparesDice)
{
    Script script;
    // Three dice of the attacker in the order thrown, then two of the defender.
    script.faces = {2, 5, 3, 5, 1};
    Simulator simulator({10, 10, 0}, standard, {}, script);
    // Throws nothing and leaves the script untouched, so the next round starts with its first
    // face.
    simulator.NextRound(Simulator::RoundMethod(2));
    EXPECT_EQ(script.draws, 0);
    simulator.NextRound(Simulator::RoundMethod::DiceRoll);
    EXPECT_THAT(simulator.LastAttackDiceRolls(), ElementsAre(5, 3, 2));
    EXPECT_THAT(simulator.LastDefendDiceRolls(), ElementsAre(5, 1));
    // The history keeps the order of the throw, while the last rolls above are sorted for the
    // comparison.
    EXPECT_THAT(simulator.AttackDiceRolls(), ElementsAre(2, 5, 3));
    EXPECT_THAT(simulator.AttackDiceRollTally(), ElementsAre(0, 0, 1, 1, 0, 1));
    // 5 against 5 costs the attacker a unit and 3 against 1 the defender; the 2 meets no die.
    EXPECT_EQ(simulator.LastAttackLossCount(), 1) << "the draw is the defender's";
    EXPECT_EQ(simulator.LastDefendLossCount(), 1);
    EXPECT_EQ(simulator.RemainingAttackCount(), 9);

    simulator.Reset();
    EXPECT_EQ(simulator.RemainingAttackCount(), 10);
    EXPECT_THAT(simulator.AttackDiceRolls(), IsEmpty());
    EXPECT_EQ(simulator.LastAttackLossCount(), 1) << "the last losses stay";
}

TEST_F(SimulatorTest, EveryMethodEndsTheBattle)
{
    struct Case {
        BattleConfig units;
        RoundConfig round;
    };
    // Six battles, eight methods, with and without balance, at once and as a routine: 192 runs.
    // They include an early stop, a hopeless attack and four defending dice.
    for (const Case& played :
         {Case{{1, 1, 0}, standard}, Case{{10, 10, 0}, standard}, Case{{5, 3, 2}, standard},
          Case{{130, 110, 4}, standard}, Case{{60, 420, 0}, standard}, Case{{90, 80, 0}, {6, 3, 4, true}}})
        for (auto method : allMethods)
            for (const auto& balance : {std::optional<BalanceConfig>(), balanced})
                for (bool isRoutine : {false, true}) {
                    Simulator simulator(played.units, played.round, balance, rng);
                    if (isRoutine)
                        Run(simulator.BlitzCoroutine(method, budget));
                    else
                        simulator.Blitz(method);
                    SCOPED_TRACE(testing::Message() << played.units.AttackUnitCount() << " method " << int(method));
                    EXPECT_TRUE(simulator.IsComplete());
                    // A win leaves at least one unit more than the limit, so with a limit of 2 a
                    // winner has 3 or more. The bool adds that one.
                    EXPECT_GE(simulator.RemainingAttackCount(), played.units.StopUntil() + simulator.IsAttackerWin());
                    EXPECT_GE(simulator.RemainingDefendCount(), 0);
                    EXPECT_EQ(std::accumulate(simulator.AttackDiceRollTally().begin(),
                                              simulator.AttackDiceRollTally().end(), 0),
                              int(simulator.AttackDiceRolls().size()));
                    // An attack that stops early without winning is unresolved; without a limit
                    // the same result is a defeat.
                    EXPECT_EQ(simulator.GetStatus() == Simulator::StatusType::Unresolved,
                              !simulator.IsAttackerWin() && played.units.IsEarlyStop());
                }
}

TEST_F(SimulatorTest, SmallBattlesTakeOneDraw)
{
    for (bool isRoutine : {false, true}) {
        // Makes both ways start without odds, so the routine has to calculate them as well.
        ForgetOdds();
        Script script;
        Simulator simulator({10, 10, 0}, standard, balanced, script);
        if (isRoutine)
            Run(simulator.BlitzCoroutine(Smart, budget));
        else
            simulator.Blitz(Smart);
        EXPECT_EQ(script.draws, 1);
        // No dice were thrown, so the statistics get a number of dice that equals the units lost
        // on both sides.
        EXPECT_EQ(simulator.SimulatedAttackDiceRollCount(), simulator.AttackLossCount() + simulator.DefendLossCount());
        EXPECT_THAT(simulator.AttackDiceRolls(), IsEmpty());
    }
}

TEST_F(SimulatorTest, SmartChoosesBySize)
{
    // A lopsided battle is reduced by rounds; as a routine it shows them.
    Simulator drawn({500, 60, 0}, standard, {}, rng), thrown({500, 60, 0}, standard, {}, rng);
    drawn.Blitz(Smart);
    EXPECT_THAT(drawn.AttackDiceRolls(), IsEmpty());
    EXPECT_GT(drawn.SimulatedAttackDiceRollCount(), 0);
    Run(thrown.BlitzCoroutine(Smart, budget));
    EXPECT_GT(thrown.AttackDiceRolls().size(), 50u);

    // The check below looks at the first stored battle, so nothing older may be in the cache.
    ForgetOdds();
    Simulator stretched({200, 150, 0}, standard, {}, rng);
    stretched.Blitz(Smart);
    // The battle is scaled down to 70 attackers: 150 * 70 / 200 = 52.5 defenders, which becomes
    // 52.
    EXPECT_EQ(BattleCache::Cache()[standard].front()->BattleConfig(), BattleConfig(70, 52, 0))
        << "halves go to the even";
}

// A generator may give 1, and sums of odds may end just below: the likeliest loss comes then, never the other's win.
TEST_F(SimulatorTest, RoundingNeverWipesOutBothSides)
{
    for (int attack = 2; attack <= 30; ++attack)
        for (int defend = 2; defend <= 30; ++defend) {
            auto odds = BattleCache::Get(standard, {attack, defend, 0});
            odds->Calculate();
            // The first share lies right on the border between the attacker's wins and the defeat,
            // the second at the very end of the range.
            for (double share : {odds->AttackWinChance(), 1.0}) {
                Script script;
                script.share = share;
                Simulator simulator({attack, defend, 0}, standard, {}, script);
                simulator.Blitz(OddsBasedBattle);
                EXPECT_GT(simulator.RemainingAttackCount() + simulator.RemainingDefendCount(), 0);
            }
        }
}

TEST_F(SimulatorTest, ThrownBlitzesKeepToTheirTime)
{
    Simulator simulator({30, 30, 0}, standard, {}, rng);
    int frames = Run(simulator.BlitzCoroutine(DiceRoll, TimeSpan()));
    // Each round takes two defending dice, and the added one rounds up for a last round with a
    // single die: 2 + 2 + 1 dice make 3 frames.
    EXPECT_EQ(frames, int(simulator.DefendDiceRolls().size() + 1) / 2) << "without time it's one round a frame";

    WaitForTimeBudget time(TimeSpan::FromSeconds(0.005));
    EXPECT_FALSE(time.IsOverBudget());
    // Six milliseconds go past the budget of five.
    Loop::Step(0.006);
    EXPECT_TRUE(time.IsOverBudget());
    time.Restart();
    EXPECT_FALSE(time.IsOverBudget()) << "it counts anew";
}

TEST_F(SimulatorTest, LargeBattlesAreCalculatedInTheBackground)
{
    ForgetOdds();
    Simulator simulator({3000, 2500, 0}, standard, balanced, rng);
    // At least two frames show that the routine waited instead of calculating within the first.
    EXPECT_GE(Run(simulator.BlitzCoroutine(Smart, budget)), 2);
    EXPECT_TRUE(simulator.IsAttackerWin());
    // The battle has filled the balanced table of size 400 on its way, although its own armies are
    // far larger.
    EXPECT_TRUE(WinChanceCache::Get(400, standard, balanced)->IsReady());
    // The second pass plays the same battle again and finds what the first has left in the caches.
    for (bool isKnown : {false, true}) {
        Simulator huge({1'000'000, 900'000, 0}, standard, balanced, rng);
        EXPECT_GE(Run(huge.BlitzCoroutine(Smart, budget)), 1) << isKnown;
        EXPECT_TRUE(huge.IsComplete());
    }
}

TEST_F(SimulatorTest, ThreadsShareTheOdds)
{
    ForgetOdds();
    std::vector<RoutineHandle> handles(4);
    auto battle = BattleCache::Get(standard, {40, 40, 0});
    // Four routines calculate one and the same battle, while this thread works on another one in
    // the same cache.
    for (RoutineHandle& handle : handles) handle.Start(Loop::Host(), battle->CalculateCoroutine());
    BattleCache::Get(standard, {41, 40, 0})->Calculate();
    for (RoutineHandle& handle : handles)
        while (handle.IsRunning()) Loop::Step(0.01);
    EXPECT_NEAR(battle->AttackWinChance() + battle->DefendWinChance(), 1, 1e-12);

    RoutineHandle stopped; // its thread finishes what nobody waits for any more
    // The pointer is a temporary that is gone after this statement, so the test itself doesn't
    // keep the object alive for the thread.
    stopped.Start(Loop::Host(), std::make_shared<WinChanceInfo>(300)->CalculateCoroutine());
    stopped.Stop();
}

TEST_F(SimulatorTest, AFailedCalculationWakesWhoWaits)
{
    std::string told;
    Run(WaitFor([] {}, told));
    EXPECT_EQ(told, "done");
    Run(WaitFor([] { throw std::runtime_error("no memory"); }, told));
    EXPECT_EQ(told, "no memory");

    // The simulator then calculates itself; if that fails too, the attack learns of it.
    Simulator hopeless({5, 5, 0}, standard.WithDiceCounts(0, 2), {}, rng);
    Run(BlitzOf(hopeless, told));
    EXPECT_EQ(told, "without dice no battle ends");
    // The failure in the background is logged once; the second one reaches the caller as the
    // exception told above.
    EXPECT_THAT(lines, ElementsAre("Odds were not calculated in the background: " + told));
}

TEST_F(SimulatorTest, InventedDiceKeepPlayersStatisticsFair)
{
    struct Case {
        std::vector<int> tally;
        std::vector<int> faces;
    };
    // Faces that are behind in the tally are preferred: after ten of each other face only 5 comes,
    // and a face that leads with 5 to 2 is left out. With an even tally, or one that has fewer
    // than six entries, every face may come.
    for (const Case& player : {Case{{0, 0, 0, 0, 0, 0}, {0, 1, 2, 3, 4, 5}}, Case{{10, 10, 10, 10, 10, 0}, {5}},
                               Case{{1, 1, 1, 1, 1, 1}, {0, 1, 2, 3, 4, 5}}, Case{{2, 2, 2, 2, 2, 5}, {0, 1, 2, 3, 4}},
                               Case{{9, 9, 9, 9, 9}, {0, 1, 2, 3, 4, 5}}}) {
        std::set<int> seen;
        // With six faces the chance that 200 rolls miss a given one is (5 / 6)^200, about 1e-16.
        for (int i = 0; i < 200; ++i) seen.insert(SimulatorHelper::GetBalancedDiceRoll(rng, player.tally));
        EXPECT_THAT(seen, testing::ElementsAreArray(player.faces));
    }
}
