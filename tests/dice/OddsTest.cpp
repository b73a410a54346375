/*
 * Compares calculated odds with results reached another way: a count of every throw, fractions
 * worked out by hand, simulated battles and the odds of related battles. Calculated() asks
 * BattleCache for a battle and calculates it; Balanced() builds adjustable odds from that, which a
 * test then completes with ApplyBalance or Calculate. BattleCache is shared between the tests, so
 * one that looks at what is stored clears it first.
 */
#include "dice/BalancedBattleInfo.h"
#include "dice/BattleCache.h"
#include "dice/RoundCache.h"
#include "dice/Simulator.h"
#include "dice/WinChanceInfo.h"
#include "dice/battleRandom/PCGRNG.h"
#include <cmath>
#include <functional>
#include <gmock/gmock.h>
#include <numeric>

using namespace Qel::Dice;
using testing::DoubleEq;
using testing::DoubleNear;
using testing::Each;
using testing::ElementsAre;
using testing::Pointwise;

namespace {
const RoundConfig standard = RoundConfig::Default();

// Throws all dice in every way and compares them as players do.
std::vector<double> CountEveryThrow(const RoundConfig& round)
{
    const int dice = round.AttackDiceCount() + round.DefendDiceCount();
    std::vector<double> counts(round.ChallengeCount() + 1);
    // Works like the wheels of a counter, the attack dice first and then the defender's. With 6
    // faces, {5, 0} is followed by {0, 1}: the first wheel wraps and carries into the next.
    std::vector<int> faces(dice);
    long throws = 0;
    // Starts true so that the throw of all zeros counts too, and ends when every die has wrapped
    // at once. Three dice against two make 6^5 = 7776 turns.
    for (bool isMore = true; isMore; ++throws) {
        std::vector<int> attack(faces.begin(), faces.begin() + round.AttackDiceCount());
        std::vector<int> defend(faces.begin() + round.AttackDiceCount(), faces.end());
        // The highest dice meet each other, then the next highest. Dice beyond ChallengeCount are
        // sorted too but never compared.
        std::ranges::sort(attack, std::greater());
        std::ranges::sort(defend, std::greater());
        int losses = 0;
        for (int i = 0; i < round.ChallengeCount(); ++i)
            losses += round.FavourDefenderOnDraw() ? attack[i] <= defend[i] : attack[i] < defend[i];
        ++counts[losses];
        isMore = false;
        for (int& face : faces) {
            if (++face < round.DiceFaceCount()) {
                isMore = true;
                break;
            }
            face = 0;
        }
    }
    for (double& count : counts) count /= double(throws);
    return counts;
}

std::shared_ptr<BattleInfo> Calculated(const BattleConfig& battle, const RoundConfig& round = standard)
{
    // The cache doesn't keep a battle that stops early, so the returned pointer may be the only
    // one that holds these odds.
    auto info = BattleCache::Get(round, battle);
    info->Calculate();
    return info;
}

BalancedBattleInfo Balanced(const BattleConfig& battle, const BalanceConfig& balance = BalanceConfig::Default())
{
    return BalancedBattleInfo(*Calculated(battle), balance);
}

double Sum(std::span<const double> values)
{
    return std::accumulate(values.begin(), values.end(), 0.0);
}
} // namespace

TEST(Odds, ARoundIsTheCountOfAllThrows)
{
    for (int attackDice : {1, 2, 3})
        for (int defendDice : {1, 2, 3, 4})
            for (bool favourDefender : {true, false}) {
                RoundConfig round(6, attackDice, defendDice, favourDefender);
                RoundInfo info(round);
                info.Calculate();
                EXPECT_THAT(info.AttackLossChances(), Pointwise(DoubleEq(), CountEveryThrow(round)))
                    << attackDice << " against " << defendDice;
            }
    // Without attack dice nothing is compared, so losing no unit is the one possible result and
    // has the chance 1.
    RoundInfo nobody(standard.WithDiceCounts(0, 2));
    nobody.Calculate();
    EXPECT_THAT(nobody.AttackLossChances(), ElementsAre(1));
}

