/*
 * Hashes a balance configuration from all four of its numbers, cutoffs and powers alike.
 */
#include "dice/BalanceConfig.h"
#include "dice/util/HashCode.h"

namespace Qel::Dice {

int BalanceConfig::GetHashCode() const
{
    return Utility::HashCode::Combine(-2041726976, _winChanceCutoff, _winChancePower, _outcomeCutoff, _outcomePower);
}

} // namespace Qel::Dice
