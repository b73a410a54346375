/*
 * Writes flags as digits, words or display texts, and reads the digits and words back; "Yes" and
 * "No" are for showing only and don't parse.
 */
#pragma once
#include <string_view>

// Flags as texts, in one fixed form.
class BoolUtil {
public:
    static constexpr std::string_view TrueInt = "1", FalseInt = "0";
    static constexpr std::string_view TrueStr = "true", FalseStr = "false";
    static constexpr std::string_view TrueDisplay = "Yes", FalseDisplay = "No";

    static bool Parse(std::string_view text, bool otherwise = false); // "1", "0", or true and false in any letter case
    // When the text is no flag, this returns false and flag is false too.
    static bool TryParse(std::string_view text, bool& flag);
    static constexpr std::string_view ToIntString(bool flag) { return flag ? TrueInt : FalseInt; }
    static constexpr int ToInt(bool flag) { return flag; }
    static constexpr std::string_view ToStr(bool flag) { return flag ? TrueStr : FalseStr; }
    static constexpr std::string_view ToDisplayString(bool flag) { return flag ? TrueDisplay : FalseDisplay; }
};
