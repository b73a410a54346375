/*
 * Reads a flag from its number form or its word form; the word may have any case and be surrounded
 * by blanks or null characters.
 */
#include "core/BoolUtil.h"
#include "core/StringUtil.h"

bool BoolUtil::Parse(std::string_view text, bool otherwise)
{
    bool flag;
    return TryParse(text, flag) ? flag : otherwise;
}

bool BoolUtil::TryParse(std::string_view text, bool& flag)
{
    // The number forms must match before any trimming. If nothing matches, the flag ends up false
    // and the result is false.
    flag = text == TrueInt;
    if (flag || text == FalseInt) return true;
    // Trimming can uncover another null character and the other way round, so both repeat until
    // neither applies.
    while (!text.empty() && (text.front() == '\0' || StringUtil::Trim(text) != text))
        text = text.front() == '\0' ? text.substr(1) : StringUtil::Trim(text);
    while (!text.empty() && text.back() == '\0') text = StringUtil::Trim(text.substr(0, text.size() - 1));
    flag = StringUtil::IsEqualIgnoreCase(text, TrueStr);
    return flag || StringUtil::IsEqualIgnoreCase(text, FalseStr);
}
