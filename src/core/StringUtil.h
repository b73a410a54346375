#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Texts are UTF-8. Equality is ordinal and allocates nothing; where a length matters, it counts UTF-16 units.
class StringUtil {
public:
    static constexpr bool IsEqual(std::string_view a, std::string_view b) { return a == b; }
    static bool IsEqualIgnoreCase(std::string_view a, std::string_view b); // each unit upper-cased, whatever the locale
    static bool ContainsIgnoreCase(std::string_view text, std::string_view part);
    static std::string ToUpper(std::string_view text); // whatever the locale
    static std::string ToLower(std::string_view text);
    static std::string_view Trim(std::string_view text); // Unicode white space at both ends
    static std::vector<std::string_view> SplitAt(std::string_view text, std::string_view separator); // keeps empty pieces
    static std::string Replace(std::string text, std::string_view what, std::string_view by);
};
