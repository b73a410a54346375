#pragma once
#include <glm/glm.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace Qel::Extensions {
// Identifiers from words, and texts with places to fill.
class ExtensionsString {
public:
    static std::string ToCamelCase(std::string_view input);      // "hello big world" is "helloBigWorld"
    static std::string ToPascalCase(std::string_view input);     // "HelloBigWorld"
    static std::string OnlyAlphabetical(std::string_view input); // without the digits 0 to 9
    static std::string FormatVariables(std::string input, const std::vector<std::string>& args); // {0}, {1} and so on
    static std::string ReplaceColor(std::string input, int index, const glm::vec4& color);       // fills <color=[0]>
    // Fills <color=[RGBA(1, 0, 0, 1)]>, each colour in its own place.
    static std::string ReplaceColors(std::string input, const std::vector<glm::vec4>& colors);
};
} // namespace Qel::Extensions
