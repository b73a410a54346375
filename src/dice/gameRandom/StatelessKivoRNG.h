#pragma once
#include "dice/gameRandom/Creatable.h"
#include "dice/gameRandom/IRNG.h"
#include "engine/base/Random.h"
#include <limits>

namespace Rizezed::Random {

// Draws from the engine's shared random source, which everybody else advances too.
class StatelessKivoRNG final : public IRNG, public Creatable<StatelessKivoRNG> {
public:
    double NextDouble() override { return ::Random::Share(); } // 1 included
    int NextInt() override { return NextInt(0, std::numeric_limits<int>::max()); }
    int NextInt(int max) override { return NextInt(0, max); }
    int NextInt(int min, int max) override { return ::Random::Range(min, max); }
    void NextBytes(std::span<uint8_t> data) override; // a draw for each bit
};

} // namespace Rizezed::Random