TEST(Odds, BattlesAreMadeOfRounds)
{
    // Of the 36 throws of one die each the attacker is higher in 15; the 6 draws join the 15 lower
    // ones and make 21.
    EXPECT_THAT(Calculated({1, 1, 0})->AttackLossChances(), ElementsAre(DoubleEq(15 / 36.0), DoubleEq(21 / 36.0)));
    EXPECT_THAT(Calculated({1, 1, 0})->DefendLossChances(), ElementsAre(DoubleEq(21 / 36.0), DoubleEq(15 / 36.0)));
    // Two dice beat one in 125 of 216 throws. After the other 91 a battle of 1 against 1 is left,
    // which is won in 15 of 36: together about 0.754.
    EXPECT_DOUBLE_EQ(Calculated({2, 1, 0})->AttackWinChance(), 125 / 216.0 + 91 / 216.0 * 15 / 36);

    BattleCache::Clear();
    Calculated({10, 10, 0});
    const auto battles = BattleCache::Cache()[standard];
    // While both sides have at least two units a round costs two in all, so of the 81 battles with
    // 2 to 10 a side only the 41 with an even sum of losses come up. A side with one unit left
    // adds 9 + 9 - 1 = 17 more.
    EXPECT_EQ(battles.size(), 58u) << "only what a battle can come to is stored";
    for (const auto& battle : battles) {
        EXPECT_NEAR(Sum(battle->AttackLossChances()), 1, 1e-12);
        EXPECT_NEAR(Sum(battle->DefendLossChances()), 1, 1e-12);
    }
    // The attack can't stop at 3 units when it has only 2.
    EXPECT_THROW(Calculated({2, 3, 3}), std::invalid_argument);
}

TEST(Odds, AStoppedAttackIsNoDefeat)
{
    BattleCache::Clear();
    auto stopped = Calculated({5, 3, 2});
    // Five units that stop at two have three to spend, so they win exactly as often as three that
    // fight to the end.
    double win = Calculated({3, 3, 0})->AttackWinChance();
    EXPECT_EQ(stopped->AttackWinChance(), win);
    EXPECT_EQ(stopped->DefendWinChance(), 0);
    EXPECT_DOUBLE_EQ(stopped->UnresolvedChance(), 1 - win);
    // Losing the third unit stops the attack. That chance belongs to UnresolvedChance and doesn't
    // show up as a loss here.
    EXPECT_THAT(stopped->AttackLossChances().subspan(3), Each(0));
    EXPECT_NE(BattleCache::Get(standard, {5, 3, 2}), BattleCache::Get(standard, {5, 3, 2})) << "it isn't kept";
}

TEST(Odds, ThrownBattlesAgree)
{
    struct Case {
        BattleConfig units;
        RoundConfig round;
    };
    for (const Case& played :
         {Case{{6, 5, 0}, standard}, Case{{5, 4, 0}, {6, 2, 4, true}}, Case{{7, 6, 2}, standard}}) {
        constexpr int battles = 40'000;
        RNG::PCGRNG rng(11);
        Simulator simulator(played.units, played.round, {}, rng);
        std::vector<double> wins(played.units.AttackUnitCount() + 1);
        for (int i = 0; i < battles; ++i) {
            simulator.Reset();
            simulator.Blitz(Simulator::BlitzMethod::DiceRoll);
            if (simulator.IsAttackerWin()) ++wins[simulator.AttackLossCount()];
        }
        auto odds = Calculated(played.units, played.round);
        // The last entry is the loss of all units, a defeat, and only wins were counted above.
        for (int loss = 0; loss < played.units.AttackUnitCount(); ++loss) {
            double chance = odds->AttackLossChances()[loss];
            // Allows at least five standard deviations: a chance of 0.04 may be off by 5 * 0.001.
            // For a chance of 0 even one win is too many, as it adds 1 / 40000.
            EXPECT_NEAR(wins[loss] / battles, chance, 5 * std::sqrt(chance / battles) + 1e-9) << loss;
        }
    }
}

TEST(Odds, StretchOverLargeBattles)
{
    EXPECT_EQ(BattleInfo({3, 3, 0}, standard).Extrapolate({30, 30, 0}, 0.5), nullptr) << "nothing is calculated yet";
    auto small = Calculated({70, 70, 0});
    auto large = small->Extrapolate({700, 600, 0}, 0.6);
    ASSERT_EQ(large->AttackLossChances().size(), 701u);
    EXPECT_EQ(large->AttackWinChance(), 0.6);
    EXPECT_EQ(large->DefendWinChance(), 1 - 0.6);
    EXPECT_NEAR(Sum(large->AttackLossChances()), 1, 1e-12);
    EXPECT_NEAR(Sum(large->DefendLossChances()), 1, 1e-12);
    // Leaves out the last entry, which gathers every lost battle (0.4 for the large attack) and
    // would hide the peak among the wins.
    auto likeliest = [](std::span<const double> chances) {
        return std::ranges::max_element(chances.first(chances.size() - 1)) - chances.begin();
    };
    // Compares the peaks as shares of the army, since the stretched odds keep their shape and not
    // their unit counts.
    EXPECT_NEAR(likeliest(large->AttackLossChances()) / 700.0, likeliest(small->AttackLossChances()) / 70.0, 0.02);
    // A negative chance stands for none given: the win chance of the small battle is kept.
    EXPECT_EQ(small->Extrapolate({1, 700, 0}, -1)->AttackWinChance(), small->AttackWinChance());
}

