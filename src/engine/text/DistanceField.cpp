/*
 * Draws a glyph's outline as a field of bytes that tell how far each pixel is from the edge and on
 * which side. Make lays out the field around the outline, then passes each edge to Approach, which
 * keeps the smallest squared distance, and to Wind, which notes where the winding changes. A last
 * pass sums those changes along each row and joins both into a byte.
 */
#include "engine/text/DistanceField.h"
#include <algorithm>
#include <cmath>

namespace {
// Squared distances from an edge to the middles of the pixels in its reach, where it is the nearest so far.
void Approach(const FontFace::Edge& edge, float reach, glm::ivec2 size, float* distances)
{
    const glm::vec2 way = edge.to - edge.from;
    // The lower bound avoids a division by zero for an edge without length.
    const float perLength = 1 / std::max(glm::dot(way, way), 1e-12f);
    const glm::ivec2 low = glm::max(glm::ivec2(glm::floor(glm::min(edge.from, edge.to) - reach)), 0);
    const glm::ivec2 high = glm::min(glm::ivec2(glm::ceil(glm::max(edge.from, edge.to) + reach)), size);
    for (int y = low.y; y < high.y; ++y) {
        const float up = float(y) + 0.5f - edge.from.y;
        float* row = distances + std::ptrdiff_t(y) * size.x;
        for (int x = low.x; x < high.x; ++x) {
            const float right = float(x) + 0.5f - edge.from.x;
            // The nearest point of the edge, as a share of its length and held to its ends. For an
            // edge from (0, 0) to (4, 0) and a pixel's middle at (5.5, 0.5), 1.375 becomes 1, and
            // the squared distance to that end is 2.5.
            const float share = std::min(std::max((right * way.x + up * way.y) * perLength, 0.0f), 1.0f);
            const float fromX = right - share * way.x, fromY = up - share * way.y;
            row[x] = std::min(row[x], fromX * fromX + fromY * fromY);
        }
    }
}

// Counts how the outline winds around the pixels: each edge changes that for all pixels to its right.
void Wind(const FontFace::Edge& edge, glm::ivec2 size, int* changes)
{
    const bool isUp = edge.to.y > edge.from.y;
    const glm::vec2 &low = isUp ? edge.from : edge.to, &high = isUp ? edge.to : edge.from;
    // Takes the rows whose middle is at or above the low end and below the high one, so a corner
    // shared by two edges counts once. From 1.2 to 3.5 these are rows 1 and 2. A level edge gets
    // no row, hence no division by zero below.
    const int end = std::min(int(std::ceil(high.y - 0.5f)), size.y);
    for (int y = std::max(int(std::ceil(low.y - 0.5f)), 0); y < end; ++y) {
        const float at = low.x + (high.x - low.x) * (float(y) + 0.5f - low.y) / (high.y - low.y);
        // The first pixel whose middle isn't left of the crossing. A crossing left of the field
        // counts from column 0, one beyond its right side changes nothing.
        const int x = std::max(int(std::ceil(at - 0.5f)), 0);
        if (x < size.x) changes[std::ptrdiff_t(y) * size.x + x] += isUp ? 1 : -1;
    }
}
} // namespace

void DistanceField::Make(const std::vector<FontFace::Edge>& outline, float spread, FontFace::Cover& field)
{
    field.pixels.clear();
    field.size = field.corner = glm::ivec2(0);
    if (outline.empty()) return;
    glm::vec2 low = outline.front().from, high = low;
    // Looking at the ends is enough, as contours are closed and each start is the end of another
    // edge.
    for (const FontFace::Edge& edge : outline) low = glm::min(low, edge.to), high = glm::max(high, edge.to);
    field.corner = glm::ivec2(glm::floor(low - spread)) - 1;
    field.size = glm::ivec2(glm::ceil(high + spread)) + 1 - field.corner;

    // Kept between calls to spare allocations, so two threads can't run this at once.
    static std::vector<float> distances;
    static std::vector<int> changes;
    const std::size_t count = std::size_t(field.size.x) * field.size.y;
    // Pixels out of reach of all edges keep this largest distance and become 0 or 255.
    distances.assign(count, spread * spread);
    changes.assign(count, 0);
    for (FontFace::Edge edge : outline) {
        edge.from -= field.corner;
        edge.to -= field.corner;
        Approach(edge, spread, field.size, distances.data());
        Wind(edge, field.size, changes.data());
    }

    field.pixels.resize(count);
    const float scale = 127.5f / spread;
    for (std::size_t at = 0, row = 0; row < std::size_t(field.size.y); ++row)
        for (int x = 0, winding = 0; x < field.size.x; ++x, ++at) {
            winding += changes[at];
            const float distance = std::sqrt(distances[at]) * scale;
            // With a spread of 4, a pixel 2 inside gives 128 + 63.75, cut to 191, and one 2
            // outside gives 64. Any winding but zero is inside.
            field.pixels[at] = uint8_t(128 + (winding ? distance : -distance));
        }
}
