#pragma once
#include "dice/gameRandom/Creatable.h"
#include "dice/gameRandom/IRNG.h"

namespace Rizezed::Random {

// Draws from a pool of bytes that its source fills again when a draw doesn't fit into the rest.
class RandomPoolRNG final : public IRNG, public Creatable<RandomPoolRNG> {
public:
    explicit RandomPoolRNG(int poolSize);
    RandomPoolRNG(std::unique_ptr<IRNG> rng, int poolSize);

    double NextDouble() override; // 1 is possible by rounding
    int NextInt() override;
    int NextInt(int max) override { return max == 0 ? 0 : int(int64_t(NextInt()) % max); }
    int NextInt(int min, int max) override;
    void NextBytes(std::span<uint8_t> data) override; // at most as many as the pool holds

private:
    void FillPool();
    std::span<const uint8_t> Take(std::size_t count);

    std::unique_ptr<IRNG> _rng;
    std::vector<uint8_t> _pool;
    std::size_t _index = 0;
};

} // namespace Rizezed::Random
