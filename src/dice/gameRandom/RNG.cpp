/*
 * Makes byte lists and colours from the generator's draws, and falls back on the engine's shared
 * source where no generator is given.
 */
#include "dice/gameRandom/RNG.h"
#include "dice/gameRandom/StatelessKivoRNG.h"

namespace Rizezed::Random {

RNG::RNG() : RNG(std::make_unique<StatelessKivoRNG>()) {}

std::vector<uint8_t> RNG::Bytes(int length)
{
    std::vector<uint8_t> bytes(length);
    Bytes(bytes);
    return bytes;
}

glm::vec4 RNG::Color()
{
    const auto bits = uint32_t(Int());
    // One draw serves all four channels, 8 bits each.
    return glm::vec4(bits >> 24, bits >> 16 & 255, bits >> 8 & 255, bits & 255) / 255.0f;
}

glm::vec4 RNG::Color(float alpha)
{
    // Alpha is cut down to steps of 1/255: 0.5 becomes 127/255. The drawn alpha is dropped.
    return {glm::vec3(Color()), float(uint8_t(int64_t(alpha * 255))) / 255};
}

} // namespace Rizezed::Random
