/*
 * Computes gradient noise and fills pictures with it that tile. At blends the slopes hashed for
 * the four corners of a unit cell, Hills adds up octaves of At, and Tile puts differently seeded
 * Hills into the four channels. Cells instead scatters one hashed point in each cell and measures
 * the distances to them. The seams close because cell numbers are wrapped into the period before
 * they are hashed.
 */
#include "engine/drawing/Noise.h"
#include <algorithm>
#include <array>
#include <cmath>

namespace {
// The place within the period, without a division where it is near.
unsigned Wrap(int place, int period)
{
    // One addition settles the near case: with period 8, -1 becomes 7. Farther out the remainders
    // do it: -20 becomes -12, then -4, then 4.
    if (place < 0) place += period;
    return unsigned(place >= 0 && place < period ? place : (place % period + period) % period);
}

glm::vec2 Slope(unsigned hash)
{
    static const auto directions = [] {
        std::array<glm::vec2, 256> list;
        for (std::size_t i = 0; i < list.size(); ++i) {
            float angle = float(i) * (6.2831853f / 256);
            list[i] = {glm::cos(angle), glm::sin(angle)};
        }
        return list;
    }();
    hash = (hash ^ (hash >> 15)) * 0x2C1B3C6Du;
    hash = (hash ^ (hash >> 12)) * 0x297A2D39u;
    // The top eight bits choose among the 256 directions, as multiplying carries changes upwards
    // and mixes these best.
    return directions[hash >> 24];
}
} // namespace

float Noise::At(glm::vec2 place, int period, unsigned seed)
{
    glm::ivec2 cell(place); // rounded down
    // The conversion cuts towards zero, so a negative fraction needs one less: -0.3 gives 0, then
    // -1, and lies 0.7 into its cell.
    cell -= glm::ivec2(glm::lessThan(place, glm::vec2(cell)));
    const glm::vec2 in = place - glm::vec2(cell);
    const unsigned left = Wrap(cell.x, period) * 0x9E3779B1u, right = Wrap(cell.x + 1, period) * 0x9E3779B1u,
                   low = Wrap(cell.y, period) * 0x85EBCA77u ^ seed * 0xC2B2AE3Du,
                   high = Wrap(cell.y + 1, period) * 0x85EBCA77u ^ seed * 0xC2B2AE3Du;
    // This curve is flat at 0 and 1, in its bend too, so no crease shows where cells meet.
    const glm::vec2 blend = in * in * in * (in * (in * 6.0f - 15.0f) + 10.0f);
    return 1.4f * glm::mix(glm::mix(glm::dot(Slope(left ^ low), in), glm::dot(Slope(right ^ low), in - glm::vec2(1, 0)),
                                    blend.x),
                           glm::mix(glm::dot(Slope(left ^ high), in - glm::vec2(0, 1)),
                                    glm::dot(Slope(right ^ high), in - glm::vec2(1, 1)), blend.x),
                           blend.y);
}

float Noise::Hills(glm::vec2 place, int octaves, int period, unsigned seed)
{
    float height = 0, size = 0.5f;
    for (int octave = 0; octave < octaves; ++octave, size /= 2) {
        // Place and period double together, so every octave repeats over the same stretch. The
        // sizes 1/2, 1/4 and so on add up to less than 1.
        height += At(place, period, seed + octave) * size;
        place *= 2;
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
            // Octaves count the seed up from here; steps of 17 keep the channels' seeds apart for
            // up to 17 octaves.
            for (int channel = 0; channel < 4; ++channel)
                heights[channel] = Hills(glm::vec2(x, y) * float(hills) / float(pixels), octaves, hills, channel * 17);
            picture.At(x, y) = glm::u8vec4(glm::clamp(heights * 127.0f + 128.0f, 0.0f, 255.0f));
        }
    }
    return picture;
}

Picture Noise::Cells(int pixels, int across)
{
    const auto random = [&](int x, int y, unsigned seed) {
        // One addition is enough, since the cells asked for lie at most two outside: with 8
        // across, -2 becomes 6 and 9 becomes 1.
        unsigned hash = unsigned((x + across) % across) * 0x9E3779B1u ^ unsigned((y + across) % across) * 0x85EBCA77u ^
                        seed * 0xC2B2AE3Du;
        hash = (hash ^ (hash >> 15)) * 0x2C1B3C6Du;
        hash = (hash ^ (hash >> 12)) * 0x297A2D39u;
        return float((hash ^ (hash >> 15)) & 0xFFFF) / 65535.0f;
    };
    Picture picture({pixels, pixels});
    for (int y = 0; y < pixels; ++y) {
        for (int x = 0; x < pixels; ++x) {
            const glm::vec2 place = glm::vec2(x, y) * float(across) / float(pixels);
            const glm::ivec2 cell(place);
            glm::vec2 nearest(0);
            glm::ivec2 owner(0);
            float least = 1e9f, edge = 1e9f;
            for (int j = -2; j <= 2; ++j) {
                for (int i = -2; i <= 2; ++i) {
                    const glm::ivec2 at = cell + glm::ivec2(i, j);
                    const glm::vec2 away =
                        glm::vec2(at) + 0.1f + 0.8f * glm::vec2(random(at.x, at.y, 1), random(at.x, at.y, 2)) - place;
                    if (glm::dot(away, away) < least) least = glm::dot(away, away), nearest = away, owner = at;
                }
            }
            // A second pass, because the edge can be measured only once the owner is known.
            for (int j = -2; j <= 2; ++j) {
                for (int i = -2; i <= 2; ++i) {
                    const glm::ivec2 at = cell + glm::ivec2(i, j);
                    const glm::vec2 away =
                        glm::vec2(at) + 0.1f + 0.8f * glm::vec2(random(at.x, at.y, 1), random(at.x, at.y, 2)) - place;
                    // The distance to the line halfway between both points: with the nearest at
                    // -0.2 and another at 0.8 along an axis, 0.3. The owner itself would give a
                    // direction without length.
                    if (at != owner)
                        edge = std::min(edge, glm::dot((away + nearest) / 2.0f, glm::normalize(away - nearest)));
                }
            }
            picture.At(x, y) = glm::u8vec4(glm::clamp(
                glm::vec4(edge * 2, random(owner.x, owner.y, 3), random(owner.x, owner.y, 4), std::sqrt(least)) *
                    255.0f,
                0.0f, 255.0f));
        }
    }
    return picture;
}
