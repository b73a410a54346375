#pragma once
#include "core/settings/CurrentLanguage.h"
#include "core/values/IntUtil.h"
#include <concepts>
#include <string>
#include <string_view>
#include <vector>

// A text of the program in its nine languages. A language without a text of its own shows the English one.
class DTranslation {
public:
    using eLanguage = ::eLanguage;

    enum class ePlatformAction { Select = 0, Zoom = 1 };

    static inline eLanguage& language = currentLanguage; // in which all texts are read

    std::string_view id;
    std::string_view en, de, fr, es, it, pt, ru, tr, zh;

    std::string_view copy() const { return GetCopy(language); }
    std::string_view GetCopy(eLanguage inLanguage) const;
    std::string_view GetTrueCopy(eLanguage inLanguage) const; // without the English one in its place

    // The text with {0}, {1} and so on replaced, one after the other. Names and messages of people go through Literal
    // first.
    std::string Vars(const std::vector<std::string>& values) const;
    template <class... Values> std::string Vars(const Values&... values) const
    {
        return Vars(std::vector<std::string>{ToText(values)...});
    }

    const std::string& UpperID() const; // by the rules of the device's culture, as layouts compare their keys

    static std::string_view GetPlatformAction(ePlatformAction action, bool uppercase); // "Click", "scroll"
    static eLanguage GetSystemLanguage(); // the device's, if the game speaks it

private:
    static std::string ToText(std::string_view text) { return std::string(text); }
    static std::string ToText(std::integral auto number) { return IntUtil::ToString(int64_t(number)); }

    mutable std::string _upperID;
};
