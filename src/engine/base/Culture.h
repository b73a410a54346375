#pragma once
#include "engine/base/DateTime.h"
#include <string>
#include <string_view>

// How the user of this device writes: letter case, the order of names, numbers and dates. The game's own language is
// another matter.
class Culture {
public:
    static const std::string& Language();   // "tr"
    static const std::string& Name();       // "tr_TR"
    static void Set(std::string_view name); // empty: the device's own

    static std::string ToUpper(std::string_view text); // a Turkish "i" becomes "İ"
    static std::string ToUpper(std::string_view text, const std::string& language);
    static std::string ToLower(std::string_view text);
    // Below, at or above 0, as a comes before, beside or after b in a list for this user.
    static int Compare(std::string_view a, std::string_view b);

    static std::string Number(double value, int decimals = 0);        // "1,234,567"
    static std::string PlainNumber(double value, int decimals);       // without groups
    static std::string ShortNumber(double value, int mostDecimals);   // and without zeros at the end
    static std::string Date(DateTime date, std::string_view pattern); // "MMMM dd, yyyy"
    static std::string ShortDate(DateTime date);
};
