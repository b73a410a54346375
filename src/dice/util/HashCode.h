/*
 * Turns each value into 32 bits and folds them in order, so the same values in another order
 * usually give another hash.
 */
#pragma once
#include <bit>
#include <concepts>
#include <cstdint>

namespace Qel::Dice::Utility {

// Joins the hashes of several values, wrapping at 32 bits.
class HashCode {
public:
    static constexpr uint32_t factor = uint32_t(-1521134295);

    static constexpr uint32_t Of(std::integral auto value) { return uint32_t(value); }
    static constexpr uint32_t Of(float value) { return std::bit_cast<uint32_t>(value); }
    static constexpr uint32_t Of(double value)
    {
        auto bits = std::bit_cast<uint64_t>(value);
        return uint32_t(bits) ^ uint32_t(bits >> 32);
    }

    static constexpr int Combine(int start, auto... values)
    {
        // Unsigned, as signed overflow would be undefined. The start is added last and isn't
        // multiplied: 5, 2, 3 give 2 * factor + 3 + 5.
        uint32_t hash = 0;
        ((hash = hash * factor + Of(values)), ...);
        return int(hash + uint32_t(start));
    }
};

} // namespace Qel::Dice::Utility
