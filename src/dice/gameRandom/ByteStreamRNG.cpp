/*
 * Reads each number as raw bytes from NextBytes, which the derived generator supplies, and then
 * fits it to the wanted range.
 */
#include "dice/gameRandom/ByteStreamRNG.h"
#include "dice/util/Draws.h"

namespace Rizezed::Random {

template <class Number> Number ByteStreamRNG::Next()
{
    Number number;
    NextBytes({reinterpret_cast<uint8_t*>(&number), sizeof number});
    return number;
}

double ByteStreamRNG::NextDouble()
{
    return double(Next<uint64_t>()) * 0x1p-64;
}

int ByteStreamRNG::NextInt()
{
    // Clearing the sign bit leaves 0 to 2147483647.
    return int(Next<uint32_t>() & 0x7fffffff);
}

int ByteStreamRNG::NextInt(int min, int max)
{
    // Equal ends take no bytes from the stream.
    return min == max ? min : Qel::Dice::Utility::DrawToward(min, max, Next<uint32_t>());
}

} // namespace Rizezed::Random
