#pragma once
#include "engine/base/Ref.h"
#include "match/board/MapInfo.h"
#include <ranges>
#include <vector>

class Map;
class Player;
class Territory;

// One continent of the board: who holds all of it receives its bonus.
class Region : public Referable {
public:
    explicit Region(const MapRegionInfo* info) : _info(info) {}

    int ID() const { return _info->id; }
    int CaptureBonus() const { return _info->captureBonus; }
    const MapRegionInfo* RegionInfo() const { return _info; }
    std::string GetName(eLanguage language) const { return _info->GetDisplayName(language); }
    const std::vector<Territory*>& Territories() const { return _territories; }

    Player* Owner() const; // of all territories that are no blockers
    auto UnblockedTerritories() const { return _territories | std::views::filter(IsUnblocked); }
    int UnblockedTerritoryCount() const;
    int UnclaimedTerritoryCount() const;
    int ClaimedTerritoryCount() const { return UnblockedTerritoryCount() - UnclaimedTerritoryCount(); }
    int GetTerritoryOwnedCount(const Player* player) const;
    Player* GetLeadingPlayer(int& count) const;
    glm::vec4 GetContinentColor() const { return _info->color; }
    static glm::vec4 GetDefaultRegionColor(int index); // of the preset colours; dark ones are lighter on a board

private:
    friend class Map;
    static bool IsUnblocked(const Territory* territory);
    Player* FindOwner() const;
    const MapRegionInfo* _info;
    std::vector<Territory*> _territories;
    mutable Ref<Player> _owner; // as long as no land changes hands
    mutable unsigned _ownerChanges = 0;
};
