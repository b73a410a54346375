/*
 * Builds a 32-bit word from two bounded draws, 30 high bits first and then 2 low ones, and cuts
 * bytes from such words, lowest first.
 */
#include "dice/battleRandom/ComposedRNG.h"

namespace Qel::Dice::RNG {

uint32_t ComposedRNG::NextUInt()
{
    uint32_t high = uint32_t(NextInt(0, 1 << 30));
    return high << 2 | uint32_t(NextInt(0, 4));
}

void ComposedRNG::NextBytes(std::span<uint8_t> data)
{
    uint32_t bytes = 0;
    for (std::size_t i = 0; i < data.size(); ++i, bytes >>= 8) {
        if (i % 4 == 0) bytes = NextUInt();
        data[i] = uint8_t(bytes);
    }
}

} // namespace Qel::Dice::RNG
