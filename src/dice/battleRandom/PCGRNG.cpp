/*
 * Takes bounded numbers and bytes from one PCG32 state; each byte spends a whole 32-bit draw.
 */
#include "dice/battleRandom/PCGRNG.h"

namespace Qel::Dice::RNG {

int PCGRNG::NextInt(int min, int max)
{
    if (min == max) return min;
    // Unsigned subtraction also holds a span too wide for int.
    return int(uint32_t(min) + Utility::DrawBelow(uint32_t(max) - uint32_t(min), [this] { return _pcg.Next(); }));
}

void PCGRNG::NextBytes(std::span<uint8_t> data)
{
    for (uint8_t& byte : data) byte = NextByte();
}

} // namespace Qel::Dice::RNG
