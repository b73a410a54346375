/*
 * Reads a flag from text: the exact digits first, then, with the ends stripped, the words in any
 * letter case.
 */
#include "core/values/BoolUtil.h"
#include "core/values/StringUtil.h"

bool BoolUtil::Parse(std::string_view text, bool otherwise)
{
    bool flag;
    return TryParse(text, flag) ? flag : otherwise;
}

bool BoolUtil::TryParse(std::string_view text, bool& flag)
{
    flag = text == TrueInt;
    if (flag || text == FalseInt) return true;
    // Each round may uncover more to strip, so it repeats until the length stays the same.
    for (std::size_t before = 0; before != text.size();) { // white space and zeros, in any order
        before = text.size();
        text = StringUtil::Trim(text);
        if (text.starts_with('\0')) text.remove_prefix(1);
        if (text.ends_with('\0')) text.remove_suffix(1);
    }
    flag = StringUtil::IsEqualIgnoreCase(text, TrueStr);
    return flag || StringUtil::IsEqualIgnoreCase(text, FalseStr);
}
