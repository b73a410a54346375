/*
 * Reads and changes bits through masks. The array forms split an index into byte and bit, let At
 * check the byte, and leave the change to the forms for a single byte.
 */
#include "dice/util/BitwiseUtil.h"
#include <stdexcept>

namespace Qel::Dice::Utility {

namespace {
// A bit outside the byte gives an empty mask, so it reads as false and setting or inverting it
// changes nothing. It also avoids a shift by an invalid count.
uint8_t Mask(int bitIndex)
{
    return bitIndex >= 0 && bitIndex < 8 ? uint8_t(1 << bitIndex) : 0;
}

template <class Byte> Byte& At(std::span<Byte> source, int byteIndex)
{
    // The sign is tested before the cast, which would turn a negative index into a huge one.
    if (byteIndex < 0 || std::size_t(byteIndex) >= source.size()) throw std::out_of_range("no such byte");
    return source[byteIndex];
}

// Bit 13 lies in byte 1, as its bit 5. Negative indices need their own case, because -3 / 8 is 0
// and would reach the first byte; -1 makes At throw.
int ByteOf(int bitIndex)
{
    return bitIndex < 0 ? -1 : bitIndex / 8;
}
} // namespace

bool BitwiseUtil::GetBit(uint8_t source, int bitIndex)
{
    return source & Mask(bitIndex);
}

bool BitwiseUtil::GetBit(std::span<const uint8_t> source, int bitIndex)
{
    return GetBit(source, ByteOf(bitIndex), bitIndex % 8);
}

bool BitwiseUtil::GetBit(std::span<const uint8_t> source, int byteIndex, int bitIndex)
{
    return GetBit(At(source, byteIndex), bitIndex);
}

uint8_t BitwiseUtil::SetBit(uint8_t source, int bitIndex, bool value)
{
    return value ? source | Mask(bitIndex) : source & ~Mask(bitIndex);
}

void BitwiseUtil::SetBit(std::span<uint8_t> source, int bitIndex, bool value)
{
    SetBit(source, ByteOf(bitIndex), bitIndex % 8, value);
}

void BitwiseUtil::SetBit(std::span<uint8_t> source, int byteIndex, int bitIndex, bool value)
{
    uint8_t& byte = At(source, byteIndex);
    byte = SetBit(byte, bitIndex, value);
}

uint8_t BitwiseUtil::InvertBit(uint8_t source, int bitIndex)
{
    return source ^ Mask(bitIndex);
}

void BitwiseUtil::InvertBit(std::span<uint8_t> source, int bitIndex)
{
    InvertBit(source, ByteOf(bitIndex), bitIndex % 8);
}

void BitwiseUtil::InvertBit(std::span<uint8_t> source, int byteIndex, int bitIndex)
{
    uint8_t& byte = At(source, byteIndex);
    byte = InvertBit(byte, bitIndex);
}

void BitwiseUtil::SetByte(std::span<uint8_t> source, int byteIndex, bool value)
{
    At(source, byteIndex) = value ? 0xff : 0;
}

void BitwiseUtil::InvertByte(std::span<uint8_t> source, int byteIndex)
{
    uint8_t& byte = At(source, byteIndex);
    byte = InvertByte(byte);
}

// An end at or below the start changes nothing. If the range leaves the array, the bits before
// that point are already changed when it throws.
void BitwiseUtil::SetBitRange(std::span<uint8_t> source, bool value, int startBitIndex, int endBitIndex)
{
    for (int i = startBitIndex; i < endBitIndex; ++i) SetBit(source, i, value);
}

void BitwiseUtil::InvertBitRange(std::span<uint8_t> source, int startBitIndex, int endBitIndex)
{
    for (int i = startBitIndex; i < endBitIndex; ++i) InvertBit(source, i);
}

} // namespace Qel::Dice::Utility
