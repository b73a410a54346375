/*
 * Writes and reads colours as six hexadecimal digits and computes them from hue or from a
 * temperature. The temperature scale is built from hexadecimal texts by the reader here, and
 * neighbouring colours on it are blended.
 */
#include "core/values/ExtensionsColor.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include <array>
#include <charconv>
#include <fmt/format.h>
#include <stdexcept>

namespace Qel::Extensions {
std::string ExtensionsColor::ColorToHex_24bit(const glm::vec4& color)
{
    // The clamp keeps each channel within a byte; the conversion then cuts 0.5 * 255 = 127.5 to
    // 127, "7F".
    return ColorToHex_24bit(glm::u8vec4(glm::clamp(color, 0.0f, 1.0f) * 255.0f));
}

std::string ExtensionsColor::ColorToHex_24bit(const glm::u8vec4& color)
{
    return fmt::format("{:02X}{:02X}{:02X}", color.r, color.g, color.b);
}

glm::vec4 ExtensionsColor::HexToColor(std::string_view hex)
{
    hex = hex.substr(0, 6);
    int bits = 0;
    auto [end, failure] = std::from_chars(hex.data(), hex.data() + hex.size(), bits, 16);
    // The length is tested first, so hex[0] exists. The minus needs its own test because
    // from_chars accepts it for a signed number, and the end must be reached so that "12345G"
    // fails.
    if (hex.size() < 6 || hex[0] == '-' || failure != std::errc() || end != hex.data() + hex.size())
        throw std::invalid_argument("no colour: " + std::string(hex));
    // "FF8000" splits into 255, 128 and 0.
    return glm::vec4(bits >> 16, bits >> 8 & 255, bits & 255, 255) / 255.0f;
}

glm::vec4 ExtensionsColor::Random()
{
    float red = ::Random::Share(), green = ::Random::Share(), blue = ::Random::Share();
    return {red, green, blue, 1};
}

glm::vec4 ExtensionsColor::HsbToColor(float hue, float saturation, float brightness, float alpha)
{
    float degrees = hue * 360, span = brightness * saturation, low = brightness - span;
    // Rises from the low value within the 60 degrees after the start, or falls to it.
    auto rise = [&](float start) { return low + (degrees - start) * span / 60; };
    // Hue 0.25 is 90 degrees; at full saturation and brightness fall(120) gives 0 + 30 / 60 = 0.5,
    // so the colour is (0.5, 1, 0).
    auto fall = [&](float end) { return low - (degrees - end) * span / 60; };
    // Stays black when no branch below applies, as for a saturated hue above 1.
    glm::vec3 color(0);
    if (saturation == 0)
        color = glm::vec3(brightness);
    else if (degrees < 60)
        color = {brightness, rise(0), low};
    else if (degrees < 120)
        color = {fall(120), brightness, low};
    else if (degrees < 180)
        color = {low, brightness, rise(120)};
    else if (degrees < 240)
        color = {low, fall(240), brightness};
    else if (degrees < 300)
        color = {rise(240), low, brightness};
    else if (degrees <= 360)
        color = {brightness, low, fall(360)};
    return {glm::clamp(color, 0.0f, 1.0f), alpha};
}

glm::vec4 ExtensionsColor::GetColorTemperature(float p)
{
    static const std::array<glm::vec4, 5> scale = {HexToColor("1e419b"), HexToColor("9dcbec"), HexToColor("ffffff"),
                                                   HexToColor("fed116"), HexToColor("ee1c25")};
    float place = Maths::Clamp((p + 1) * 0.5f, 0, 1) * 4;
    // At most 3, so that the next colour exists: p = 1 gives place 4, which is colour 3 blended
    // wholly into colour 4. p = 0.25 gives 2.5, halfway from white to the fourth colour.
    int below = std::min(int(place), 3);
    return glm::mix(scale[std::size_t(below)], scale[std::size_t(below) + 1], place - float(below));
}
} // namespace Qel::Extensions
