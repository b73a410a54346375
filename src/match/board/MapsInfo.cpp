/*
 * Reads the board files into map descriptions and keeps them for the rest of the run.
 * ReadInBackground can start the work on another thread; IncludedMaps collects that result on its
 * first call, or does the reading itself if nothing was started. GetMapInfo goes through
 * IncludedMaps, so it too may have to wait the first time. The descriptions belong to the shared
 * Boards object, and callers get bare pointers to them.
 */
#include "data/DMap.h"
#include "data/GameData.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/scene/Resources.h"
#include "geometry/BoardFile.h"
#include "match/board/MapInfo.h"
#include <algorithm>
#include <filesystem>
#include <fmt/format.h>
#include <future>
#include <memory>

namespace fs = std::filesystem;

namespace {
using Maps = std::vector<std::unique_ptr<MapInfo>>;

struct Boards {
    std::string folder;     // empty with the resources
    std::future<Maps> read; // under way, or not begun
    bool isRead = false;
    Maps owned;
    std::vector<const MapInfo*> maps;
};

Boards& GetBoards()
{
    static Boards boards;
    return boards;
}

// What a board file lacks or has wrong throws std::bad_optional_access.
template <class T> T Get(const Json& entry, std::string_view key)
{
    return entry[key].To<T>().value();
}

glm::vec3 ReadVector(const Json& numbers)
{
    const Json::List& items = numbers.Items();
    // Fewer than three numbers make at() throw, which marks the whole board as damaged; further
    // numbers are ignored.
    return {items.at(0).To<float>().value(), items.at(1).To<float>().value(), items.at(2).To<float>().value()};
}

glm::vec4 ReadColor(const Json& numbers)
{
    // The file gives no opacity that counts: alpha is set to 1.
    return glm::vec4(ReadVector(numbers), 1);
}

MapTerritoryInfo ReadTerritory(const Json& entry)
{
    MapTerritoryInfo territory;
    territory.id = Get<int>(entry, "id");
    territory.name = Get<std::string>(entry, "name");
    territory.translationID = entry["translation"].To<std::string>().value_or("");
    territory.isTranslated = !territory.translationID.empty();
    territory.regionID = Get<int>(entry, "region");
    territory.card = MapTerritoryInfo::CardType(Get<int>(entry, "card"));
    for (const Json& link : entry["links"].Items()) territory.links.push_back(link.To<int>().value());
    territory.startPosition = ReadVector(entry["position"]);
    // The mirror may be left out, unlike the position, whose absence makes the board fail.
    if (entry.Find("mirror")) territory.mirrorPosition = ReadVector(entry["mirror"]);
    for (const Json& place : entry["troops"].Items()) territory.troopPositions.push_back(ReadVector(place));
    const Json& sprite = entry["sprite"];
    // All four numbers are required, so a territory without a picture still has to give them.
    territory.spriteRect = {Get<float>(sprite, "x"), Get<float>(sprite, "y"), Get<float>(sprite, "width"),
                            Get<float>(sprite, "height")};
    return territory;
}

MapRegionInfo ReadRegion(const Json& entry)
{
    MapRegionInfo region;
    region.id = Get<int>(entry, "id");
    region.name = Get<std::string>(entry, "name");
    region.translationID = entry["translation"].To<std::string>().value_or("");
    region.isTranslated = !region.translationID.empty();
    region.captureBonus = Get<int>(entry, "bonus");
    region.color = ReadColor(entry["color"]);
    region.mapLabelPosition = ReadVector(entry["label"]);
    return region;
}

std::unique_ptr<MapInfo> ReadMap(const std::string& path)
{
    const Json description = Json::Read(BoardFile::ReadDescription(path));
    auto map = std::make_unique<MapInfo>();
    map->id = Get<std::string>(description, "id");
    map->version = Get<int>(description, "version");
    map->source = MapInfo::SourceType::SVG; // paths, like those
    map->themeID = Get<std::string>(description, "theme");
    // The text ids follow from the map's id: "classic" gives "classic_name", "classic_shortName"
    // and "classic_description".
    map->nameTranslationID = map->id + "_name";
    map->shortNameTranslationID = map->id + "_shortName";
    map->descriptionTranslationID = map->id + "_description";
    map->mapSize = {Get<float>(description["scale"], "x"), Get<float>(description["scale"], "y")};
    map->mapRotation = Get<float>(description, "rotation");
    map->backgroundColor = ReadColor(description["background"]);
    map->cameraColor = ReadColor(description["camera"]);
    for (const Json& entry : description["regions"].Items()) map->regions.push_back(ReadRegion(entry));
    for (const Json& entry : description["territories"].Items()) map->territories.push_back(ReadTerritory(entry));
    // This and the check below throw on purpose: ReadAll catches it, logs it and leaves the map
    // out.
    if (map->territories.empty()) throw std::runtime_error("it has no land");
    for (const MapTerritoryInfo& territory : map->territories)
        if (!map->HasRegion(territory.regionID)) throw std::runtime_error(territory.name + " lies in no region");
    for (const Json& color : description["inactives"].Items())
        map->inactives.push_back({int(map->inactives.size()), ReadColor(color)});
    for (const Json& entry : description["bridges"].Items())
        map->bridges.push_back({Get<int>(entry, "id"), Get<int>(entry, "from"), Get<int>(entry, "to")});
    // The file gives only how many shorelines there are: 3 makes the ids 0, 1 and 2, and so the
    // names Shoreline_0 to Shoreline_2.
    for (int i = 0; i < Get<int>(description, "shorelines"); i++) map->shorelines.push_back({i});
    return map;
}

fs::path Folder()
{
    return GetBoards().folder.empty() ? fs::path(Resources::Root()) / "boards" : fs::path(GetBoards().folder);
}

Maps ReadAll(const fs::path& folder)
{
    Maps maps;
    // Goes by the rows of the map table, so the result has their order, and a board file without a
    // row is not read.
    for (const DMap* row : GameData::map()) {
        const fs::path path = folder / (std::string(row->id) + ".board");
        // A row without a file is normal and not logged; that map just has no board.
        if (!fs::exists(path)) continue;
        try {
            maps.push_back(ReadMap(path.string()));
        } catch (const std::exception& failure) { // the others can still be played
            Log::Error(fmt::format("The board {} is damaged: {}", path.string(), failure.what()));
        }
    }
    return maps;
}
} // namespace

