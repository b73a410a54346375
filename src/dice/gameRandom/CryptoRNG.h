/*
 * Supplies only secure random bytes; the base class makes numbers of them, and Creatable wraps the
 * generator in an RNG.
 */
#pragma once
#include "dice/gameRandom/ByteStreamRNG.h"
#include "dice/gameRandom/Creatable.h"
#include "engine/base/SecureRandom.h"

namespace Rizezed::Random {

// The cryptographic source.
class CryptoRNG final : public ByteStreamRNG, public Creatable<CryptoRNG> {
public:
    void NextBytes(std::span<uint8_t> data) override { SecureRandom::Fill(data); }
};

} // namespace Rizezed::Random
