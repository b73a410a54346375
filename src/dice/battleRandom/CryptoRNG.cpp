/*
 * Fills plain integers with bytes from the secure source and derives fractions and bounded numbers
 * from them, so nothing is kept between calls.
 */
#include "dice/battleRandom/CryptoRNG.h"
#include "dice/util/Draws.h"
#include "engine/base/SecureRandom.h"
#include <limits>

namespace Qel::Dice::RNG {

namespace {
template <class Number> Number Fresh()
{
    Number number;
    SecureRandom::Fill({reinterpret_cast<uint8_t*>(&number), sizeof number});
    return number;
}
} // namespace

double CryptoRNG::NextDouble()
{
    // The largest 64-bit draw divides to exactly 1, and 0 gives 0.
    return double(static_cast<long double>(NextULong()) / std::numeric_limits<uint64_t>::max());
}

int CryptoRNG::NextInt(int min, int max)
{
    // Equal ends return before a draw, so the range handed on is never empty.
    return min == max ? min : Utility::DrawToward(min, max, NextUInt());
}

uint32_t CryptoRNG::NextUInt()
{
    return Fresh<uint32_t>();
}

uint64_t CryptoRNG::NextULong()
{
    return Fresh<uint64_t>();
}

void CryptoRNG::NextBytes(std::span<uint8_t> data)
{
    SecureRandom::Fill(data);
}

} // namespace Qel::Dice::RNG
