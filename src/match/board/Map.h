#pragma once
#include "match/board/Region.h"
#include "match/board/Territory.h"
#include <memory>
#include <ranges>

// The board of one map with its state: territories and continents, by their place in the map's description.
class Map : public Referable {
public:
    explicit Map(const MapInfo& info);

    const std::string& ID() const { return _info.id; }
    const ::MapInfo& MapInfo() const { return _info; }
    const std::vector<Territory*>& Territories() const { return _territories; } // without mirror copies
    const std::vector<Region*>& Regions() const { return _regions; }
    Territory* GetTerritoryByID(int id) const;
    Region* GetRegionByID(int id) const;

    // In the order in which they became so.
    const std::vector<Territory*>& BlockedTerritories() const { return _blocked; }
    const std::vector<Territory*>& PortalTerritories() const { return _portals; }

    auto UnblockedCountries() const { return _territories | std::views::filter(IsUnblocked); }
    auto UnclaimedCountries() const { return _territories | std::views::filter(IsFree); }
    int UnblockedCountryCount() const { return int(_territories.size() - _blocked.size()); }
    int UnclaimedCountryCount() const;
    int MaxContinentBonus() const;

    bool IsShowRegionOverlay() const { return _isShowRegionOverlay; }
    void SetRegionOverlay(bool value);

    void ClearMarks(); // no blockers, no portals

private:
    friend class Territory;
    void AddMirror(Territory& main); // its copy beyond the edge of a map that wraps around
    static bool IsUnblocked(const Territory* territory) { return !territory->IsBlocker(); }
    static bool IsFree(const Territory* territory) { return !territory->IsBlocker() && !territory->Player(); }

    const ::MapInfo& _info;
    std::vector<std::unique_ptr<Territory>> _owned; // mirror copies too
    std::vector<std::unique_ptr<Region>> _ownedRegions;
    std::vector<Territory*> _territories, _blocked, _portals;
    std::vector<Region*> _regions;
    bool _isShowRegionOverlay = false;
    mutable int _unclaimed = 0; // as long as no land changes hands
    mutable unsigned _ownerChanges = 0;
};
