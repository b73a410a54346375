#pragma once
#include "dice/WinChanceInfo.h"

namespace Qel::Dice {

// One table of win chances for each round and balance; a larger one takes its place when needed. Any thread may ask.
class WinChanceCache {
public:
    // A table for unit counts up to the required size, perhaps still to be calculated.
    static std::shared_ptr<WinChanceInfo> Get(int requiredSize, const RoundConfig& roundConfig,
                                              const std::optional<BalanceConfig>& balanceConfig);
    static std::vector<std::shared_ptr<WinChanceInfo>> Cache();
    static void Clear();
};

} // namespace Qel::Dice
