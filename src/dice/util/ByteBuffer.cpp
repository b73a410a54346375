/*
 * Copies numbers to and from a byte array at one position that reading and writing share, so Reset
 * has to come between writing values and reading them back. The public methods go through the two
 * templates, which check the space and move the position.
 */
#include "dice/util/ByteBuffer.h"
#include <bit>
#include <cstring>
#include <stdexcept>

namespace Qel::Dice::Utility {

// The bytes are copied as they lie in memory, which is little-endian only on such a machine.
static_assert(std::endian::native == std::endian::little);

template <class Number> void ByteBuffer::Write(Number value)
{
    // The position never passes the end, so the subtraction can't wrap.
    if (sizeof value > _bytes.size() - _position) throw std::out_of_range("the buffer is full");
    // A copy, because the position needn't be aligned for the number.
    std::memcpy(&_bytes[_position], &value, sizeof value);
    _position += sizeof value;
}

template <class Number> Number ByteBuffer::Read()
{
    Number value;
    if (sizeof value > _bytes.size() - _position) throw std::out_of_range("the buffer has ended");
    std::memcpy(&value, &_bytes[_position], sizeof value);
    _position += sizeof value;
    return value;
}

void ByteBuffer::WriteInt(int32_t value)
{
    Write(value);
}

void ByteBuffer::WriteUint(uint32_t value)
{
    Write(value);
}

void ByteBuffer::WriteFloat(float value)
{
    Write(value);
}

void ByteBuffer::WriteDouble(double value)
{
    Write(value);
}

void ByteBuffer::WriteBool(bool value)
{
    // One byte, whatever size the compiler gives a bool.
    Write(uint8_t(value));
}

void ByteBuffer::WriteDoubleArray(const DoubleArray& values)
{
    // Checked for the whole array first, so that none is left half written.
    if (GetByteLength(values) > Remaining()) throw std::out_of_range("the buffer is full");
    WriteBool(values.has_value());
    if (!values) return;
    WriteInt(int32_t(values->size()));
    for (double value : *values) WriteDouble(value);
}

int32_t ByteBuffer::ReadInt()
{
    return Read<int32_t>();
}

uint32_t ByteBuffer::ReadUint()
{
    return Read<uint32_t>();
}

uint64_t ByteBuffer::ReadUlong()
{
    return Read<uint64_t>();
}

float ByteBuffer::ReadFloat()
{
    return Read<float>();
}

double ByteBuffer::ReadDouble()
{
    return Read<double>();
}

bool ByteBuffer::ReadBool()
{
    return Read<uint8_t>() != 0;
}

DoubleArray ByteBuffer::ReadDoubleArray()
{
    if (!ReadBool()) return {};
    // ReadCount has compared the count with the bytes left, so a damaged one can't ask for a huge
    // allocation.
    std::vector<double> values(ReadCount(sizeof(double)));
    for (double& value : values) value = ReadDouble();
    return values;
}

DoubleArray ByteBuffer::ReadDoubleArray(int64_t expectedCount)
{
    DoubleArray values = ReadDoubleArray();
    if (values && !values->empty() && int64_t(values->size()) != expectedCount)
        throw std::invalid_argument("an array of the wrong length");
    return values;
}

int ByteBuffer::ReadCount(int smallestSize)
{
    int count = ReadInt();
    // Dividing avoids the overflow that count * smallestSize could have: 20 bytes left hold at
    // most 2 doubles.
    if (count < 0 || count > Remaining() / smallestSize) throw std::out_of_range("the buffer is shorter than it says");
    return count;
}

int ByteBuffer::GetByteLength(const DoubleArray& values)
{
    // One byte tells whether there is an array and four hold the count, so three values take 5 +
    // 24 = 29 bytes.
    return values ? 5 + 8 * int(values->size()) : 1;
}

} // namespace Qel::Dice::Utility
