/*
 * Gathers the words that some options accept from the game's own tables and checks an option's
 * word against such a list.
 */
#include "app/Names.h"
#include "app/LooksScene.h"
#include "core/GameEnums.h"
#include "engine/base/CommandLine.h"
#include "match/MapInfo.h"
#include <algorithm>
#include <fmt/ranges.h>
#include <stdexcept>

std::vector<std::string> Names::Maps()
{
    std::vector<std::string> names;
    for (const MapInfo* map : MapsInfo::IncludedMaps()) names.push_back(map->id);
    return names;
}

std::vector<std::string> Names::Scenes()
{
    std::vector<std::string> names = {"test", "widgets", "board"};
    for (std::string_view kind : LooksScene::Kinds()) names.emplace_back(kind);
    return names;
}

std::vector<std::string> Names::Languages()
{
    std::vector<std::string> names;
    for (const auto& language : EnumNames<eLanguage>) names.emplace_back(language.name);
    return names;
}

// The list matters only when the option was given, so leaving it out passes. The comparison is
// exact: a word in another case throws, and the message joins the known ones with commas.
void Names::Check(const std::string& option, const std::vector<std::string>& known)
{
    const std::string name = CommandLine::After(option);
    if (CommandLine::Has(option) && std::ranges::find(known, name) == known.end())
        throw std::invalid_argument(fmt::format("{} can't be {}, only {}", option, name, fmt::join(known, ", ")));
}
