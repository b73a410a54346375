#pragma once
#include <cstdint>
#include <span>

namespace Rizezed::Random {

// What choices outside battles draw from; battles have dice/rng/. The game itself uses only PCGRNG, through ZorvRandom.
// Each belongs to one owner, who draws on one thread at a time.
class IRNG {
public:
    virtual ~IRNG() = default;

    virtual double NextDouble() = 0;                     // 0 to below 1; some generators reach 1
    virtual int NextInt() = 0;                           // not negative
    virtual int NextInt(int max) = 0;                    // 0 to below max
    virtual int NextInt(int min, int max) = 0;           // min to below max
    virtual void NextBytes(std::span<uint8_t> data) = 0; // fills all of it
};

} // namespace Rizezed::Random
