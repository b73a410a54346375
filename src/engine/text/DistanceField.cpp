#include "engine/text/DistanceField.h"
#include <algorithm>
#include <cmath>
#include <limits>

namespace {
constexpr float Far = 1e10f;

// Squared distances along a line to the nearest of its points, each of which lies somewhat aside already: the lower
// envelope of parabolas.
void Spread(float* values, std::ptrdiff_t step, int count, std::vector<float>& line, std::vector<int>& tops,
            std::vector<float>& borders)
{
    line.resize(count);
    tops.resize(count);
    borders.resize(count + 1);
    for (int i = 0; i < count; ++i) line[i] = values[i * step];
    int last = 0;
    tops[0] = 0;
    borders[0] = -Far;
    borders[1] = Far;
    for (int i = 1; i < count; ++i) {
        float at = 0;
        for (;; --last) {
            int top = tops[last];
            at = (line[i] - line[top] + float(i * i - top * top)) / float(2 * (i - top));
            if (at > borders[last] || last == 0) break;
        }
        if (at <= borders[last]) --last;
        tops[++last] = i;
        borders[last] = at;
        borders[last + 1] = Far;
    }
    for (int i = 0, part = 0; i < count; ++i) {
        while (borders[part + 1] < float(i)) ++part;
        float way = float(i - tops[part]);
        values[i * step] = std::min(way * way + line[tops[part]], Far);
    }
}

void SpreadAll(std::vector<float>& values, glm::ivec2 size)
{
    static std::vector<float> line, borders;
    static std::vector<int> tops;
    for (int x = 0; x < size.x; ++x) Spread(&values[x], size.x, size.y, line, tops, borders);
    for (int y = 0; y < size.y; ++y) Spread(&values[std::size_t(y) * size.x], 1, size.x, line, tops, borders);
}
} // namespace

void DistanceField::Make(const FontFace::Cover& glyph, int factor, float spread, FontFace::Cover& field)
{
    field.pixels.clear();
    field.size = field.corner = glm::ivec2(0);
    if (glyph.size.x == 0 || glyph.size.y == 0) return;
    int margin = int(std::ceil(spread)) + 1;
    auto down = [factor](int value) { return int(std::floor(float(value) / float(factor))); };
    glm::ivec2 low(down(glyph.corner.x) - margin, down(glyph.corner.y) - margin);
    glm::ivec2 high(down(glyph.corner.x + glyph.size.x) + 1 + margin, down(glyph.corner.y + glyph.size.y) + 1 + margin);
    glm::ivec2 size = (high - low) * factor, shift = glyph.corner - low * factor;

    // Pixels that are partly covered lie that much nearer to the edge.
    static std::vector<float> outside, inside;
    outside.assign(std::size_t(size.x) * size.y, Far);
    inside.assign(outside.size(), 0);
    for (int y = 0; y < glyph.size.y; ++y)
        for (int x = 0; x < glyph.size.x; ++x) {
            float cover = float(glyph.pixels[std::size_t(y) * glyph.size.x + x]) / 255;
            std::size_t at = std::size_t(y + shift.y) * size.x + x + shift.x;
            float out = std::max(0.5f - cover, 0.0f), in = std::max(cover - 0.5f, 0.0f);
            outside[at] = cover == 1 ? 0 : cover == 0 ? Far : out * out;
            inside[at] = cover == 1 ? Far : cover == 0 ? 0 : in * in;
        }
    SpreadAll(outside, size);
    SpreadAll(inside, size);

    field.corner = low;
    field.size = high - low;
    field.pixels.resize(std::size_t(field.size.x) * field.size.y);
    float scale = 0.5f / (spread * float(factor) * float(factor) * float(factor));
    for (int y = 0; y < field.size.y; ++y)
        for (int x = 0; x < field.size.x; ++x) {
            float sum = 0;
            for (int i = 0; i < factor * factor; ++i) {
                std::size_t at = std::size_t(y * factor + i / factor) * size.x + x * factor + i % factor;
                sum += std::sqrt(inside[at]) - std::sqrt(outside[at]);
            }
            field.pixels[std::size_t(y) * field.size.x + x] =
                uint8_t(std::clamp(0.5f + sum * scale, 0.0f, 1.0f) * 255 + 0.5f);
        }
}
