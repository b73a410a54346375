#pragma once
#include <cstdint>
#include <span>

namespace Qel::Dice::RNG {

// What battles draw from; the game's other choices draw from dice/random/. A generator belongs to one owner, who draws
// on one thread at a time.
class IRNG {
public:
    virtual ~IRNG() = default;

    virtual double NextDouble() = 0;           // 0 to below 1; some generators reach 1
    virtual int NextInt(int min, int max) = 0; // without max; equal ends give min
    virtual uint32_t NextUInt() = 0;           // 32 random bits
    virtual uint64_t NextULong()               // 64 of them: two draws, the low ones first
    {
        uint64_t low = NextUInt();
        return low | uint64_t(NextUInt()) << 32;
    }
    virtual void NextBytes(std::span<uint8_t> data) = 0; // fills all of it
};

} // namespace Qel::Dice::RNG
