#pragma once
#include "dice/battleRandom/ComposedRNG.h"
#include "engine/base/SeededRandom.h"

namespace Qel::Dice::RNG {

// The engine's general-purpose generator, seeded by the clock or by a number.
class SystemRNG final : public ComposedRNG {
public:
    SystemRNG() = default;
    explicit SystemRNG(int seed) : _random(seed) {}

    double NextDouble() override { return _random.Share(); }
    int NextInt(int min, int max) override { return _random.Range(min, max); }

private:
    SeededRandom _random;
};

} // namespace Qel::Dice::RNG
