/*
 * Calculates the odds of one round by comparing every sorted throw of the attacker with every one
 * of the defender, weighted by how many ways each can fall. AllThrows lists the throws,
 * AttackLosses judges a pair, and Calculate turns the counts into chances and publishes them.
 * Entry i is the chance that the attacker loses i units; the defender loses the rest of the
 * compared pairs.
 */
#include "dice/RoundInfo.h"
#include "dice/WaitForThread.h"
#include <algorithm>
#include <functional>
#include <map>

namespace Qel::Dice {

namespace {
using Throws = std::map<std::vector<int>, double>; // the dice from the highest down, and in how many ways they fall so

Throws AllThrows(int diceCount, int faceCount)
{
    // One empty throw, in one way, is the start that each die extends. Two dice with six faces
    // give 21 sorted throws for 36 ways: 5 and 5 falls in one way, 5 and 4 in two.
    Throws throws{{{}, 1}};
    for (int die = 0; die < diceCount; ++die) {
        Throws more;
        for (const auto& [dice, ways] : throws) {
            for (int face = 0; face < faceCount; ++face) {
                std::vector<int> sorted = dice;
                sorted.insert(std::ranges::lower_bound(sorted, face, std::greater()), face);
                more[sorted] += ways;
            }
        }
        throws = std::move(more);
    }
    return throws;
}

int AttackLosses(const std::vector<int>& attack, const std::vector<int>& defend, const RoundConfig& config)
{
    int losses = 0;
    // Both throws run from the highest down, so the best dice meet first. Attack 5, 3, 0 against
    // 4, 3 wins the first pair and draws the second, which costs the attacker one unit if draws
    // favour the defender.
    for (int i = 0; i < config.ChallengeCount(); ++i)
        losses += attack[i] < defend[i] || (attack[i] == defend[i] && config.FavourDefenderOnDraw());
    return losses;
}
} // namespace

std::span<const double> RoundInfo::AttackLossChances() const
{
    return Utility::Values(_attackLossChances.Get());
}

void RoundInfo::Calculate()
{
    if (IsReady()) return;
    std::vector<double> chances(std::max(_config.ChallengeCount(), 0) + 1);
    double count = 0;
    const Throws defence = AllThrows(_config.DefendDiceCount(), _config.DiceFaceCount());
    for (const auto& [attack, attackWays] : AllThrows(_config.AttackDiceCount(), _config.DiceFaceCount())) {
        for (const auto& [defend, defendWays] : defence) {
            chances[AttackLosses(attack, defend, _config)] += attackWays * defendWays;
            count += attackWays * defendWays;
        }
    }
    // The count is the number of all combined throws, 7776 for 3 against 2 dice with six faces, so
    // the chances add up to 1.
    for (double& chance : chances) chance /= count;
    _attackLossChances.Set(std::move(chances));
}

Routine RoundInfo::CalculateCoroutine()
{
    if (IsReady()) co_return;
    co_await WaitForThread([self = shared_from_this()] { self->Calculate(); });
}

int RoundInfo::GetByteLength() const
{
    return _config.GetByteLength() + Utility::ByteBuffer::GetByteLength(_attackLossChances.Get());
}

void RoundInfo::WriteBytes(Utility::ByteBuffer& buffer) const
{
    _config.WriteBytes(buffer);
    buffer.WriteDoubleArray(_attackLossChances.Get());
}

void RoundInfo::ReadBytes(Utility::ByteBuffer& buffer)
{
    // The config has to be read first, since its dice counts give the length of the array.
    _config.ReadBytes(buffer);
    _attackLossChances.Set(buffer.ReadDoubleArray(int64_t(_config.ChallengeCount()) + 1));
}

} // namespace Qel::Dice