TEST(Odds, BalancedDiceHelpTheFavourite)
{
    auto winChances = [](const BattleConfig& battle) {
        auto balanced = Balanced(battle);
        balanced.ApplyBalance();
        return std::pair(Calculated(battle)->AttackWinChance(), balanced.AttackWinChance());
    };
    // Balance pushes a chance away from one half: the 0.754 of 2 against 1 grows, while the 15 /
    // 36 of 1 against 1 shrinks.
    for (const BattleConfig& lucky : {BattleConfig(2, 1, 0), BattleConfig(3, 2, 0), BattleConfig(10, 10, 0)}) {
        auto [exact, balanced] = winChances(lucky);
        EXPECT_GT(balanced, exact) << lucky.AttackUnitCount();
    }
    for (const BattleConfig& unlucky : {BattleConfig(1, 1, 0), BattleConfig(5, 3, 2)}) {
        auto [exact, balanced] = winChances(unlucky);
        EXPECT_LT(balanced, exact) << unlucky.AttackUnitCount();
    }

    auto even = Balanced({10, 10, 0});
    even.ApplyBalance();
    EXPECT_THAT(even.AttackLossChances().first(3), Each(0)) << "a freak success doesn't happen";
    EXPECT_GT(even.AttackLossChances()[3], 0);
    // A copy, because the span looks into the object and would show whatever the second
    // ApplyBalance changed.
    std::vector<double> once(even.AttackLossChances().begin(), even.AttackLossChances().end());
    even.ApplyBalance();
    EXPECT_THAT(even.AttackLossChances(), Pointwise(DoubleEq(), once)) << "balance is applied once";

    auto sure = Balanced({20, 10, 0});
    sure.ApplyBalance();
    EXPECT_EQ(sure.AttackWinChance(), 1);
    // With all ten defenders certain to fall, the whole chance sits in entry 10.
    EXPECT_THAT(sure.DefendLossChances().first(10), Each(0));
    EXPECT_EQ(sure.DefendWinChance(), 0);

    auto stopped = Balanced({5, 3, 2});
    stopped.Calculate();
    EXPECT_EQ(stopped.DefendWinChance(), 0);
    EXPECT_DOUBLE_EQ(stopped.UnresolvedChance(), 1 - stopped.AttackWinChance());

    // These settings leave the odds as they are, yet the object isn't ready before ApplyBalance
    // has run.
    auto unchanged = Balanced({6, 6, 0}, {0, 1, 0, 1});
    EXPECT_FALSE(unchanged.IsReady());
    unchanged.ApplyBalance();
    EXPECT_TRUE(unchanged.IsReady());
    EXPECT_THAT(unchanged.AttackLossChances(), Pointwise(DoubleEq(), Calculated({6, 6, 0})->AttackLossChances()));
}

// The chance on the attack tray is the chance that the battle has.
TEST(Odds, ShownChancesAreThoseOfTheBattle)
{
    // One table answers for all pairs below, while the battles it is compared with are calculated
    // one by one. The steps of 3 take 14 unit counts a side from 1 to 40, so 196 pairs.
    WinChanceInfo exact(41), balanced(41, standard, BalanceConfig::Default());
    exact.Calculate();
    balanced.Calculate();
    for (int attack = 1; attack <= 40; attack += 3)
        for (int defend = 1; defend <= 40; defend += 3) {
            EXPECT_NEAR(exact.WinChances(attack, defend), Calculated({attack, defend, 0})->AttackWinChance(), 1e-5);
            auto battle = Balanced({attack, defend, 0});
            battle.ApplyBalance();
            EXPECT_NEAR(balanced.WinChances(attack, defend), battle.AttackWinChance(), 1e-5)
                << attack << " against " << defend;
        }
}
