#pragma once
#include "dice/gameRandom/Creatable.h"
#include "dice/gameRandom/IRNG.h"
#include <random>

namespace Rizezed::Random {

// MT19937-64.
class MersenneTwisterRNG final : public IRNG, public Creatable<MersenneTwisterRNG> {
public:
    MersenneTwisterRNG(); // seeded by the clock
    explicit MersenneTwisterRNG(uint64_t seed) : _mersenneTwister(seed) {}

    uint64_t NextUlong() { return _mersenneTwister(); }
    double NextDouble() override { return double(NextUlong()) * 0x1p-64; } // 1 is possible by rounding
    int NextInt() override;
    int NextInt(int max) override { return NextInt(0, max); } // a negative max gives negative numbers
    int NextInt(int min, int max) override;
    void NextBytes(std::span<uint8_t> data) override;

private:
    std::mt19937_64 _mersenneTwister;
};

} // namespace Rizezed::Random
