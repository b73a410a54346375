#pragma once
#include "dice/battleRandom/IRNG.h"

namespace Qel::Dice::RNG {

// The cryptographic source, which no seed fixes.
class CryptoRNG final : public IRNG {
public:
    double NextDouble() override;           // 1 included
    int NextInt(int min, int max) override; // a smaller max is fine too
    uint32_t NextUInt() override;
    uint64_t NextULong() override;
    void NextBytes(std::span<uint8_t> data) override;
};

} // namespace Qel::Dice::RNG
