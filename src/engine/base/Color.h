#pragma once
#include <glm/glm.hpp>
#include <optional>
#include <string>
#include <string_view>

// Colours are four floats: red, green, blue and alpha, normally 0 to 1.
namespace Color {
// "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a name such as "red".
std::optional<glm::vec4> Read(std::string_view text);
std::string Write(const glm::vec4& color);          // "#RRGGBB"
std::string WriteWithAlpha(const glm::vec4& color); // "#RRGGBBAA"

constexpr glm::vec4 FromRgb(int rgb, float alpha = 1) // 0xRRGGBB
{
    return {float(rgb >> 16) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
}

glm::vec3 ToHsv(const glm::vec4& color); // hue, saturation and value, each 0 to 1
glm::vec4 FromHsv(const glm::vec3& hsv, float alpha = 1);

// Equal as far as anybody sees.
inline bool IsSame(const glm::vec4& a, const glm::vec4& b)
{
    return glm::dot(a - b, a - b) < 1e-10f;
}
} // namespace Color
