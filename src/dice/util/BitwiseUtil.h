#pragma once
#include <cstdint>
#include <span>

namespace Qel::Dice::Utility {

// Single bits of bytes and of byte arrays. Bit 0 is the lowest; bit i of an array lies in byte i / 8. A byte or bit
// beyond the array throws std::out_of_range; a byte has no bits above 7.
class BitwiseUtil {
public:
    static bool GetBit(uint8_t source, int bitIndex);
    static bool GetBit(std::span<const uint8_t> source, int bitIndex);
    static bool GetBit(std::span<const uint8_t> source, int byteIndex, int bitIndex);

    static uint8_t SetBit(uint8_t source, int bitIndex, bool value); // the changed byte
    static void SetBit(std::span<uint8_t> source, int bitIndex, bool value);
    static void SetBit(std::span<uint8_t> source, int byteIndex, int bitIndex, bool value);

    static uint8_t InvertBit(uint8_t source, int bitIndex);
    static void InvertBit(std::span<uint8_t> source, int bitIndex);
    static void InvertBit(std::span<uint8_t> source, int byteIndex, int bitIndex);

    static void SetByte(std::span<uint8_t> source, int byteIndex, bool value); // all its bits
    static uint8_t InvertByte(uint8_t source) { return uint8_t(~source); }
    static void InvertByte(std::span<uint8_t> source, int byteIndex);

    // From the start to below the end.
    static void SetBitRange(std::span<uint8_t> source, bool value, int startBitIndex, int endBitIndex);
    static void InvertBitRange(std::span<uint8_t> source, int startBitIndex, int endBitIndex);
};

} // namespace Qel::Dice::Utility
