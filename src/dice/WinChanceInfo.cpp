/*
 * Builds a table of the attacker's win chances for all pairs of unit counts below _size. Calculate
 * takes the odds of single rounds from RoundCache, works up from small armies to large ones, and
 * puts the balance on last. WinChances throws until that is done.
 */
#include "dice/WinChanceInfo.h"
#include "dice/RoundCache.h"
#include "dice/WaitForThread.h"
#include <cmath>
#include <stdexcept>

namespace Qel::Dice {

float WinChanceInfo::WinChances(int attackUnits, int defendUnits) const
{
    const std::vector<float>& chances = _winChances.Get();
    if (chances.empty()) throw std::logic_error("these odds are not calculated yet");
    if (attackUnits < 0 || defendUnits < 0 || attackUnits >= _size || defendUnits >= _size)
        throw std::out_of_range("no odds for so many units");
    // One row for each attacker count. The cast comes first because the product can exceed an int.
    return chances[std::size_t(attackUnits) * _size + defendUnits];
}

void WinChanceInfo::Calculate()
{
    if (IsReady()) return;
    const int attackDice = _roundConfig.AttackDiceCount(), defendDice = _roundConfig.DefendDiceCount();
    if (attackDice < 1 || defendDice < 1) throw std::invalid_argument("a round needs dice");
    std::vector<std::vector<float>> rounds; // by the dice of both sides
    for (int attack = 1; attack <= attackDice; ++attack) {
        for (int defend = 1; defend <= defendDice; ++defend) {
            auto round = RoundCache::Get(_roundConfig.WithBattle({attack, defend, 0}));
            round->Calculate();
            rounds.emplace_back(round->AttackLossChances().begin(), round->AttackLossChances().end());
        }
    }

    const std::size_t size = _size;
    std::vector<float> chances(size * size);
    // Row 0 stays 0, as nobody is left to attack. Each chance needs those of smaller armies, so
    // both loops must count upwards.
    for (int attack = 1; attack < _size; ++attack) {
        float* row = &chances[attack * size];
        row[0] = 1;
        for (int defend = 1; defend < _size; ++defend) {
            const auto& losses =
                rounds[(std::min(attack, attackDice) - 1) * defendDice + std::min(defend, defendDice) - 1];
            const int lostTogether = int(losses.size()) - 1;
            float chance = 0;
            // Three attackers against two defenders, with two challenges, add up the chances at
            // 3:0, 2:1 and 1:2, each weighted by its loss. The signed cast lets the index go back
            // to earlier rows.
            for (int loss = 0; loss <= lostTogether && loss < attack; ++loss)
                chance += losses[loss] * row[defend - (lostTogether - loss) - loss * std::ptrdiff_t(size)];
            row[defend] = chance;
        }
    }
    // Only now, since the sums above need the true chances.
    if (_balanceConfig)
        for (float& chance : chances) chance = ApplyBalance(chance);
    _winChances.Set(std::move(chances));
}

Routine WinChanceInfo::CalculateCoroutine()
{
    if (IsReady()) co_return;
    // The captured pointer keeps the table alive while the thread runs; the table must already be
    // owned by a shared pointer.
    co_await WaitForThread([self = shared_from_this()] { self->Calculate(); });
}

float WinChanceInfo::ApplyBalance(float winChance) const
{
    return ApplyOutcomeCutoff(ApplyWinChancePower(ApplyWinChanceCutoff(winChance)));
}

float WinChanceInfo::ApplyWinChanceCutoff(float winChance) const
{
    double cutoff = _balanceConfig.value().WinChanceCutoff();
    if (cutoff <= 0) return winChance;
    // A cutoff of 0.05 turns 0.03 into 0 and 0.97 into 1, and leaves 0.5 alone.
    if (cutoff > winChance) return 0;
    return winChance > 1 - cutoff ? 1 : winChance;
}

float WinChanceInfo::ApplyWinChancePower(float winChance) const
{
    auto power = float(_balanceConfig.value().WinChancePower());
    // A power of 2 turns 0.6 into 0.36 / (0.36 + 0.16), about 0.69; 0.5 stays as it is.
    float win = std::pow(winChance, power), loss = std::pow(1 - winChance, power);
    return win * (1 / (win + loss));
}

float WinChanceInfo::ApplyOutcomeCutoff(float winChance) const
{
    auto cutoff = float(_balanceConfig.value().OutcomeCutoff());
    // A cutoff of 0.1 turns 0.6 into 0.5 / (0.5 + 0.3) = 0.625. What one side lacks is taken from
    // the other, so the sum stays 1 - 2 * cutoff, which must be above 0.
    float win = winChance - cutoff, loss = 1 - winChance - cutoff;
    if (win < 0) {
        loss -= win;
        win = 0;
    }
    if (loss < 0) {
        win -= loss;
        loss = 0;
    }
    return win * (1 / (win + loss));
}

} // namespace Qel::Dice
