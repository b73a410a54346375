#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <utility>
#include <vector>

namespace Qel::Dice::Utility {

using DoubleArray = std::optional<std::vector<double>>; // files tell an absent array from an empty one
inline std::span<const double> Values(const DoubleArray& array)
{
    return array ? std::span<const double>(*array) : std::span<const double>();
}

// Reads and writes numbers one after another, little-endian. What doesn't fit throws std::out_of_range and changes
// nothing.
class ByteBuffer {
public:
    explicit ByteBuffer(int length) : _bytes(length) {}
    explicit ByteBuffer(std::vector<uint8_t> bytes) : _bytes(std::move(bytes)) {}

    const std::vector<uint8_t>& Bytes() const { return _bytes; }
    int Position() const { return int(_position); }
    int Remaining() const { return int(_bytes.size() - _position); }
    bool IsComplete() const { return _position == _bytes.size(); }
    void Reset() { _position = 0; }

    void WriteInt(int32_t value);
    void WriteUint(uint32_t value);
    void WriteFloat(float value);
    void WriteDouble(double value);
    void WriteBool(bool value);
    void WriteDoubleArray(const DoubleArray& values);

    int32_t ReadInt();
    uint32_t ReadUint();
    uint64_t ReadUlong();
    float ReadFloat();
    double ReadDouble();
    bool ReadBool(); // any byte but 0 is true
    DoubleArray ReadDoubleArray();
    DoubleArray ReadDoubleArray(int64_t expectedCount); // absent and empty ones are fine too; others are refused
    int ReadCount(int smallestSize);                    // of things that follow; more than fit are refused

    static int GetByteLength(const DoubleArray& values);

private:
    template <class Number> void Write(Number value);
    template <class Number> Number Read();

    std::vector<uint8_t> _bytes;
    std::size_t _position = 0;
};

} // namespace Qel::Dice::Utility
