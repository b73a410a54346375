/*
 * Keeps the one current board together with the chosen map row, and searches the board by name and
 * by connection. Choosing and building are separate steps: SetMap only notes the row, and Load
 * then makes the board for it. In between, the old board can still be there under the new row.
 * Every change of board goes through SetBoard, which has the running game let go of the old one
 * first.
 */
#include "match/board/MapManager.h"
#include "core/values/ArrayUtil.h"
#include "core/values/StringUtil.h"
#include "data/DMap.h"
#include "data/GameData.h"
#include "engine/base/Culture.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include <algorithm>
#include <fmt/format.h>
#include <utility>

namespace {
struct Board {
    std::unique_ptr<::Map> map;
    const DMap* mapData = nullptr;
};

Board& TheBoard()
{
    // Allocated and never deleted, so the board is not torn down among the other statics when the
    // program exits.
    static Board& board = *new Board;
    return board;
}

std::string_view NameOf(const Territory* territory)
{
    return territory->TerritoryInfo()->name;
}

std::string_view NameOf(const Region* region)
{
    return region->RegionInfo()->name;
}

template <class List> auto FindByName(const List& list, std::string_view name) -> std::ranges::range_value_t<List>
{
    // Only the names in the list are trimmed here; the wanted name is compared as it comes, apart
    // from letter case.
    auto found = std::ranges::find_if(
        list, [name](const auto* one) { return StringUtil::IsEqualIgnoreCase(StringUtil::Trim(NameOf(one)), name); });
    return found == list.end() ? nullptr : *found;
}

// Goes depth first from link to link. The history is shared by the whole search, so a territory is
// entered at most once and circles come to an end.
bool IsReached(const Territory* from, const Territory* target, TerritoryList& history,
               std::span<const Territory* const> ignore)
{
    if (from == target) return false;
    for (Territory* link : from->Links()) {
        // The target is tested before the ignore list and before any owner, so a direct neighbour
        // is always reached.
        if (link == target) return true;
        if (ArrayUtil::Contains(ignore, link) || ArrayUtil::Contains(history, link)) continue;
        history.push_back(link);
        // Only land of the target's owner is walked through. With red A, blue B and blue C in a
        // row, A reaches C through B, but C does not reach A, because B is not red.
        if (link->Player() == target->Player() && IsReached(link, target, history, ignore)) return true;
    }
    return false;
}
} // namespace

void MapManager::Init()
{
    Unload();
    SetMap(GameData::map().classic());
}

::Map* MapManager::Map()
{
    return TheBoard().map.get();
}

const DMap* MapManager::MapData()
{
    return TheBoard().mapData;
}

void MapManager::SetMap(const DMap* mapData)
{
    TheBoard().mapData = mapData;
}

bool MapManager::IsMapLoaded(const DMap* mapData)
{
    // The ids are compared too, because SetMap changes the row without touching the board.
    return mapData && mapData == MapData() && Map() && Map()->ID() == mapData->id;
}

bool MapManager::Load()
{
    if (IsMapLoaded(MapData())) return true;
    const MapInfo* info = MapData() ? MapsInfo::GetMapInfo(MapData()->id) : nullptr;
    // If the chosen map has no description, the former board goes all the same and none is left.
    SetBoard(info ? std::make_unique<::Map>(*info) : nullptr);
    return Map();
}

void MapManager::Unload()
{
    SetBoard(nullptr);
}

void MapManager::SetBoard(std::unique_ptr<::Map> board)
{
    // Must come before the assignment, which destroys the old board and with it the territories a
    // game may still point to.
    if (Map()) GameManager::ForgetBoard();
    TheBoard().map = std::move(board);
}

void MapManager::Clear(bool clearTerritoryStatus)
{
    if (!Map()) return;
    for (Territory* territory : Map()->Territories()) {
        territory->SetPlayer(nullptr);
        territory->SetSelected(false);
        territory->SetIsCapital(false);
        territory->SetUnits(0);
        territory->SetPendingUnits(0);
        territory->unitsBattleCountryBase = nullptr;
        territory->unitsBattleMoveMax = 0;
    }
    if (clearTerritoryStatus) Map()->ClearMarks();
    GameManager::UpdateState();
}

Territory* MapManager::GetCountry(std::string_view name)
{
    return Map() ? FindByName(Map()->Territories(), name) : nullptr;
}

Region* MapManager::GetContinent(std::string_view name)
{
    return Map() ? FindByName(Map()->Regions(), name) : nullptr;
}

Territory* MapManager::GetCountry(std::span<Territory* const> pool, std::string_view name)
{
    std::string wanted = Culture::ToUpper(StringUtil::Trim(name));
    if (pool.empty()) {
        // An empty pool has to be caught first, since the fallback below takes its front element.
        Log::Error(fmt::format("Country pool empty, returning null. Requester: ({})", wanted));
        return nullptr;
    }
    if (Territory* found = FindByName(pool, wanted)) return found;
    Log::Warning(fmt::format(
        "Failed to find country ({}), returning first in the array ({}) which will cause a duplicate in the card pool. "
        "Please check that the spelling of this territory/country is correct in the ZORV game data sheet, and that the "
        "territoryNames and cardTypes entries for it match each other. After correcting in the sheet, please build "
        "game "
        "data.",
        wanted, Culture::ToUpper(NameOf(pool.front()))));
    return pool.front();
}

bool MapManager::IsConnected(const Territory* source, const Territory* target, std::span<const Territory* const> ignore)
{
    TerritoryList history;
    return IsReached(source, target, history, ignore);
}

TerritoryList MapManager::GetConnectedCountries(Territory* source)
{
    TerritoryList connected;
    if (!source || !source->Player()) return connected;
    // Each search gets a new number, so the marks of earlier ones go stale by themselves and need
    // no clearing. The counter and marks are shared, so two searches must not run at the same
    // time.
    static unsigned search = 0;
    source->_search = ++search;
    connected.push_back(source);
    // The list is both result and queue: it grows while it is walked, hence the index and the size
    // read anew each time.
    for (std::size_t i = 0; i < connected.size(); ++i)
        for (Territory* link : connected[i]->Links())
            if (link->Player() == source->Player() && std::exchange(link->_search, search) != search)
                connected.push_back(link);
    return connected;
}
