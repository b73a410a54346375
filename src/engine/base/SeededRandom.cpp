/*
 * Turns the 32-bit draws of its own twister into shares, whole numbers and bytes.
 */
#include "engine/base/SeededRandom.h"
#include "engine/base/Seeds.h"

SeededRandom::SeededRandom() : _twister(Seeds::NextOfClock()) {}

SeededRandom::SeededRandom(std::span<const uint32_t> seed)
{
    std::seed_seq words(seed.begin(), seed.end());
    _twister.seed(words);
}

double SeededRandom::Share()
{
    uint64_t high = Next() >> 5, low = Next() >> 6;
    // 27 and 26 bits make 53, as many as a double holds exactly.
    return double(high << 26 | low) * 0x1p-53;
}

int SeededRandom::Range(int low, int high)
{
    if (low == high) return low;
    uint32_t size = uint32_t(high) - uint32_t(low);
    // This is 2^32 modulo size: for 6 it is 4, so draws of 0 to 3 are repeated.
    uint32_t tooLow = -size % size; // draws below it would favour the small numbers
    uint32_t drawn;
    do drawn = Next();
    while (drawn < tooLow);
    return int(uint32_t(low) + drawn % size);
}

void SeededRandom::Fill(std::span<uint8_t> bytes)
{
    uint32_t word = 0;
    for (std::size_t i = 0; i < bytes.size(); ++i, word >>= 8) {
        // One draw serves four bytes, lowest first.
        if (i % 4 == 0) word = Next();
        bytes[i] = uint8_t(word);
    }
}
