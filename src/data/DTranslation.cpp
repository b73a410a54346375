/*
 * Picks the text of a row for a language and fills in its variables. copy() and Vars go through
 * GetCopy, which falls back to English, while GetTrueCopy gives the bare field.
 */
#include "data/DTranslation.h"
#include "core/device/Platform.h"
#include "core/values/ExtensionsString.h"
#include "core/values/StringUtil.h"
#include "data/TranslationData.h"
#include "engine/base/Culture.h"

std::string_view DTranslation::GetCopy(eLanguage inLanguage) const
{
    std::string_view text = GetTrueCopy(inLanguage);
    // A text of nothing but spaces counts as missing too.
    return StringUtil::Trim(text).empty() ? en : text;
}

std::string_view DTranslation::GetTrueCopy(eLanguage inLanguage) const
{
    switch (inLanguage) {
    case eLanguage::en:
        return en;
    case eLanguage::fr:
        return fr;
    case eLanguage::de:
        return de;
    case eLanguage::es:
        return es;
    case eLanguage::it:
        return it;
    case eLanguage::pt:
        return pt;
    case eLanguage::ru:
        return ru;
    case eLanguage::tr:
        return tr;
    case eLanguage::zh:
        return zh;
    }
    return {};
}

std::string DTranslation::Vars(const std::vector<std::string>& values) const
{
    return Qel::Extensions::ExtensionsString::FormatVariables(std::string(copy()), values);
}

const std::string& DTranslation::UpperID() const
{
    // Made on first use and then kept, so a later change of id would not show here.
    if (_upperID.empty()) _upperID = Culture::ToUpper(id);
    return _upperID;
}

std::string_view DTranslation::GetPlatformAction(ePlatformAction action, bool uppercase)
{
    bool isZoom = action == ePlatformAction::Zoom;
    std::string word = isZoom ? "pinch" : "tap";
    if (Platform::isTvOS()) word = isZoom ? "swipe" : "click";
    // Each check that holds replaces the word before it, so the order matters. Zoom gives
    // "platformActions_scroll_lower" on a standalone and "platformActions_pinch_lower" where
    // neither check holds.
    if (Platform::isStandalone()) word = isZoom ? "scroll" : "click";
    return TranslationData::copy().Text("platformActions_" + word + (uppercase ? "_upper" : "_lower"));
}

eLanguage DTranslation::GetSystemLanguage()
{
    return EnumUtil::Parse(Culture::Language(), eLanguage::en);
}
