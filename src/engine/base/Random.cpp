/*
 * One state of four words, seeded at its first use, feeds every draw here; each draw moves it on.
 * Nothing locks it, so the draws belong on one thread.
 */
#include "engine/base/Random.h"
#include "engine/base/Seeds.h"
#include <cmath>
#include <numbers>

namespace {
Random::State FromSeed(uint32_t seed)
{
    Random::State state;
    for (uint32_t& word : state) {
        word = seed;
        // The added 1 keeps seed 0 from giving four zeros: its words begin 0, 1, 1812433254.
        seed = seed * 1812433253 + 1;
    }
    return state;
}

Random::State& Now()
{
    static Random::State state = FromSeed(uint32_t(Seeds::Next()));
    return state;
}

// Marsaglia's xorshift with 128 bits of state.
uint32_t Next()
{
    Random::State& state = Now();
    uint32_t mixed = state[0] ^ (state[0] << 11);
    state = {state[1], state[2], state[3], state[3] ^ (state[3] >> 19) ^ mixed ^ (mixed >> 8)};
    return state[3];
}
} // namespace

Random::State Random::GetState()
{
    return Now();
}

void Random::SetState(const State& state)
{
    Now() = state == State{} ? FromSeed(0) : state; // of nothing but zeros would come nothing but zeros
}

void Random::Seed(int seed)
{
    Now() = FromSeed(uint32_t(seed));
}

float Random::Share()
{
    // A float holds 23 bits exactly, so the highest draw gives exactly 1.
    constexpr uint32_t highest = (1 << 23) - 1;
    return float(Next() & highest) / highest;
}

float Random::Range(float low, float high)
{
    float share = Share();
    return low * (1 - share) + high * share;
}

int Random::Range(int low, int high)
{
    if (low == high) return low;
    uint64_t size = uint64_t(std::abs(int64_t(high) - low));
    // Scales the draw instead of taking a remainder: for a size of 6 a draw of 2^31 gives 3. Both
    // factors are below 2^32, so the product fits. With low above high it counts downwards: 5 and
    // 2 give 5, 4 or 3.
    int64_t offset = int64_t((Next() * size) >> 32);
    return int(low < high ? low + offset : low - offset);
}

glm::vec2 Random::InCircle()
{
    // The root spreads points evenly over the area: a share of 0.25 gives radius 0.5, and that
    // circle has a quarter of the area.
    float radius = std::sqrt(Share()), angle = Share() * 2 * std::numbers::pi_v<float>;
    return {radius * std::cos(angle), radius * std::sin(angle)};
}
