#pragma once
#include "dice/battleRandom/IRNG.h"

namespace Qel::Dice::RNG {

// Makes bits and bytes for generators that only draw numbers between bounds.
class ComposedRNG : public IRNG {
public:
    uint32_t NextUInt() final;
    void NextBytes(std::span<uint8_t> data) override;
};

} // namespace Qel::Dice::RNG
