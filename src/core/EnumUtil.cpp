/*
 * Reads an enum value from a number or from names separated by commas, whose values are combined
 * by bits: names for 1 and 4 give 5.
 */
#include "core/EnumUtil.h"
#include "core/StringUtil.h"
#include <charconv>

bool EnumUtil::IsSameName(std::string_view a, std::string_view b)
{
    return StringUtil::IsEqualIgnoreCase(a, b);
}

bool EnumUtil::Read(std::string_view text, Find find, int64_t& number)
{
    text = StringUtil::Trim(text);
    if (text.empty()) return false;
    if (text[0] == '+' || text[0] == '-' || (text[0] >= '0' && text[0] <= '9')) {
        // from_chars doesn't accept a plus sign.
        if (text[0] == '+') text.remove_prefix(1);
        auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), number);
        // The number must fill the whole text, so "12x" fails.
        return failure == std::errc() && end == text.data() + text.size();
    }
    number = 0;
    for (;;) {
        std::size_t comma = text.find(',');
        int64_t member;
        // One unknown name fails the whole text, and the number may then hold part of the result.
        if (!find(StringUtil::Trim(text.substr(0, comma)), member)) return false;
        number |= member;
        if (comma == text.npos) return true;
        text.remove_prefix(comma + 1);
    }
}
