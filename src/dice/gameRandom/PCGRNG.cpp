/*
 * Checks the bounds of a draw before the generator moves, so a refused call throws and leaves the
 * sequence where it was. Bounded integers all end in DrawBelow, signed ones by way of their
 * unsigned span; floats and doubles scale a fraction and shift it to the minimum.
 */
#include "dice/gameRandom/PCGRNG.h"
#include <stdexcept>

namespace Rizezed::Random {

namespace {
void Require(bool holds, const char* message)
{
    if (!holds) throw std::invalid_argument(message);
}
} // namespace

int PCGRNG::NextInt(int maxExclusive)
{
    Require(maxExclusive >= 1, "Max Exclusive must be positive");
    return int(NextUInt(uint32_t(maxExclusive)));
}

int PCGRNG::NextInt(int minInclusive, int maxExclusive)
{
    Require(maxExclusive > minInclusive, "MaxExclusive must be larger than MinInclusive");
    // Unsigned arithmetic holds spans too wide for int: -2000000000 to 2000000000 spans
    // 4000000000, and adding the minimum wraps back into the range.
    return int(uint32_t(minInclusive) + NextUInt(uint32_t(maxExclusive) - uint32_t(minInclusive)));
}

uint32_t PCGRNG::NextUInt(uint32_t maxExclusive)
{
    Require(maxExclusive >= 1, "Max Exclusive must be positive");
    return Qel::Dice::Utility::DrawBelow(maxExclusive, [this] { return NextUInt(); });
}

uint32_t PCGRNG::NextUInt(uint32_t minInclusive, uint32_t maxExclusive)
{
    Require(maxExclusive > minInclusive, "");
    return minInclusive + NextUInt(maxExclusive - minInclusive);
}

float PCGRNG::NextFloat(float maxInclusive)
{
    // A NaN fails the comparison and is refused too.
    Require(maxInclusive > 0, "MaxInclusive must be larger than 0");
    // The fraction can round up to 1, so the maximum itself can come.
    return NextFloat() * maxInclusive;
}

float PCGRNG::NextFloat(float minInclusive, float maxInclusive)
{
    // Equal ends pass here, unlike in the integer draws, and still cost a draw.
    Require(maxInclusive >= minInclusive, "Max must be larger than min");
    return (maxInclusive - minInclusive) * NextFloat() + minInclusive;
}

double PCGRNG::NextDouble(double maxInclusive)
{
    Require(maxInclusive > 0, "Max must be larger than 0");
    return NextDouble() * maxInclusive;
}

double PCGRNG::NextDouble(double minInclusive, double maxInclusive)
{
    Require(maxInclusive >= minInclusive, "Max must be larger than min");
    return (maxInclusive - minInclusive) * NextDouble() + minInclusive;
}

void PCGRNG::NextBytes(std::span<uint8_t> bytes)
{
    // Each byte spends a whole 32-bit draw and keeps its low 8 bits.
    for (uint8_t& byte : bytes) byte = NextByte();
}

} // namespace Rizezed::Random
