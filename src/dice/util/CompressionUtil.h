#pragma once
#include <cstdint>
#include <span>
#include <vector>

namespace Qel::Dice::Utility {

// Raw DEFLATE, without a header.
class CompressionUtil {
public:
    static std::vector<uint8_t> Compress(std::span<const uint8_t> data);
    static std::vector<uint8_t> Decompress(std::span<const uint8_t> data); // throws when it is damaged
    static bool Validate(); // the library packs and unpacks a sample as it should
};

} // namespace Qel::Dice::Utility
