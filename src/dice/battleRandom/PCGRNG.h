/*
 * Wraps one PCG32 state that all draws advance, so the kind and order of calls decide which
 * numbers follow.
 */
#pragma once
#include "dice/battleRandom/IRNG.h"
#include "dice/util/Draws.h"

namespace Qel::Dice::RNG {

// PCG32, which all matches throw their dice with.
class PCGRNG final : public IRNG {
public:
    explicit PCGRNG(uint64_t seed, uint64_t sequence = Utility::Pcg32::defaultSequence) : _pcg(seed, sequence) {}
    // Replaces the whole state, so the sequence starts over.
    void Initialize(uint64_t seed, uint64_t sequence) { _pcg = {seed, sequence}; }

    // The product is exact in a double: the top is 1 - 2^-32, and 1 never comes.
    double NextDouble() override { return _pcg.Next() * 0x1p-32; }
    int NextInt(int min, int max) override;
    uint32_t NextUInt() override { return _pcg.Next(); }
    uint8_t NextByte() { return uint8_t(_pcg.Next()); }
    void NextBytes(std::span<uint8_t> data) override;

private:
    Utility::Pcg32 _pcg;
};

} // namespace Qel::Dice::RNG
