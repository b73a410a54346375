/*
 * Translates colours between text, floats and hue, saturation and value. Read sends both "#"
 * digits and the listed names through ReadHex, and the writers go back through Byte, which limits
 * each channel to 0 to 255. Names must match exactly, in lower case.
 */
#include "engine/base/Color.h"
#include "engine/base/Maths.h"
#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <fmt/format.h>

namespace {
struct Named {
    std::string_view name, hex;
};
constexpr auto names = std::to_array<Named>({
    {"aqua", "00FFFF"},      {"black", "000000"},   {"blue", "0000FF"},    {"brown", "A52A2A"},  {"cyan", "00FFFF"},
    {"darkblue", "0000A0"},  {"fuchsia", "FF00FF"}, {"gray", "808080"},    {"green", "008000"},  {"grey", "808080"},
    {"lightblue", "ADD8E6"}, {"lime", "00FF00"},    {"magenta", "FF00FF"}, {"maroon", "800000"}, {"navy", "000080"},
    {"olive", "808000"},     {"orange", "FFA500"},  {"purple", "800080"},  {"red", "FF0000"},    {"silver", "C0C0C0"},
    {"teal", "008080"},      {"white", "FFFFFF"},   {"yellow", "FFFF00"},
});

std::optional<glm::vec4> ReadHex(std::string_view digits)
{
    if (digits.size() != 3 && digits.size() != 4 && digits.size() != 6 && digits.size() != 8) return {};
    uint32_t bits = 0;
    auto [end, failure] = std::from_chars(digits.data(), digits.data() + digits.size(), bits, 16);
    // from_chars stops at the first character that is no hex digit, so anything short of the end
    // is refused.
    if (failure != std::errc() || end != digits.data() + digits.size()) return {};
    int width = digits.size() < 6 ? 4 : 8;
    float highest = digits.size() < 6 ? 15 : 255;
    // Alpha stays 1 when the digits name only three channels.
    glm::vec4 color(1);
    int channels = int(digits.size()) * 4 / width;
    // The last channel sits in the lowest bits, so this goes backwards: "F80" gives blue 0 / 15,
    // then green 8 / 15 = 0.53, then red 15 / 15 = 1.
    for (int i = channels - 1; i >= 0; --i, bits >>= width) color[i] = float(bits & uint32_t(highest)) / highest;
    return color;
}

int Byte(float channel)
{
    return Maths::Clamp(Maths::RoundToEven(channel * 255), 0, 255);
}
} // namespace

std::optional<glm::vec4> Color::Read(std::string_view text)
{
    if (text.starts_with('#')) return ReadHex(text.substr(1));
    for (const Named& one : names)
        if (one.name == text) return ReadHex(one.hex);
    return {};
}

std::string Color::Write(const glm::vec4& color)
{
    return fmt::format("#{:02X}{:02X}{:02X}", Byte(color.r), Byte(color.g), Byte(color.b));
}

std::string Color::WriteWithAlpha(const glm::vec4& color)
{
    return Write(color) + fmt::format("{:02X}", Byte(color.a));
}

glm::vec3 Color::ToHsv(const glm::vec4& color)
{
    float value = std::max({color.r, color.g, color.b});
    float spread = value - std::min({color.r, color.g, color.b});
    // Greys have no hue, and the divisions below need a spread above 0.
    if (spread <= 0) return {0, 0, value};
    // The strongest channel picks a third of the colour wheel, the other two the place around it.
    // Magenta gives (0 - 1) / 1 = -1, which wraps from -1/6 to 5/6.
    float sector = color.r == value   ? (color.g - color.b) / spread
                   : color.g == value ? (color.b - color.r) / spread + 2
                                      : (color.r - color.g) / spread + 4;
    return {Maths::Wrap(sector / 6, 1.0f), spread / value, value};
}

glm::vec4 Color::FromHsv(const glm::vec3& hsv, float alpha)
{
    auto channel = [&](float offset) {
        // Each channel follows the same trapezoid, shifted around the wheel. Pure red, hue 0, has
        // sector 5 for red, where nothing is taken away, but 3 and 1 for green and blue, where the
        // whole value is.
        float sector = Maths::Wrap(hsv.x * 6 + offset, 6.0f);
        return hsv.z * (1 - hsv.y * Maths::Clamp(std::min(sector, 4 - sector), 0.0f, 1.0f));
    };
    return {channel(5), channel(3), channel(1), alpha};
}
