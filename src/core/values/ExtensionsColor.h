#pragma once
#include <glm/glm.hpp>
#include <string>
#include <string_view>

namespace Qel::Extensions {
// Colours as six hexadecimal digits, from hue, saturation and brightness, and on a scale from cold to hot.
class ExtensionsColor {
public:
    static std::string ColorToHex_24bit(const glm::vec4& color); // "FF7F00": cut off, not rounded; without alpha
    static std::string ColorToHex_24bit(const glm::u8vec4& color);
    static std::string ToHex24Bit(const glm::vec4& color) { return ColorToHex_24bit(color); }
    static std::string ToHex24Bit(const glm::u8vec4& color) { return ColorToHex_24bit(color); }
    // The first six characters, opaque. Anything but digits there throws a std::invalid_argument.
    static glm::vec4 HexToColor(std::string_view hex);
    static glm::vec4 HexToColor_24bit(std::string_view hex) { return HexToColor(hex); }

    static glm::vec4 Random();
    static glm::vec4 HsbToColor(float hue, float saturation, float brightness, float alpha = 1); // all 0 to 1
    static glm::vec4 GetUniqueColorId(float p) { return HsbToColor(p, 1, 0.75f, 1); }
    static glm::vec4 GetColorTemperature(float p); // -1 is deep blue, 0 white, 1 red
};
} // namespace Qel::Extensions
