/*
 * Makes gradient noise: each whole-numbered corner gets a slope from a hash, and a place blends
 * the four slopes around it. Hills adds finer layers, and Tile turns them into a picture.
 */
#include "engine/Noise.h"

namespace {
glm::vec2 Slope(int x, int y, int period, unsigned seed)
{
    // The double remainder keeps negatives in range: with period 4, -1 becomes 3, so both sides of
    // the seam share their slopes.
    unsigned hash = unsigned((x % period + period) % period) * 0x9E3779B1u ^ unsigned((y % period + period) % period) * 0x85EBCA77u ^ seed * 0xC2B2AE3Du;
    hash = (hash ^ (hash >> 15)) * 0x2C1B3C6Du;
    hash = (hash ^ (hash >> 12)) * 0x297A2D39u;
    float angle = float(hash >> 8) * (6.2831853f / (1 << 24));
    return {glm::cos(angle), glm::sin(angle)};
}
} // namespace

float Noise::At(glm::vec2 place, int period, unsigned seed)
{
    glm::vec2 cell = glm::floor(place), in = place - cell;
    auto corner = [&](int x, int y) {
        return glm::dot(Slope(int(cell.x) + x, int(cell.y) + y, period, seed), in - glm::vec2(x, y));
    };
    // Flat at 0 and 1, so cells join without creases; 0.5 stays 0.5.
    glm::vec2 blend = in * in * in * (in * (in * 6.0f - 15.0f) + 10.0f);
    // Slopes of length 1 reach about 0.71 at most; 1.4 stretches that to nearly 1.
    return 1.4f * glm::mix(glm::mix(corner(0, 0), corner(1, 0), blend.x), glm::mix(corner(0, 1), corner(1, 1), blend.x), blend.y);
}

float Noise::Hills(glm::vec2 place, int octaves, int period, unsigned seed)
{
    float height = 0, size = 0.5f;
    for (int octave = 0; octave < octaves; ++octave, size /= 2) {
        height += At(place, period, seed + octave) * size;
        place *= 2;
        // Place and period double together, so every layer repeats over the same distance.
        period *= 2;
    }
    return height;
}

Picture Noise::Tile(int pixels, int hills, int octaves)
{
    Picture picture({pixels, pixels});
    for (int y = 0; y < pixels; ++y) {
        for (int x = 0; x < pixels; ++x) {
            glm::vec4 heights;
            for (int channel = 0; channel < 4; ++channel)
                heights[channel] = Hills(glm::vec2(x, y) * float(hills) / float(pixels), octaves, hills, channel * 17);
            // Height 0 becomes 128, height 1 becomes 255.
            picture.At(x, y) = glm::u8vec4(glm::clamp(heights * 127.0f + 128.0f, 0.0f, 255.0f));
        }
    }
    return picture;
}
