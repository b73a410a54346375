/*
 * Gathers the sellable and wearable rows of eight game tables into one list, and finds a thing by
 * its id or by its number. The list is built on first use and stays unchanged until the program
 * ends, which is why lookups can hand out pointers into it.
 */
#include "server/Catalogue.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include <algorithm>
#include <unordered_map>

namespace {
// This is 32-bit FNV-1a over the id, so the number depends on the id's letters and not on the
// row's place. The shift drops the lowest bit and keeps the result from 0 to 2147483647; an empty
// id gives 2166136261 >> 1 = 1083068130.
int NumberOf(std::string_view id)
{
    uint32_t number = 2166136261;
    for (char letter : id) number = (number ^ uint8_t(letter)) * 16777619;
    return int(number >> 1);
}

template <class Sheet> void Add(std::vector<Catalogue::Thing>& all, std::string_view kind, const Sheet& sheet)
{
    for (const auto* row : sheet)
        if (row->id != "None") all.push_back({kind, row, NumberOf(row->id)});
}
} // namespace

const std::vector<Catalogue::Thing>& Catalogue::All()
{
    static const std::vector<Thing> all = [] {
        std::vector<Thing> things;
        Add(things, "avatar", GameData::avatars());
        Add(things, "dice", GameData::dice());
        Add(things, "frame", GameData::frame());
        Add(things, "troop", GameData::troopPiece());
        Add(things, "emote", GameData::chatEmote());
        Add(things, "emoji", GameData::chatEmoji());
        Add(things, "colour", GameData::playerColor());
        Add(things, "mappack", GameData::mapPack());
        return things;
    }();
    return all;
}

const Catalogue::Thing* Catalogue::Find(std::string_view id)
{
    // The map points into the vector of All(), which doesn't grow after it is built. Of two things
    // with one id, emplace keeps the first.
    static const std::unordered_map<std::string_view, const Thing*> byId = [] {
        std::unordered_map<std::string_view, const Thing*> things;
        for (const Thing& thing : All()) things.emplace(thing.row->id, &thing);
        return things;
    }();
    auto place = byId.find(id);
    return place == byId.end() ? nullptr : place->second;
}

const Catalogue::Thing* Catalogue::Find(int number)
{
    auto place = std::ranges::find(All(), number, &Thing::number);
    return place == All().end() ? nullptr : &*place;
}

Json Catalogue::Describe(const Json& item)
{
    Json described = item;
    const std::string* reference = item["reference"].As<std::string>();
    const Thing* thing = reference ? Find(*reference) : nullptr;
    // An amount has no reference, so it gets the name for gems; so does a reference that isn't
    // found or a row without a name.
    described["name"] = (thing && thing->row->name ? thing->row->name : TranslationData::copy().content_gem())->copy();
    return described;
}