void MapsInfo::SetFolder(std::string folder)
{
    // Destroys all descriptions read so far, so no board or caller may still hold one. If a
    // background read is under way, dropping its future waits for it to finish. The folder is set
    // afterwards because the reset clears it.
    GetBoards() = {};
    GetBoards().folder = std::move(folder);
}

void MapsInfo::ReadInBackground()
{
    // A call while a read is pending does nothing. The folder is worked out here, before the
    // thread starts, but the thread walks the map table, so the game data must be loaded by now
    // and stay unchanged meanwhile.
    if (!GetBoards().read.valid()) GetBoards().read = std::async(std::launch::async, ReadAll, Folder());
}

const std::vector<const MapInfo*>& MapsInfo::IncludedMaps()
{
    Boards& boards = GetBoards();
    if (boards.isRead) return boards.maps;
    boards.isRead = true;
    // Waits for the background read if there is one; get() also hands over the maps and leaves the
    // future empty.
    boards.owned = boards.read.valid() ? boards.read.get() : ReadAll(Folder());
    // Each map has its own allocation, so these pointers stay good while owned keeps it.
    for (const auto& map : boards.owned) boards.maps.push_back(map.get());
    return boards.maps;
}

const MapInfo* MapsInfo::GetMapInfo(std::string_view mapID)
{
    const auto found = std::ranges::find(IncludedMaps(), mapID, &MapInfo::id);
    return found == IncludedMaps().end() ? nullptr : *found;
}
