#pragma once
#include "core/settings/GameEnums.h"
#include "core/values/IntUtil.h"
#include <glm/glm.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class DMap;
class DMapPack;
class DCustom;

struct MapRect {
    float x = 0, y = 0, width = 0, height = 0;
};

// One territory in the description of a map.
class MapTerritoryInfo {
public:
    enum class CardType { None = 0, Infantry = 1, Cavalry = 2, Artillery = 3 };

    int id = -1;
    std::string name; // as authored; shown when it has no translation
    bool isTranslated = false;
    std::string translationID;
    int regionID = -1;
    CardType card = CardType::None;
    std::vector<int> links;
    MapRect spriteRect;            // in the sheet of territory pictures; all zero without one
    glm::vec3 mapLabelPosition{0}; // from the territory to its label
    glm::vec3 startPosition{0};
    std::optional<glm::vec3> mirrorPosition; // of its copy beyond the map's edge, if it is linked across it
    std::vector<glm::vec3> troopPositions;   // from the territory to where pieces stand

    bool HasTranslation() const;
    std::string GetDisplayName(eLanguage language) const;
    std::string DisplayName() const; // in the current language
    bool IsLinked(int territoryID) const;
    glm::ivec4 SpriteRectInt() const { return {spriteRect.x, spriteRect.y, spriteRect.width, spriteRect.height}; }
    int GetGameCardType() const; // as a Card::CardType; never the wild one
};

class MapRegionInfo {
public:
    int id = -1;
    std::string name;
    bool isTranslated = false;
    std::string translationID;
    int captureBonus = 0;
    glm::vec4 color{1};
    glm::vec3 mapLabelPosition{0};

    bool HasTranslation() const;
    std::string GetDisplayName(eLanguage language) const;
    std::string DisplayName() const;
};

// Their names are those of the parts of the board object.
struct MapBridgeInfo {
    int id = -1, startTerritoryID = -1, endTerritoryID = -1;
    std::string GetName() const { return "Bridge_" + IntUtil::ToString(id); }
};

struct MapInactiveInfo {
    int id = -1;
    glm::vec4 color{1};
    std::string GetName() const { return "Inactive_" + IntUtil::ToString(id); }

    // Such land comes in the groups 24 to 28, each in a colour of its own. What is none of them counts as 25.
    static glm::vec4 GetInactiveColor(int group);
    static int GetInactiveColorGroup(const glm::vec4& color);
};

struct MapShorelineInfo {
    int id = -1;
    std::string GetName() const { return "Shoreline_" + IntUtil::ToString(id); }
};

// The description of one map, as its board file gives it. Ids are never renumbered: saved matches hold them.
class MapInfo {
public:
    enum class SourceType { None = 0, SVG = 1, FBX = 2 };

    std::string id; // the map row's
    int version = 0;
    SourceType source = SourceType::None;
    std::string themeID, nameTranslationID, shortNameTranslationID, descriptionTranslationID;
    std::vector<MapRegionInfo> regions;
    std::vector<MapTerritoryInfo> territories;
    std::vector<MapInactiveInfo> inactives;
    std::vector<MapBridgeInfo> bridges;
    std::vector<MapShorelineInfo> shorelines;
    int territorySpriteSize = 128;
    bool showMapBackground = true;
    glm::vec2 mapSize{0};
    float mapRotation = 0;
    glm::vec4 backgroundColor{0}, cameraColor{0};

    const MapTerritoryInfo* GetTerritoryByID(int id) const;
    const MapTerritoryInfo* GetTerritoryByName(std::string_view name) const;
    const MapRegionInfo* GetRegionByID(int id) const;
    const MapRegionInfo* GetRegionByName(std::string_view name) const;
    const MapInactiveInfo* GetInactiveByID(int id) const;
    const MapBridgeInfo* GetBridgeByID(int id) const;
    const MapShorelineInfo* GetShorelineByID(int id) const;
    bool HasRegion(int id) const { return GetRegionByID(id); }
    bool HasTerritory(int id) const { return GetTerritoryByID(id); }
    bool IsUniqueRegion(int id) const;
    bool IsUniqueTerritory(int id) const;
    int GetTerritoryCount(int regionID) const;
    int GetAdjacentTerritoryCount(int regionID) const; // outside the region, linked from inside
    std::vector<const MapTerritoryInfo*> GetTerritories(int regionID) const;
    std::vector<const MapTerritoryInfo*> GetTerritories(const std::vector<int>& territoryIDs) const;

    std::string GetName(eLanguage language) const; // without a text its id
    std::string GetShortName(eLanguage language) const;
    std::string GetDescription(eLanguage language) const;
    bool HasNameTranslation() const;
    bool HasShortNameTranslation() const;
    bool HasDescriptionTranslation() const;
    const DMap* MapSheetData() const;
    const DCustom* CustomSheetData() const;
    bool DebugOnly() const;
};

// A pack of maps as its asset names it.
class MapPackInfo {
public:
    std::string id; // the pack row's

    const DMapPack* SheetData() const;
    std::string GetDisplayName() const; // without a text its id
    std::string DisplayName() const { return GetDisplayName(); }
};

// The maps that have a board, read from the board files when first asked for.
class MapsInfo {
public:
    static constexpr std::string_view FallbackTheme = "classic"; // of boards that name none
    static constexpr std::string_view ZombieTheme = "zombie";    // while the undead play

    static void ReadInBackground(); // at start-up, so that nobody waits for them later
    static const std::vector<const MapInfo*>& IncludedMaps();
    static const MapInfo* GetMapInfo(std::string_view mapID);
    static void SetFolder(std::string folder); // where the board files lie, if not with the resources
};
