/*
 * Works out who holds a continent and how much of it, from the owners of its territories. Blocked
 * territories are left out throughout, so they neither prevent ownership nor add to a count. The
 * owner is kept between calls and looked for again when the owner counter in Territory has moved.
 */
#include "match/board/Region.h"
#include "data/DColorPreset.h"
#include "data/GameData.h"
#include "engine/base/Maths.h"
#include "match/board/Territory.h"
#include "match/players/Player.h"
#include <algorithm>

bool Region::IsUnblocked(const Territory* territory)
{
    return !territory->IsBlocker();
}

Player* Region::Owner() const
{
    if (_ownerChanges != Territory::OwnerChanges()) {
        _owner = FindOwner();
        _ownerChanges = Territory::OwnerChanges();
    }
    return _owner.Get();
}

Player* Region::FindOwner() const
{
    Player* owner = nullptr;
    for (const Territory* territory : _territories) {
        if (territory->IsBlocker()) continue;
        // One unclaimed territory or a second owner settles it: nobody holds the continent. If all
        // land is blocked, the loop finds no owner and the result is null too.
        if (!territory->Player() || (owner && territory->Player() != owner)) return nullptr;
        owner = territory->Player();
    }
    return owner;
}

int Region::UnblockedTerritoryCount() const
{
    return int(std::ranges::count_if(_territories, IsUnblocked));
}

int Region::UnclaimedTerritoryCount() const
{
    // Land without an owner has a null player, so asking for null counts it.
    return GetTerritoryOwnedCount(nullptr);
}

int Region::GetTerritoryOwnedCount(const Player* player) const
{
    return int(std::ranges::count_if(_territories, [player](const Territory* territory) {
        return !territory->IsBlocker() && territory->Player() == player;
    }));
}

glm::vec4 Region::GetDefaultRegionColor(int index)
{
    constexpr float lighter = 0.35f;
    const auto& presets = GameData::colorPreset();
    const DColorPreset* preset = DColorPreset::GetContinentColor(index);
    // The dark presets are recognised by their row, not by their colour values.
    const bool isDark = preset == presets.continent_slate() || preset == presets.continent_grey() ||
                        preset == presets.continent_darkBlue();
    return isDark ? Maths::Blend(preset->GetColor(), glm::vec4(1), lighter) : preset->GetColor();
}

Player* Region::GetLeadingPlayer(int& count) const
{
    Player* leader = nullptr;
    count = 0;
    for (const Territory* territory : _territories) {
        if (territory->IsBlocker() || !territory->Player()) continue;
        int owned = GetTerritoryOwnedCount(territory->Player());
        // Only a higher count takes the lead, so in a tie the player met first keeps it: with 3
        // each, the one whose territory is listed first. This also skips the current leader's
        // other territories.
        if (owned <= count) continue;
        leader = territory->Player();
        count = owned;
    }
    return leader;
}
