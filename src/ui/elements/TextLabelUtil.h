#pragma once
#include <string>
#include <string_view>

class TextLabelUtil {
public:
    // Writes the code of a currency before the text in place of a symbol that our fonts lack: "BDT 100".
    static std::string ReplaceUnsupportedCurrencySymbols(std::string_view text);
    // A caption before its value, with the colon that the language has: "Map:", but "Carte :".
    static std::string WithColon(std::string_view caption);
};
