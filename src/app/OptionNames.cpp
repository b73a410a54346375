/*
 * Knows which words the options may have, and turns those of --game-mode and --seats into values.
 * ReadGameMode lets Check refuse a word before it parses it, while ReadSeats parses seat by seat
 * and throws at the first one it can't read. Nothing is kept between calls.
 */
#include "app/OptionNames.h"
#include "app/devtools/lab/LabScenes.h"
#include "app/scenes/LooksScene.h"
#include "core/values/ArrayUtil.h"
#include "core/values/StringUtil.h"
#include "engine/base/CommandLine.h"
#include "match/board/MapInfo.h"
#include "match/modes/GameModes.h"
#include <algorithm>
#include <fmt/ranges.h>
#include <stdexcept>

namespace {
// Parsing alone isn't enough: the result must also be among the listed values, so a word that
// parses to something else is refused.
template <class E> bool IsMember(std::string_view name, E& value)
{
    return EnumUtil::TryParse(name, value) && ArrayUtil::Contains(EnumUtil::GetValues<E>(), value);
}
} // namespace

std::vector<std::string> OptionNames::Maps()
{
    std::vector<std::string> names;
    for (const MapInfo* map : MapsInfo::IncludedMaps()) names.push_back(map->id);
    return names;
}

std::vector<std::string> OptionNames::Scenes()
{
    std::vector<std::string> names = {"test", "widgets", "board"};
    for (std::string_view kind : LooksScene::Kinds()) names.emplace_back(kind);
    // Without --development these names are missing from the list, so Check refuses them too.
    if (CommandLine::Has("--development"))
        for (std::string_view name : LabScenes::Names()) names.emplace_back(name);
    return names;
}

std::vector<std::string> OptionNames::Languages()
{
    std::vector<std::string> names;
    for (const auto& language : EnumNames<eLanguage>) names.emplace_back(language.name);
    return names;
}

void OptionNames::Check(const std::string& option, const std::vector<std::string>& known)
{
    const std::string name = CommandLine::After(option);
    if (CommandLine::Has(option) && std::ranges::find(known, name) == known.end())
        throw std::invalid_argument(fmt::format("{} can't be {}, only {}", option, name, fmt::join(known, ", ")));
}

eGameMode OptionNames::ReadGameMode()
{
    std::vector<std::string> played;
    // Modes after lastPlayedMode are left out, so their names throw although the enum has them.
    for (const auto& mode : EnumNames<eGameMode>)
        if (mode.value <= lastPlayedMode) played.emplace_back(mode.name);
    Check("--game-mode", played);
    // Without the option Check lets everything pass, so After has to give the usual mode's name
    // here.
    return EnumUtil::Parse<eGameMode>(CommandLine::After("--game-mode"));
}

std::vector<AIBattle::Seat> OptionNames::ReadSeats(const std::string& otherwise, std::string_view person,
                                                   eGameMode mode)
{
    const std::string text = CommandLine::Has("--seats") ? CommandLine::After("--seats") : otherwise;
    std::vector<AIBattle::Seat> seats;
    for (std::string_view word : StringUtil::SplitAt(text, ",")) {
        AIBattle::Seat& seat = seats.emplace_back();
        seat.isPerson = word == person;
        if (seat.isPerson) continue;
        // "hard" gives one part and leaves the persona as it was; after a colon the second part
        // must be a persona.
        auto parts = StringUtil::SplitAt(word, ":");
        if (!IsMember(parts[0], seat.difficulty) || (parts.size() > 1 && !IsMember(parts[1], seat.persona)))
            throw std::invalid_argument(fmt::format("--seats can't have {}", word));
    }
    // "person,easy" is enough elsewhere, but throws in ZombieApocalypse.
    const std::size_t fewest = mode == eGameMode::ZombieApocalypse ? 3 : 2;
    if (seats.size() < fewest || seats.size() > 6)
        throw std::invalid_argument(fmt::format("--seats needs {} to 6 players", fewest));
    return seats;
}
