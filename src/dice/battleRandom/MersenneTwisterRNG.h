#pragma once
#include "dice/battleRandom/ComposedRNG.h"
#include "engine/base/SeededRandom.h"

namespace Qel::Dice::RNG {

// MT19937, seeded by itself, by a number or by a list of them.
class MersenneTwisterRNG final : public ComposedRNG {
public:
    MersenneTwisterRNG() = default;
    explicit MersenneTwisterRNG(int seed) : _random(seed) {}
    explicit MersenneTwisterRNG(std::span<const uint32_t> seed) : _random(seed) {}

    double NextDouble() override { return _random.Share(); }
    int NextInt(int min, int max) override { return _random.Range(min, max); }
    void NextBytes(std::span<uint8_t> data) override { _random.Fill(data); }

private:
    SeededRandom _random;
};

} // namespace Qel::Dice::RNG
