/*
 * Keeps two 64-bit words as its state, which draws advance through Next; a 32-bit draw keeps the
 * low half of a step.
 */
#pragma once
#include "dice/battleRandom/IRNG.h"

namespace Qel::Dice::RNG {

// xorshift128+. Two seeds of 0 give nothing but zeros.
class XorShiftRNG final : public IRNG {
public:
    XorShiftRNG(uint64_t seedX, uint64_t seedY) : _stateX(seedX), _stateY(seedY) {}

    // Scales 31 bits, so the top is 1 - 2^-31 and 1 never comes.
    double NextDouble() override { return (NextUInt() & 0x7fffffff) * 0x1p-31; }
    int NextInt(int min, int max) override;
    uint32_t NextUInt() override { return uint32_t(Next()); }
    void NextBytes(std::span<uint8_t> data) override;

private:
    uint64_t Next();

    uint64_t _stateX;
    uint64_t _stateY;
};

} // namespace Qel::Dice::RNG
