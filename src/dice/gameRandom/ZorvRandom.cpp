/*
 * Keeps one optional generator for the whole program. Each draw reaches it through Rng(), which
 * calls Init on first use, so an earlier Init is allowed but not needed.
 */
#include "dice/gameRandom/ZorvRandom.h"
#include "dice/gameRandom/PCGRNG.h"
#include "engine/base/Seeds.h"
#include <array>
#include <bit>
#include <optional>

namespace {
std::optional<Rizezed::Random::PCGRNG> rng;

Rizezed::Random::PCGRNG& Rng()
{
    if (!rng) ZorvRandom::Init();
    return *rng;
}
} // namespace

void ZorvRandom::Init()
{
    rng.emplace(GenerateSeed()); // takes one seed, whether it is the first or not
}

// Redraws each zero byte on its own until it is something else, so no byte of the seed is 0.
uint64_t ZorvRandom::GenerateSeed()
{
    std::array<uint8_t, 8> bytes;
    Seeds::Fill(bytes);
    for (uint8_t& byte : bytes)
        while (byte == 0) Seeds::Fill({&byte, 1});
    return std::bit_cast<uint64_t>(bytes);
}

float ZorvRandom::GetFloat()
{
    return Rng().NextFloat();
}

int ZorvRandom::GetInt(int max)
{
    return Rng().NextInt(max);
}

int ZorvRandom::GetInt(int min, int max)
{
    return Rng().NextInt(min, max);
}

int ZorvRandom::GetDiceRoll()
{
    return Rng().NextInt(0, 6);
}
