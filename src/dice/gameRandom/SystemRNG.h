/*
 * Forwards each draw to a SeededRandom that the object holds itself, so draws from another
 * SystemRNG don't advance it. Integers, fractions and bytes all come from that one member, and
 * therefore the order of mixed calls decides what each of them gets.
 */
#pragma once
#include "dice/gameRandom/Creatable.h"
#include "dice/gameRandom/IRNG.h"
#include "engine/base/SeededRandom.h"
#include <limits>

namespace Rizezed::Random {

// The engine's general-purpose generator, seeded by the clock or by a number.
class SystemRNG final : public IRNG, public Creatable<SystemRNG> {
public:
    SystemRNG() = default;
    explicit SystemRNG(int seed) : _rng(seed) {}

    double NextDouble() override { return _rng.Share(); }
    int NextInt() override { return _rng.Range(0, std::numeric_limits<int>::max()); }
    int NextInt(int max) override { return _rng.Range(0, max); }
    int NextInt(int min, int max) override { return _rng.Range(min, max); }
    void NextBytes(std::span<uint8_t> data) override { _rng.Fill(data); }

private:
    SeededRandom _rng;
};

} // namespace Rizezed::Random
