#pragma once
#include "core/values/EnumUtil.h"
#include <glm/glm.hpp>
#include <string>
#include <string_view>
#include <vector>

class Json;

// Texts are UTF-8. Equality is ordinal and allocates nothing; where a length matters, it counts UTF-16 units.
class StringUtil {
public:
    static constexpr bool IsEqual(std::string_view a, std::string_view b) { return a == b; }
    static bool IsEqualIgnoreCase(std::string_view a, std::string_view b); // each unit upper-cased, whatever the locale
    static bool ContainsIgnoreCase(std::string_view text, std::string_view part);
    static int Length(std::string_view text);
    static int GetWordCount(std::string_view text);

    static std::string ToUpper(std::string_view text); // whatever the locale
    static std::string ToLower(std::string_view text);
    static std::string_view Trim(std::string_view text); // Unicode white space at both ends
    static std::string WithoutAllWhiteSpace(std::string_view text);
    static std::string WithoutMultiWhiteSpace(std::string_view text); // of each run the first stays
    // Empty pieces stay.
    static std::vector<std::string_view> SplitAt(std::string_view text, std::string_view separator);
    // Pieces of so many units, the last one shorter. A character that takes two stays whole.
    static std::vector<std::string_view> Split(std::string_view text, int maxChunkSize);
    static std::string Replace(std::string text, std::string_view what, std::string_view by);
    static std::string InTwoLines(std::string text); // broken at the blank nearest to its middle
    static std::string ReplaceAll(std::string source, const std::vector<std::string>& values,
                                  std::string_view replacement);

    static std::string ColorRichText(std::string_view text, const glm::vec4& color);
    static std::string BoldRichText(std::string_view text);
    static std::string ToPercentString(float percent);    // 0% and 100% only for exactly none and all
    static std::string MD5Encode(std::string_view input); // 32 digits in capitals; characters beyond ASCII count as "?"

    // Identifiers to display texts, with the letter case of the device's language.
    static std::string ToDisplayString(std::string_view text); // "playerName" is "Player Name"
    template <class E>
        requires std::is_enum_v<E>
    static std::string ToDisplayString(E value)
    {
        return ToDisplayString(EnumUtil::ToString(value));
    }
    static std::string CleanUnderscores(std::string_view source); // "__a___b_" is "a_b"
    // A space before each capital: "playerName" is "player Name". Preserved, "HTMLParser" is "HTML Parser".
    static std::string AddSpaces(std::string_view source, bool preserveAcronyms);
    static std::string ToTitleCase(std::string_view text, bool useToLower); // words in capitals stay, unless lowered
    static std::string FirstLetterToUpperCase(std::string_view text);
    static std::string ToPascalCase(std::string_view text);
    static std::string ToCamelCase(std::string_view text);

    static std::string DictionaryToString(const Json& dictionary); // for developers
};
