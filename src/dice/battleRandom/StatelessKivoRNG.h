#pragma once
#include "dice/battleRandom/ComposedRNG.h"
#include "engine/base/Random.h"

namespace Qel::Dice::RNG {

// Draws from the engine's shared random source, which everybody else advances too.
class StatelessKivoRNG final : public ComposedRNG {
public:
    double NextDouble() override { return ::Random::Share(); } // 1 included
    int NextInt(int min, int max) override { return ::Random::Range(min, max); }
};

} // namespace Qel::Dice::RNG
