/*
 * Turns the exact odds of a battle into those of balanced dice. Odds come in by copy from another
 * BattleInfo or from CalculateOdds, and Balance passes them through four steps: cut off hopeless
 * sides, favour the likelier winner, trim freak outcomes, gather the rest around the likeliest.
 * Each step works on a Shape, which refers to the two loss arrays in place. The flag
 * _balanceApplied keeps the steps from running twice on the same odds and holds back IsReady until
 * they are done.
 */
#include "dice/BalancedBattleInfo.h"
#include "dice/util/MathUtil.h"
#include <algorithm>
#include <cmath>
#include <ranges>

namespace Qel::Dice {

using Utility::MathUtil;

namespace {
// The outcomes that end with losses; the last entry of the array is the other side's win.
std::span<double> Body(std::vector<double>& chances)
{
    // The array must have at least one entry, or the size would wrap around.
    return std::span(chances).first(chances.size() - 1);
}

// Takes the cutoff away from the chances, from the first outcome on.
template <class Outcomes> void CutTail(Outcomes outcomes, double cutoff)
{
    double sum = 0;
    for (double& chance : outcomes) {
        sum += chance;
        // With a cutoff of 0.1, chances of 0.04 and 0.09 become 0 and 0.03: the first is used up
        // whole, the second pays the remaining 0.06.
        chance = sum > cutoff ? sum - cutoff : 0;
        if (sum > cutoff) return;
    }
}
} // namespace

// The odds that are being reshaped, and whose win the last entries are.
struct BalancedBattleInfo::Shape {
    std::vector<double>& attack;
    std::vector<double>& defend;
    bool isEarlyStop;

    double WinChance() const { return defend.back(); }
    double OtherChance() const // the defender's win, or that the attack stops before anybody has won
    {
        if (!isEarlyStop) return attack.back();
        // With an early stop the chance is what both last entries leave over: 0.7 and 0.1 give
        // 0.2. Rounding may bring it just below zero, and std::pow would make NaN of a negative
        // base with a broken power.
        double chance = 1 - defend.back() - attack.back();
        return chance < 0 ? 0 : chance;
    }
    void SetChances(double winChance, double otherChance)
    {
        // The sides cross over: the attacker's partial losses belong to battles it won, so they
        // add up to winChance, and the defender's to otherChance.
        MathUtil::NormalizeSum(Body(attack), winChance);
        MathUtil::NormalizeSum(Body(defend), otherChance);
        defend.back() = winChance;
        if (!isEarlyStop) attack.back() = otherChance;
    }
};

BalancedBattleInfo::BalancedBattleInfo(const BattleInfo& battleInfo, const BalanceConfig& balanceConfig)
    : BattleInfo(battleInfo.BattleConfig(), battleInfo.RoundConfig()), _balanceConfig(balanceConfig)
{
    // Without finished odds only the configurations are taken over, and Calculate has to produce
    // the rest.
    if (!battleInfo.IsReady()) return;
    auto copy = [](std::span<const double> chances) { return std::vector(chances.begin(), chances.end()); };
    _odds.Set({copy(battleInfo.AttackLossChances()), copy(battleInfo.DefendLossChances())});
}

BalancedBattleInfo::BalancedBattleInfo(const BalanceConfig& balanceConfig, const Dice::BattleConfig& battleConfig,
                                       const Dice::RoundConfig& roundConfig)
    : BattleInfo(battleConfig, roundConfig), _balanceConfig(balanceConfig)
{
}

void BalancedBattleInfo::Calculate()
{
    if (!_balanceApplied) Balance(CalculateOdds());
}

void BalancedBattleInfo::ApplyBalance()
{
    if (!_balanceApplied) Balance(_odds.Get());
}

void BalancedBattleInfo::Balance(Odds odds)
{
    // The shape refers into odds, so odds may be moved away only after the last step.
    Shape shape{odds.attackLossChances.value(), odds.defendLossChances.value(), _battleConfig.IsEarlyStop()};
    ApplyWinChanceCutoff(shape);
    ApplyWinChancePower(shape);
    ApplyOutcomeCutoff(shape);
    ApplyOutcomePower(shape);
    _odds.Set(std::move(odds));
    // Set last, so that IsReady cannot report true while the odds are still unbalanced.
    _balanceApplied = true;
}

void BalancedBattleInfo::ApplyWinChanceCutoff(Shape& shape) const
{
    double cutoff = _balanceConfig.WinChanceCutoff();
    if (cutoff <= 0) return;
    // With a cutoff of 0.05, an other chance of 0.04 makes the attacker's win certain.
    if (shape.OtherChance() <= cutoff)
        shape.SetChances(1, 0);
    else if (shape.WinChance() <= cutoff)
        shape.SetChances(0, 1);
}

void BalancedBattleInfo::ApplyWinChancePower(Shape& shape) const
{
    double power = _balanceConfig.WinChancePower();
    if (power == 1) return;
    // With a power of 1.3, chances of 0.7 and 0.3 become about 0.75 and 0.25. Dividing by the sum
    // brings the total back to 1.
    double win = std::pow(shape.WinChance(), power), other = std::pow(shape.OtherChance(), power);
    shape.SetChances(win / (win + other), other / (win + other));
}

void BalancedBattleInfo::ApplyOutcomeCutoff(Shape& shape) const
{
    double cutoff = _balanceConfig.OutcomeCutoff();
    if (cutoff <= 0) return;
    // From the attacker's best outcome to its worst.
    std::span attack = Body(shape.attack), defend = Body(shape.defend);
    // For two units a side the order is attacker loses 0, attacker loses 1, defender loses 1,
    // defender loses 0. The defender's half is therefore reversed here and turned back when it is
    // copied out.
    std::vector<double> outcomes(attack.begin(), attack.end());
    outcomes.insert(outcomes.end(), defend.rbegin(), defend.rend());
    CutTail(std::views::all(outcomes), cutoff);
    CutTail(std::views::reverse(outcomes), cutoff);
    std::copy_n(outcomes.begin(), attack.size(), attack.begin());
    std::copy_n(outcomes.rbegin(), defend.size(), defend.begin());

    // Trimming may take more from one side than from the other, so the win chances are worked out
    // again from what remains.
    double win = MathUtil::SumAsDouble(attack), other = MathUtil::SumAsDouble(defend);
    shape.SetChances(win / (win + other), other / (win + other));
}

void BalancedBattleInfo::ApplyOutcomePower(Shape& shape) const
{
    double power = _balanceConfig.OutcomePower();
    if (power == 1) return;
    for (std::span body : {Body(shape.attack), Body(shape.defend)})
        for (double& chance : body) chance = std::pow(chance, power);
    // The powers left the last entries alone, so both win chances still stand and only the spread
    // within each side changes. With a power of 1.8, an outcome twice as likely as another becomes
    // about 3.5 times as likely.
    MathUtil::NormalizeSum(Body(shape.attack), shape.WinChance());
    MathUtil::NormalizeSum(Body(shape.defend), shape.OtherChance());
}

std::shared_ptr<BattleInfo> BalancedBattleInfo::Extrapolate(const Dice::BattleConfig& battleConfig,
                                                            double attackWinChance) const
{
    if (!IsReady()) return nullptr;
    auto stretched = std::make_shared<BalancedBattleInfo>(_balanceConfig, battleConfig, _roundConfig);
    stretched->_odds.Set(ExtrapolateOdds(battleConfig, attackWinChance));
    // The odds stretched here are balanced already; without the flag they would be balanced a
    // second time.
    stretched->_balanceApplied = true;
    return stretched;
}

} // namespace Qel::Dice
