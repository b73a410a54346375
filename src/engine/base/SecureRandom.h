#pragma once
#include <cstdint>
#include <span>

// Random bytes that nobody can foresee, for ids and tokens. Never fixed by a seed.
class SecureRandom {
public:
    static void Fill(std::span<uint8_t> bytes);
    static void FillWithoutZero(std::span<uint8_t> bytes);
};
