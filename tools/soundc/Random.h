#pragma once
#include <cstdint>
#include <string_view>

// Chance that is the same in every build: each sound draws from a source of its own, seeded with its name.
class Random {
public:
    explicit Random(std::string_view seed)
    {
        for (char letter : seed) _state = (_state ^ uint8_t(letter)) * 0x100000001b3;
    }

    double Draw() { return double(Next() >> 11) * 0x1p-53; } // 0 to 1
    double Draw(double low, double high) { return low + (high - low) * Draw(); }
    float Noise() { return float(int32_t(Next() >> 32)) * 0x1p-31f; } // -1 to 1

private:
    uint64_t Next()
    {
        uint64_t mixed = _state += 0x9e3779b97f4a7c15;
        mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
        return mixed ^ (mixed >> 31);
    }
    uint64_t _state = 0xcbf29ce484222325;
};
