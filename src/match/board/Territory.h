#pragma once
#include "engine/base/Ref.h"
#include "match/board/MapInfo.h"
#include "match/board/TerritoryList.h"
#include <string>
#include <vector>

class Map;
class Player;
class Region;
class Territory;

// Draws a territory: told whenever something shown may have changed.
class TerritoryWatcher {
public:
    virtual ~TerritoryWatcher() = default;
    virtual void OnColorsChanged(bool tween) = 0; // owner, blocker or portal
    virtual void OnFlagsChanged() = 0;            // selected, highlighted, hovered, grid
};

// One territory of the board with its state in the match. On maps that wrap around, some have a mirror copy that
// follows every change.
class Territory : public Referable {
public:
    explicit Territory(const MapTerritoryInfo* info = nullptr);

    int ID() const { return _id; }
    std::string IDText() const;
    const MapTerritoryInfo* TerritoryInfo() const { return _info; }
    std::string GetName(eLanguage language) const;
    ::Region* Region() const { return _region; }
    // Its neighbours, in the map's order; the one across the edge of a map that wraps around comes last.
    const std::vector<Territory*>& Links() const { return _links; }
    bool IsLinked(const Territory& other) const; // as seen from here
    Territory* LastLink() const { return _links.empty() ? nullptr : _links.back(); }
    Territory* MirrorCountry() const { return _mirror; }
    bool IsMirror() const { return _isMirror; }
    const glm::vec3& StartPosition() const { return _isMirror ? *_info->mirrorPosition : _info->startPosition; }

    ::Player* Player() const { return _player; } // the owner
    ::Player* PrevPlayer() const { return _prevPlayer; }
    void SetPlayer(::Player* player);
    bool IsUnclaimed() const { return !_player; }
    static unsigned OwnerChanges() { return _ownerChanges; } // grows whenever any land changes hands or rank
    static unsigned UnitChanges() { return _unitChanges; }   // grows whenever units come to any land or leave it
    bool IsOfHorde() const;
    void Forget(const ::Player& seat); // it is no seat any more

    int Units() const { return _units; }
    void SetUnits(int units); // stored without its sign, as the pending ones
    int PendingUnits() const { return _pendingUnits; }
    void SetPendingUnits(int units);

    bool IsCapital() const { return _isCapital; }
    void SetIsCapital(bool value);
    bool IsBlocker() const { return _isBlocker; }
    void SetBlocker(bool value);
    bool IsPortal() const { return _isPortal; }
    void SetPortal(bool value);
    ::Player* OriginalCapitalOwner() const;

    bool IsMaxTroops() const;         // at the troop cap
    int MaximumAddableTroops() const; // -1 without a cap
    int Fitting(int units) const;     // so many of these units can still come

    int CountEnemies() const; // links of another owner, unclaimed ones included
    TerritoryList Enemies() const;
    TerritoryList EnemiesOf(const ::Player* player) const;
    TerritoryList FortifyCountries(const ::Player* player) const; // linked ones of the player
    TerritoryList EnemiesContinent() const;
    int CountEnemyUnits() const;
    int MaxEnemyUnits() const;
    bool OwnerOwnsContinent() const;

    bool IsVisibleToPlayer(const ::Player* player, bool checkAlliance) const; // fog of war
    bool IsVisible() const;

    // Finds its neighbours anew, and those of whoever sees it differently.
    void UpdateLinks();

    bool Selected() const { return _selected; }
    bool Highlighted() const { return _highlighted; }
    bool Hovered() const { return _hovered; }
    bool Grid() const { return _grid; }
    void SetSelected(bool value);
    void SetHighlighted(bool value);
    void SetHovered(bool value);
    void SetGrid(bool value);

    // The move into this territory after its conquest, while it isn't settled: from where and up to how many.
    Territory* unitsBattleCountryBase = nullptr;
    int unitsBattleMoveMax = 0;

    TerritoryWatcher* watcher = nullptr;

    // Source and target of the action that is being shown to everyone.
    static std::vector<Territory*> activeCountries;

private:
    friend class Map;
    friend class MapManager;
    bool IsNeighbour(const Territory& other) const; // on the map itself, and both ways
    void FindLinks();
    void OnMarkChanged();
    void ShowColors(bool tween);
    void SetFlag(bool Territory::* flag, bool value);

    static inline unsigned _ownerChanges = 0, _unitChanges = 0;
    unsigned _search = 0; // the last one that came here
    const MapTerritoryInfo* _info;
    int _id;
    ::Map* _map = nullptr;
    ::Region* _region = nullptr;
    std::vector<Territory*> _links;
    Territory* _mirror = nullptr; // of a main territory its copy, of a copy the main one
    bool _isMirror = false;
    ::Player *_player = nullptr, *_prevPlayer = nullptr;
    int _units = 0, _pendingUnits = 0;
    bool _isCapital = false, _isBlocker = false, _isPortal = false;
    bool _selected = false, _highlighted = false, _hovered = false, _grid = false;
};
