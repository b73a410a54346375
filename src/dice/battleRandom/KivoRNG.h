#pragma once
#include "dice/battleRandom/ComposedRNG.h"
#include "dice/util/RandomStream.h"

namespace Qel::Dice::RNG {

// A sequence of its own from the engine's random source.
class KivoRNG final : public ComposedRNG {
public:
    KivoRNG() = default;
    explicit KivoRNG(int seed) : _stream(seed) {}

    double NextDouble() override // 1 included
    {
        return _stream.Run([] { return ::Random::Share(); });
    }
    int NextInt(int min, int max) override
    {
        return _stream.Run([&] { return ::Random::Range(min, max); });
    }

private:
    Utility::RandomStream _stream;
};

} // namespace Qel::Dice::RNG
