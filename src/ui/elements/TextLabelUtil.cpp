/*
 * Adapts short texts to what the fonts can draw and to how a language writes its colon. Both
 * methods return a new string and leave the given text alone.
 */
#include "ui/elements/TextLabelUtil.h"
#include "data/DTranslation.h"
#include <utility>

std::string TextLabelUtil::ReplaceUnsupportedCurrencySymbols(std::string_view text)
{
    static constexpr std::pair<std::string_view, std::string_view> currencyCodeMap[] = {
        {"دج", "DZD"}, {"৳", "BDT"}, {"د.م.", "MAD"}, {"ر.ق", "QAR"}, {"ر.س", "SAR"},
    };
    // The first symbol of the table that occurs decides, and all its occurrences go: "৳100"
    // becomes "BDT 100". Symbols further down the table are then not looked for.
    for (const auto& [symbol, code] : currencyCodeMap) {
        if (text.find(symbol) == text.npos) continue;
        std::string replaced(text);
        for (std::size_t at; (at = replaced.find(symbol)) != replaced.npos;) replaced.erase(at, symbol.size());
        return std::string(code) + " " + replaced;
    }
    return std::string(text);
}

std::string TextLabelUtil::WithColon(std::string_view caption)
{
    const bool isFrench = DTranslation::language == DTranslation::eLanguage::fr;
    const bool isChinese = DTranslation::language == DTranslation::eLanguage::zh;
    // French gets a no-break space, so the colon can't wrap onto a line of its own; Chinese gets
    // the full-width colon.
    return std::string(caption) + (isFrench ? "\u00a0:" : isChinese ? "\uff1a" : ":");
}
