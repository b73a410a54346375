#pragma once
#include "match/board/Map.h"
#include <memory>
#include <span>
#include <string_view>

class DMap;

// Owns the board that is being played or prepared. The module map/ shows it.
class MapManager {
public:
    static void Init(); // the classic map chosen, no board

    static ::Map* Map();
    static const DMap* MapData(); // the chosen row
    static void SetMap(const DMap* mapData);
    static bool IsMapLoaded(const DMap* mapData);
    // Makes the chosen map's board unless it is there. False when that map has none.
    static bool Load();
    static void Unload();
    static void SetBoard(std::unique_ptr<::Map> board); // a match on the former one ends

    // Every territory loses its owner, selection, capital and units; its blocker and portal marks too when asked.
    static void Clear(bool clearTerritoryStatus);

    // By the authored name, in any letter case.
    static Territory* GetCountry(std::string_view name);
    static Region* GetContinent(std::string_view name);
    static Territory* GetCountry(std::span<Territory* const> pool, std::string_view name); // the first one if unknown

    // Whether a path joins the two through land of the target's owner; not symmetric.
    static bool IsConnected(const Territory* source, const Territory* target,
                            std::span<const Territory* const> ignore = {});
    static TerritoryList GetConnectedCountries(Territory* source); // itself first, nearest first
};
