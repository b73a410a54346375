/*
 * Looks up the records of a map's description and finds the texts and data rows that belong to
 * them. The lookups are plain scans that give the first match or null, with pointers straight into
 * the description's own lists. Display names come from the translation tables, with the authored
 * name or the id to fall back on. The questions about data rows go from the map's id to its row
 * and from there to the custom row.
 */
#include "match/board/MapInfo.h"
#include "data/DColorPreset.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/DMapPack.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "match/turns/Card.h"
#include <algorithm>
#include <set>

// The pointer leads into the given list, so it holds only as long as that list is neither changed
// nor destroyed. If an id occurs twice, the first record wins.
template <class T> static const T* FindByID(const std::vector<T>& records, int id)
{
    const auto found = std::ranges::find(records, id, &T::id);
    return found == records.end() ? nullptr : &*found;
}

template <class T> static const T* FindByName(const std::vector<T>& records, std::string_view name)
{
    const auto found = std::ranges::find(records, name, &T::name);
    return found == records.end() ? nullptr : &*found;
}

// The text of a translated record, or its own name.
template <class T, class Rows> static std::string NameOf(const T& record, const Rows& rows, eLanguage language)
{
    // HasTranslation has already found this id in the same table, so the item is used without a
    // null check.
    return record.HasTranslation() ? std::string(rows.Item(record.translationID)->GetCopy(language)) : record.name;
}

bool MapTerritoryInfo::HasTranslation() const
{
    // The flag alone is not enough: the id must also be in the table, because NameOf relies on it.
    return isTranslated && !translationID.empty() && TranslationData::territory().Contains(translationID);
}

std::string MapTerritoryInfo::GetDisplayName(eLanguage language) const
{
    return NameOf(*this, TranslationData::territory(), language);
}

std::string MapTerritoryInfo::DisplayName() const
{
    return GetDisplayName(DTranslation::language);
}

bool MapTerritoryInfo::IsLinked(int territoryID) const
{
    // Looks only at this territory's own list; whether the other one links back is a separate
    // question.
    return std::ranges::count(links, territoryID);
}

int MapTerritoryInfo::GetGameCardType() const
{
    if (card == CardType::Cavalry) return Card::B;
    // What is neither cavalry nor artillery becomes Card::A, and that includes a territory with
    // CardType::None.
    return card == CardType::Artillery ? Card::C : Card::A;
}

bool MapRegionInfo::HasTranslation() const
{
    return isTranslated && !translationID.empty() && TranslationData::region().Contains(translationID);
}

std::string MapRegionInfo::GetDisplayName(eLanguage language) const
{
    return NameOf(*this, TranslationData::region(), language);
}

std::string MapRegionInfo::DisplayName() const
{
    return GetDisplayName(DTranslation::language);
}

glm::vec4 MapInactiveInfo::GetInactiveColor(int group)
{
    const auto& presets = GameData::colorPreset();
    const DColorPreset* preset = presets.Item("territory_inactive" + IntUtil::ToString(group));
    // A group without a preset of its own takes the colour of group 25.
    return (preset ? preset : presets.territory_inactive25())->GetColor();
}

int MapInactiveInfo::GetInactiveColorGroup(const glm::vec4& color)
{
    // Group 25 is tried first because a group without a preset borrows its colour. If 24 had none,
    // starting with 24 would report 24 for the colour of 25. The colours must match exactly.
    for (int group : {25, 24, 26, 27, 28})
        if (GetInactiveColor(group) == color) return group;
    return 25;
}

const MapTerritoryInfo* MapInfo::GetTerritoryByID(int id) const
{
    return FindByID(territories, id);
}

const MapTerritoryInfo* MapInfo::GetTerritoryByName(std::string_view name) const
{
    return FindByName(territories, name);
}

const MapRegionInfo* MapInfo::GetRegionByID(int id) const
{
    return FindByID(regions, id);
}

const MapRegionInfo* MapInfo::GetRegionByName(std::string_view name) const
{
    return FindByName(regions, name);
}

const MapInactiveInfo* MapInfo::GetInactiveByID(int id) const
{
    return FindByID(inactives, id);
}

