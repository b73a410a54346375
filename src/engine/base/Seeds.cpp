/*
 * Hands out seeds from two rows of numbers once Fix has made them, and otherwise from the system's
 * generator and the clock. Release goes back to those, but leaves the shared Random as it stands.
 */
#include "engine/base/Seeds.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/SecureRandom.h"
#include <optional>

namespace {
// SplitMix64: any number is a good start.
class Row {
public:
    explicit Row(uint64_t start) : _state(start) {}
    uint64_t Next()
    {
        uint64_t mixed = _state += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return mixed ^ (mixed >> 31);
    }

private:
    uint64_t _state;
};

struct Fixed {
    Row match, clock;
};
std::optional<Fixed> fixed;
} // namespace

void Seeds::Fix(uint64_t number)
{
    Random::GetState(); // seeds itself when it is first asked: not from the numbers of this row
    // Two rows with different starts, so that however many clock seeds are drawn, the match seeds
    // stay the same.
    fixed = Fixed{Row(number), Row(~number)};
    // The shared Random may have run for a while, so it starts anew from the fixed row.
    Random::Seed(int(NextOfClock()));
}

void Seeds::Release()
{
    fixed.reset();
}

void Seeds::Fill(std::span<uint8_t> bytes)
{
    if (!fixed) return SecureRandom::Fill(bytes);
    uint64_t word = 0;
    for (std::size_t i = 0; i < bytes.size(); ++i, word >>= 8) {
        // Each call starts with a new word: 3 bytes use one up, and its other 5 are dropped.
        if (i % 8 == 0) word = fixed->match.Next();
        bytes[i] = uint8_t(word);
    }
}

uint64_t Seeds::Next()
{
    uint64_t seed;
    Fill({reinterpret_cast<uint8_t*>(&seed), sizeof seed});
    return seed;
}

uint32_t Seeds::NextOfClock()
{
    return fixed ? uint32_t(fixed->clock.Next()) : Clock::Ticks();
}
