#pragma once
#include <string>
#include <string_view>

class TextLabelUtil {
public:
    // Writes the code of a currency before the text in place of a symbol that our fonts lack: "BDT 100".
    static std::string ReplaceUnsupportedCurrencySymbols(std::string_view text);
};
