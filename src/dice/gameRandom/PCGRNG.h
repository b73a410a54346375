/*
 * Puts raw draws, fractions and bounded numbers on one PCG32 state, so each draw moves the
 * sequence that the next one continues. Int seeds are widened to the 64 bits the state takes, and
 * Initialize starts a new sequence in place.
 */
#pragma once
#include "dice/gameRandom/IRNG.h"
#include "dice/util/Draws.h"

namespace Rizezed::Random {

// PCG32 with checked bounds: the game-wide random source draws from it.
class PCGRNG final : public IRNG {
public:
    // Sign extension keeps a seed of 0 or more as it is and turns -1 into 2^64 - 1.
    explicit PCGRNG(int seed) : PCGRNG(uint64_t(int64_t(seed))) {}
    explicit PCGRNG(uint64_t seed, uint64_t sequence = Qel::Dice::Utility::Pcg32::defaultSequence)
        : _pcg(seed, sequence)
    {
    }
    PCGRNG(int seed, int sequence) : PCGRNG(uint64_t(int64_t(seed)), uint64_t(int64_t(sequence))) {}
    void Initialize(uint64_t seed, uint64_t initseq) { _pcg = {seed, initseq}; }

    // Dropping the lowest bit leaves 0 to 2147483647.
    int NextInt() override { return int(NextUInt() >> 1); }
    int NextInt(int maxExclusive) override;
    int NextInt(int minInclusive, int maxExclusive) override;
    uint32_t NextUInt() { return _pcg.Next(); }
    uint32_t NextUInt(uint32_t maxExclusive);
    uint32_t NextUInt(uint32_t minInclusive, uint32_t maxExclusive);

    // The 128 highest of the 2^32 possible draws lie too close to 1 for a float and become 1.
    float NextFloat() { return float(NextDouble()); } // 1 is possible by rounding
    float NextFloat(float maxInclusive);
    float NextFloat(float minInclusive, float maxInclusive);
    // Exact in a double, so the top is 1 - 2^-32.
    double NextDouble() override { return NextUInt() * 0x1p-32; }
    double NextDouble(double maxInclusive);
    double NextDouble(double minInclusive, double maxInclusive);

    uint8_t NextByte() { return uint8_t(NextUInt()); }
    bool NextBool() { return NextUInt() & 1; }
    void NextBytes(std::span<uint8_t> bytes) override;

private:
    Qel::Dice::Utility::Pcg32 _pcg;
};

} // namespace Rizezed::Random
