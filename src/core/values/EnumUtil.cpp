/*
 * Holds the part of enumeration parsing that needs no template: the caller passes a function that
 * looks up one name.
 */
#include "core/values/EnumUtil.h"
#include "core/values/StringUtil.h"
#include "engine/base/NumberText.h"

bool EnumUtil::IsSameName(std::string_view a, std::string_view b)
{
    return StringUtil::IsEqualIgnoreCase(a, b);
}

bool EnumUtil::Read(std::string_view text, Find find, int64_t& number)
{
    text = StringUtil::Trim(text);
    if (text.empty()) return false;
    // A sign or digit at the start decides for a number; there is no second try by name.
    if (text[0] == '+' || text[0] == '-' || (text[0] >= '0' && text[0] <= '9')) {
        std::optional<int64_t> read = NumberText::ReadInteger(text);
        number = read.value_or(0);
        return read.has_value();
    }
    number = 0;
    for (;;) {
        std::size_t comma = text.find(',');
        int64_t member;
        if (!find(StringUtil::Trim(text.substr(0, comma)), member)) return false;
        // Members of 1 and 4 give 5. One unknown name fails the whole text.
        number |= member;
        if (comma == text.npos) return true;
        text.remove_prefix(comma + 1);
    }
}
