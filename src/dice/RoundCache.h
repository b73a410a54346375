#pragma once
#include "dice/RoundInfo.h"
#include <string_view>
#include <vector>

namespace Qel::Dice {

// The odds of all rounds asked for so far, one entry for each configuration. Any thread may ask.
class RoundCache {
public:
    static constexpr std::string_view PreCachePath = "RoundCache";

    static std::shared_ptr<RoundInfo> Get(const RoundConfig& config); // perhaps still to be calculated
    static std::vector<std::shared_ptr<RoundInfo>> Cache();           // in the order they were asked for
    static void Clear();

    // Odds that were calculated beforehand. Broken ones throw and leave what was read so far.
    static void LoadPreCache();
    static void SetPreCache(Utility::ByteBuffer& buffer);
    static Utility::ByteBuffer GetPreCache(); // everything in the cache, as SetPreCache reads it
};

} // namespace Qel::Dice
