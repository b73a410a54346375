/*
 * Cuts bounded numbers and bytes from the 64-bit outputs of the twister, and seeds it from the
 * clock when no seed is given.
 */
#include "dice/gameRandom/MersenneTwisterRNG.h"
#include "engine/base/Seeds.h"
#include <cstdlib>

namespace Rizezed::Random {

// Only 32 bits of the clock seed count; sign extension makes the upper half all zeros or all ones.
MersenneTwisterRNG::MersenneTwisterRNG() : MersenneTwisterRNG(uint64_t(int64_t(int32_t(Seeds::NextOfClock())))) {}

int MersenneTwisterRNG::NextInt()
{
    // Widened first, so that abs can take -2147483648; the mask then turns 2147483648 into 0.
    return int(std::abs(int64_t(int32_t(NextUlong()))) & 0x7fffffff);
}

int MersenneTwisterRNG::NextInt(int min, int max)
{
    if (min == max) return min;
    // A max below min gives a negative range and counts downwards: 5 and 2 give -3, a distance of
    // 0 to 2, and so 5, 4 or 3.
    const auto range = int64_t(int32_t(uint32_t(max) - uint32_t(min)));
    const int64_t distance = std::abs(int64_t(int32_t(NextUlong()))) % range;
    return int(range < 0 ? min - distance : min + distance);
}

void MersenneTwisterRNG::NextBytes(std::span<uint8_t> data)
{
    uint64_t bytes = 0;
    for (std::size_t i = 0; i < data.size(); ++i, bytes >>= 8) {
        if (i % 8 == 0) bytes = NextUlong();
        data[i] = uint8_t(bytes);
    }
}

} // namespace Rizezed::Random
