#pragma once
#include "dice/BattleInfo.h"
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Qel::Dice {

// Lets configurations of rounds be keys.
struct RoundConfigComparer {
    std::size_t operator()(const RoundConfig& config) const { return std::size_t(config.GetHashCode()); }
    bool operator()(const RoundConfig& a, const RoundConfig& b) const { return a == b; }
};

// The odds of all battles to the end that were asked for so far, and of every smaller one that they lead to. Any
// thread may ask.
class BattleCache {
public:
    using Battles = std::vector<std::shared_ptr<BattleInfo>>; // in the order they were asked for
    static constexpr std::string_view PreCachePath = "BattleCache";

    // Perhaps still to be calculated. A battle with a stop value is new each time and is not kept.
    static std::shared_ptr<BattleInfo> Get(const RoundConfig& roundConfig, const BattleConfig& battleConfig);
    static std::unordered_map<RoundConfig, Battles, RoundConfigComparer, RoundConfigComparer> Cache();
    static void Clear();

    // Odds that were calculated beforehand. Broken ones throw and leave the complete groups read so far.
    static void LoadPreCache();
    static void SetPreCache(Utility::ByteBuffer& buffer);
    static Utility::ByteBuffer GetPreCache(); // everything in the cache, as SetPreCache reads it
};

} // namespace Qel::Dice
