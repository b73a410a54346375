#pragma once
#include <cstdint>
#include <random>
#include <span>
#include <utility>

// A random generator of one's own (Mersenne Twister): the same seed gives the same numbers everywhere.
class SeededRandom {
public:
    SeededRandom(); // seeded by the clock
    explicit SeededRandom(int seed) : _twister(uint32_t(seed)) {}
    explicit SeededRandom(std::span<const uint32_t> seed);

    uint32_t Next() { return uint32_t(_twister()); }
    double Share();               // 0 to below 1
    int Range(int low, int high); // without the upper end; equal ends give that number
    void Fill(std::span<uint8_t> bytes);

private:
    std::mt19937 _twister;
};

// Brings a list into random order, with a generator of its own.
template <class List> void Shuffle(List& list)
{
    if (list.size() < 2) return;
    SeededRandom random;
    for (std::size_t count = list.size(); count > 1; --count)
        std::swap(list[count - 1], list[std::size_t(random.Range(0, int(count)))]);
}
