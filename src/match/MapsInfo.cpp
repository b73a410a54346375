/*
 * Loads the maps of the game from the board files of one folder and hands out read-only pointers
 * to them. Reading is lazy: the first IncludedMaps call scans the folder and turns each
 * description into a MapInfo, and later calls, GetMapInfo's among them, use the stored list.
 * Everything sits in one function-local static, so SetFolder has to throw that state away before
 * another folder can be read.
 */
#include "geometry/BoardFile.h"
#include "match/MapInfo.h"
#include <algorithm>
#include <filesystem>
#include <memory>
#include <nlohmann/json.hpp>

namespace fs = std::filesystem;
using Json = nlohmann::json;

// The unique_ptrs keep each MapInfo at a fixed address while the vectors grow. maps holds the same
// objects in the same order, as const pointers that own nothing.
struct Boards {
    std::string folder = "assets/boards";
    bool isRead = false;
    std::vector<std::unique_ptr<MapInfo>> owned;
    std::vector<const MapInfo*> maps;
};

static Boards& GetBoards()
{
    static Boards boards;
    return boards;
}

static glm::vec3 ReadVector(const Json& numbers) { return {numbers.at(0), numbers.at(1), numbers.at(2)}; }

static MapTerritoryInfo ReadTerritory(const Json& entry)
{
    MapTerritoryInfo territory;
    territory.id = entry.at("id");
    territory.name = entry.at("name");
    territory.translationID = entry.value("translation", "");
    // Derived from the text read above, so a missing "translation" and an empty one both count as
    // not translated.
    territory.isTranslated = !territory.translationID.empty();
    territory.regionID = entry.at("region");
    territory.card = entry.at("card").get<MapTerritoryInfo::CardType>();
    territory.links = entry.at("links").get<std::vector<int>>();
    territory.startPosition = ReadVector(entry.at("position"));
    // The mirror position is optional. The keys read with at() are not: a missing one throws and
    // ends the reading of the map.
    if (entry.contains("mirror")) territory.mirrorPosition = ReadVector(entry["mirror"]);
    return territory;
}

static MapRegionInfo ReadRegion(const Json& entry)
{
    MapRegionInfo region;
    region.id = entry.at("id");
    region.name = entry.at("name");
    region.translationID = entry.value("translation", "");
    region.isTranslated = !region.translationID.empty();
    region.captureBonus = entry.at("bonus");
    // The file gives three numbers for the colour; alpha is set to 1.
    region.color = glm::vec4(ReadVector(entry.at("color")), 1);
    return region;
}

static std::unique_ptr<MapInfo> ReadMap(const std::string& path)
{
    const Json description = Json::parse(BoardFile::ReadDescription(path));
    auto map = std::make_unique<MapInfo>();
    map->id = description.at("id");
    map->version = description.at("version");
    map->themeID = description.at("theme");
    // The text keys are built from the id, which must be read first: "alps" gives "alps_name",
    // "alps_shortName" and "alps_description".
    map->nameTranslationID = map->id + "_name";
    map->shortNameTranslationID = map->id + "_shortName";
    map->descriptionTranslationID = map->id + "_description";
    for (const Json& entry : description.at("regions")) map->regions.push_back(ReadRegion(entry));
    for (const Json& entry : description.at("territories")) map->territories.push_back(ReadTerritory(entry));
    for (const Json& entry : description.at("bridges"))
        map->bridges.push_back({entry.at("id"), entry.at("from"), entry.at("to")});
    return map;
}

void MapsInfo::SetFolder(std::string folder)
{
    // Frees the maps read so far, so MapInfo pointers handed out earlier must not be used after
    // this call. It also clears isRead, which makes the next IncludedMaps read the new folder.
    GetBoards() = {};
    GetBoards().folder = std::move(folder);
}

const std::vector<const MapInfo*>& MapsInfo::IncludedMaps()
{
    Boards& boards = GetBoards();
    if (boards.isRead) return boards.maps;
    // Set before the reading: if a description throws, later calls return the maps that came
    // before it and do not try again.
    boards.isRead = true;
    std::vector<std::string> paths;
    // With an error code, a folder that cannot be opened gives an empty range instead of an
    // exception, and the list stays empty.
    std::error_code none;
    for (const fs::directory_entry& entry : fs::directory_iterator(boards.folder, none))
        if (entry.path().extension() == ".board") paths.push_back(entry.path().string());
    // Directory order is unspecified; sorting by path gives the maps the same order on each run.
    std::ranges::sort(paths);
    for (const std::string& path : paths) {
        boards.owned.push_back(ReadMap(path));
        boards.maps.push_back(boards.owned.back().get());
    }
    return boards.maps;
}

const MapInfo* MapsInfo::GetMapInfo(std::string_view mapID)
{
    // Both calls return the same static vector, so the iterators can be compared. If two maps
    // share an id, the first by path is found.
    const auto found = std::ranges::find(IncludedMaps(), mapID, &MapInfo::id);
    return found == IncludedMaps().end() ? nullptr : *found;
}
