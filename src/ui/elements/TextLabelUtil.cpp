#include "ui/elements/TextLabelUtil.h"
#include <utility>

std::string TextLabelUtil::ReplaceUnsupportedCurrencySymbols(std::string_view text)
{
    static constexpr std::pair<std::string_view, std::string_view> currencyCodeMap[] = {
        {"دج", "DZD"}, {"৳", "BDT"}, {"د.م.", "MAD"}, {"ر.ق", "QAR"}, {"ر.س", "SAR"},
    };
    for (const auto& [symbol, code] : currencyCodeMap) {
        if (text.find(symbol) == text.npos) continue;
        std::string replaced(text);
        for (std::size_t at; (at = replaced.find(symbol)) != replaced.npos;) replaced.erase(at, symbol.size());
        return std::string(code) + " " + replaced;
    }
    return std::string(text);
}
