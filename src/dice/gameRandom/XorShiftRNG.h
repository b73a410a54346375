#pragma once
#include "dice/gameRandom/ByteStreamRNG.h"
#include "dice/gameRandom/Creatable.h"
#include <array>

namespace Rizezed::Random {

// Marsaglia's xor128 as one unbroken stream of bytes, however many are drawn at a time.
class XorShiftRNG final : public ByteStreamRNG, public Creatable<XorShiftRNG> {
public:
    XorShiftRNG(uint32_t seed1, uint32_t seed2, uint32_t seed3, uint32_t seed4) : _words{seed1, seed2, seed3, seed4} {}
    explicit XorShiftRNG(IRNG& seeder);

    void NextBytes(std::span<uint8_t> data) override;

private:
    uint32_t NextWord();

    std::array<uint32_t, 4> _words;
    uint32_t _bytes = 0; // of the last word, still to be handed out
    int _byteCount = 0;
};

} // namespace Rizezed::Random
