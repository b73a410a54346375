/*
 * Advances two 64-bit words by shifts and xors, and takes bounded numbers and bytes from the sums
 * they give.
 */
#include "dice/battleRandom/XorShiftRNG.h"
#include "dice/util/Draws.h"

namespace Qel::Dice::RNG {

uint64_t XorShiftRNG::Next()
{
    uint64_t x = _stateX, y = _stateY;
    x ^= x << 23;
    _stateX = y;
    // The mix of both old words becomes the new Y, while the old Y has already moved to X.
    _stateY = x ^ y ^ (x >> 17) ^ (y >> 26);
    return _stateY + y;
}

int XorShiftRNG::NextInt(int min, int max)
{
    if (min == max) return min;
    return int(uint32_t(min) + Utility::DrawBelow(uint32_t(max) - uint32_t(min), [this] { return NextUInt(); }));
}

void XorShiftRNG::NextBytes(std::span<uint8_t> data)
{
    uint64_t bytes = 0;
    for (std::size_t i = 0; i < data.size(); ++i, bytes >>= 8) {
        // One step serves eight bytes, lowest first; what is left of the last step is dropped.
        if (i % 8 == 0) bytes = Next();
        data[i] = uint8_t(bytes);
    }
}

} // namespace Qel::Dice::RNG
