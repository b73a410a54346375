/*
 * Builds the playing board from a map's description and then answers questions about it. The
 * constructor makes the regions first, because each territory looks its region up by id, and joins
 * the territories last. Lookups walk the lists in the description's order. The count of free land
 * is kept between calls and worked out again when the owner counter in Territory has moved.
 */
#include "match/board/Map.h"
#include "engine/base/Clock.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchPopups.h"
#include "match/turns/GameControl.h"
#include <algorithm>

Map::Map(const ::MapInfo& info) : _info(info)
{
    // Regions and territories get pointers into info, so the description has to outlive the board.
    for (const MapRegionInfo& region : info.regions) {
        _ownedRegions.push_back(std::make_unique<Region>(&region));
        _regions.push_back(_ownedRegions.back().get());
    }
    for (const MapTerritoryInfo& record : info.territories) {
        Territory* territory = _owned.emplace_back(std::make_unique<Territory>(&record)).get();
        territory->_map = this;
        territory->_region = GetRegionByID(record.regionID);
        if (territory->_region) territory->_region->_territories.push_back(territory);
        _territories.push_back(territory);
        // The mirror goes into _owned but not into _territories, so counts and lookups by id pass
        // it by.
        if (record.mirrorPosition) AddMirror(*territory);
    }
    // A link may name a territory further down the list, so joining waits until all of them exist.
    for (Territory* territory : _territories) territory->FindLinks();
}

void Map::AddMirror(Territory& main)
{
    Territory& mirror = *_owned.emplace_back(std::make_unique<Territory>(main._info));
    mirror._map = this;
    mirror._region = main._region;
    mirror._isMirror = true;
    mirror._mirror = &main;
    main._mirror = &mirror;
}

Territory* Map::GetTerritoryByID(int id) const
{
    auto found = std::ranges::find(_territories, id, &Territory::ID);
    return found == _territories.end() ? nullptr : *found;
}

Region* Map::GetRegionByID(int id) const
{
    auto found = std::ranges::find(_regions, id, &Region::ID);
    return found == _regions.end() ? nullptr : *found;
}

int Map::UnclaimedCountryCount() const
{
    if (_ownerChanges != Territory::OwnerChanges()) {
        _unclaimed = int(std::ranges::count_if(_territories, IsFree));
        _ownerChanges = Territory::OwnerChanges();
    }
    return _unclaimed;
}

int Map::MaxContinentBonus() const
{
    int most = 0;
    for (const Region* region : _regions) most = std::max(most, region->CaptureBonus());
    return most;
}

void Map::SetRegionOverlay(bool value)
{
    GameControl* game = GameManager::game();
    // Without a game the flag stays as it was.
    if (!game) return;
    if (value) MatchHost::MapFeedback().ClearInput();
    _isShowRegionOverlay = value;
    MatchHost::MapFeedback().OnRegionOverlay(value);
    GameManager::UpdateState();
    // The tutorial waits until more than 10 units of game time have passed since the start.
    if (value && Clock::Game() - game->timeStarted > 10) MatchHost::Popups().ShowTutorial("tutorial_continents");
}

void Map::ClearMarks()
{
    for (Territory* territory : _territories) {
        territory->SetBlocker(false);
        territory->SetPortal(false);
    }
}
