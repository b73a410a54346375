#pragma once
#include <cstdint>
#include <span>

// Where random generators take their seeds from. Once fixed by one number (--seed), whole matches repeat.
class Seeds {
public:
    static void Fix(uint64_t number);
    static void Release();

    // For dice and whatever else decides a match: the cryptographic source, unless fixed.
    static void Fill(std::span<uint8_t> bytes);
    static uint64_t Next();
    // For shuffles and looks: the clock, unless fixed. Drawing one never changes the seeds above.
    static uint32_t NextOfClock();
};
