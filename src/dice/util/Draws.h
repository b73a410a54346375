#pragma once
#include <bit>
#include <cstdint>

// What several random generators have in common.
namespace Qel::Dice::Utility {

// PCG32 (XSH-RR): 64 bits of state, 32 bits a draw.
struct Pcg32 {
    static constexpr uint64_t multiplier = 6364136223846793005;
    static constexpr uint64_t defaultSequence = 721347520444481703;

    constexpr Pcg32(uint64_t seed, uint64_t sequence)
        : increment(sequence * 2 + 1), state((increment + seed) * multiplier + increment)
    {
    }

    constexpr uint32_t Next()
    {
        uint64_t old = state;
        state = old * multiplier + increment;
        return std::rotr(uint32_t(((old >> 18) ^ old) >> 27), int(old >> 59));
    }

    uint64_t increment;
    uint64_t state;
};

// A number below the bound, each equally often: draws that would favour the small ones are made again.
template <class Draw> uint32_t DrawBelow(uint32_t bound, Draw draw)
{
    const uint32_t threshold = (0 - bound) % bound;
    for (;;)
        if (uint32_t drawn = draw(); drawn >= threshold) return drawn % bound;
}

// A number from min toward max, without max, which may be the smaller one. Slightly favours those near min.
inline int DrawToward(int min, int max, uint32_t drawn)
{
    auto range = int64_t(int32_t(uint32_t(max) - uint32_t(min)));
    if (range == 0) return min;
    auto value = int64_t(drawn & 0x7fffffff) - (range < 0 ? int64_t(1) << 31 : 0);
    return int(min + value % range);
}

} // namespace Qel::Dice::Utility