const MapBridgeInfo* MapInfo::GetBridgeByID(int id) const
{
    return FindByID(bridges, id);
}

const MapShorelineInfo* MapInfo::GetShorelineByID(int id) const
{
    return FindByID(shorelines, id);
}

bool MapInfo::IsUniqueRegion(int id) const
{
    // An id that does not occur at all also counts as unique, since zero is below 2.
    return std::ranges::count(regions, id, &MapRegionInfo::id) < 2;
}

bool MapInfo::IsUniqueTerritory(int id) const
{
    return std::ranges::count(territories, id, &MapTerritoryInfo::id) < 2;
}

int MapInfo::GetTerritoryCount(int regionID) const
{
    return int(std::ranges::count(territories, regionID, &MapTerritoryInfo::regionID));
}

int MapInfo::GetAdjacentTerritoryCount(int regionID) const
{
    // A set, so that an outside territory linked from several inside ones counts once: if two
    // members both link to the same neighbour, the result is 1.
    std::set<const MapTerritoryInfo*> neighbours;
    for (const MapTerritoryInfo& territory : territories) {
        if (territory.regionID != regionID) continue;
        for (int link : territory.links) {
            const MapTerritoryInfo* other = GetTerritoryByID(link);
            // Links to ids that are not on this map are passed over.
            if (other && other->regionID != regionID) neighbours.insert(other);
        }
    }
    return int(neighbours.size());
}

std::vector<const MapTerritoryInfo*> MapInfo::GetTerritories(int regionID) const
{
    std::vector<const MapTerritoryInfo*> members;
    for (const MapTerritoryInfo& territory : territories)
        if (territory.regionID == regionID) members.push_back(&territory);
    return members;
}

std::vector<const MapTerritoryInfo*> MapInfo::GetTerritories(const std::vector<int>& territoryIDs) const
{
    std::vector<const MapTerritoryInfo*> found;
    // An unknown id leaves a null in its place, so the result lines up with territoryIDs entry by
    // entry. Callers have to expect nulls.
    for (int id : territoryIDs) found.push_back(GetTerritoryByID(id));
    return found;
}

std::string MapInfo::GetName(eLanguage language) const
{
    const DTranslation* text = TranslationData::map().Item(nameTranslationID);
    return text ? std::string(text->GetCopy(language)) : id;
}

std::string MapInfo::GetShortName(eLanguage language) const
{
    const DTranslation* text = TranslationData::map().Item(shortNameTranslationID);
    // Falls back in two steps: without a short name the full name is taken, and without that the
    // map's id.
    return text ? std::string(text->GetCopy(language)) : GetName(language);
}

std::string MapInfo::GetDescription(eLanguage language) const
{
    const DTranslation* text = TranslationData::map().Item(descriptionTranslationID);
    return text ? std::string(text->GetCopy(language)) : std::string();
}

bool MapInfo::HasNameTranslation() const
{
    // Asks for a text that is not empty, whereas GetName only asks whether there is a record.
    return !TranslationData::map().Text(nameTranslationID).empty();
}

bool MapInfo::HasShortNameTranslation() const
{
    return !TranslationData::map().Text(shortNameTranslationID).empty();
}

bool MapInfo::HasDescriptionTranslation() const
{
    return !TranslationData::map().Text(descriptionTranslationID).empty();
}

const DMap* MapInfo::MapSheetData() const
{
    return GameData::map().Item(id);
}

const DCustom* MapInfo::CustomSheetData() const
{
    const DMap* map = MapSheetData();
    return map ? map->Custom() : nullptr;
}

bool MapInfo::DebugOnly() const
{
    const DCustom* custom = CustomSheetData();
    // A map without a data row, or whose row has no custom row, counts as debug only, so it has to
    // be set up fully before it is treated as an ordinary one.
    return !custom || custom->debugOnly;
}

const DMapPack* MapPackInfo::SheetData() const
{
    return GameData::mapPack().Item(id);
}

std::string MapPackInfo::GetDisplayName() const
{
    const DMapPack* pack = SheetData();
    // The row and its name record may each be null, so both are checked before the text is
    // fetched.
    const std::string name(pack && pack->name ? pack->name->copy() : "");
    return name.empty() ? id : name;
}
