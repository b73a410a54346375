/*
 * Finds the game's language for Steam's name of one, by a search through a fixed table.
 */
#include "platform/services/SteamSocial.h"

std::optional<eLanguage> SteamSocial::LanguageOf(std::string_view steamLanguage)
{
    using enum eLanguage;
    // Regional variants share a language: "latam" gives es just as "spanish" does.
    static constexpr std::pair<std::string_view, eLanguage> languages[] = {
        {"english", en},    {"german", de},    {"french", fr},  {"spanish", es}, {"latam", es},    {"italian", it},
        {"portuguese", pt}, {"brazilian", pt}, {"russian", ru}, {"turkish", tr}, {"schinese", zh}, {"tchinese", zh}};
    for (const auto& [name, language] : languages)
        if (name == steamLanguage) return language;
    // A name not listed gives no value.
    return {};
}
