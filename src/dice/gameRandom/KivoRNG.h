/*
 * Runs each draw of a short-lived StatelessKivoRNG inside this object's RandomStream. The object
 * keeps nothing but that stream, so the position in the sequence carries over from call to call
 * there.
 */
#pragma once
#include "dice/gameRandom/StatelessKivoRNG.h"
#include "dice/util/RandomStream.h"

namespace Rizezed::Random {

// A sequence of its own from the engine's random source.
class KivoRNG final : public IRNG, public Creatable<KivoRNG> {
public:
    KivoRNG() = default;
    explicit KivoRNG(int seed) : _stream(seed) {}

    double NextDouble() override // 1 included
    {
        return _stream.Run([] { return StatelessKivoRNG().NextDouble(); });
    }
    int NextInt() override
    {
        return _stream.Run([] { return StatelessKivoRNG().NextInt(); });
    }
    // Leaves the run to the two-ended draw, so the stream is entered once and not nested.
    int NextInt(int max) override { return NextInt(0, max); }
    int NextInt(int min, int max) override
    {
        return _stream.Run([&] { return StatelessKivoRNG().NextInt(min, max); });
    }
    void NextBytes(std::span<uint8_t> data) override
    {
        // The whole fill is a single run, however many draws it takes.
        _stream.Run([&] { StatelessKivoRNG().NextBytes(data); });
    }

private:
    Qel::Dice::Utility::RandomStream _stream;
};

} // namespace Rizezed::Random
