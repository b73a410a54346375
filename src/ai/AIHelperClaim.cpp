// What counts while land is claimed and the first units are placed.
#include "ai/AIHelper.h"
#include "engine/base/Maths.h"
#include "match/GameManager.h"
#include "match/board/Map.h"
#include "match/board/MapManager.h"

namespace {
// The share of the player, or of everybody else, in the neighbours that have an owner.
float OwnedLinkShare(const Territory& country, const Player& player, bool isOwn)
{
    int owned = 0, counted = 0;
    for (const Territory* link : country.Links()) {
        if (!link->Player()) continue;
        ++owned;
        // Comparing with isOwn lets one loop serve both questions. With one own neighbour, two of
        // others and one unclaimed, the shares are 1/3 and 2/3.
        counted += (link->Player() == &player) == isOwn;
    }
    return owned ? float(counted) / float(owned) : 0;
}

// Where the target's units stand between the player's weakest and strongest territory; -1 when all are alike.
float PlaceBetweenExtremes(const Territory& target, const Player& player)
{
    TerritoryList own = player.countriesOwn();
    // The -1 keeps "no difference" apart from 0, which stands for the weakest territory. Callers
    // must handle it.
    if (own.empty()) return -1;
    auto [weakest, strongest] = std::ranges::minmax(own, {}, &Territory::Units);
    if (weakest->Units() == strongest->Units()) return -1;
    // With 2 units on the weakest and 10 on the strongest, a target with 4 gives 2 / 8 = 0.25. The
    // clamp covers a target outside the player's own land.
    return Maths::Clamp(float(target.Units() - weakest->Units()) / float(strongest->Units() - weakest->Units()), 0, 1);
}

// By how many units the enemies next to the territory exceed the player's land that they touch.
struct Margins {
    int smallest = 0, largest = 0;
    // Tells whether a margin was found yet. Without it the starting 0 would pass for the smallest
    // margin when all are positive.
    bool isAny = false;
};

Margins EnemyMargins(const Territory& country, const Player& player)
{
    Margins margins;
    for (const Territory* enemy : country.Links()) {
        if (!enemy->Player() || enemy->Player() == &player) continue;
        // Looks at all of the player's land next to this enemy, not just the given territory. An
        // enemy with 5 units beside own land with 2 and 4 gives a largest margin of 3 and a
        // smallest of 1.
        for (const Territory* own : enemy->Links()) {
            if (own->Player() != &player) continue;
            int margin = enemy->Units() - own->Units();
            margins.smallest = margins.isAny ? std::min(margins.smallest, margin) : margin;
            margins.largest = margins.isAny ? std::max(margins.largest, margin) : margin;
            margins.isAny = true;
        }
    }
    return margins;
}
} // namespace

float AIHelper::GetClaimContinentGain(const Region& continent, const Player& player)
{
    // Counts one more territory than the player holds, as if the claim were made: 2 of 5 gives
    // 0.6.
    return float(continent.GetTerritoryOwnedCount(&player) + 1) / float(continent.UnblockedTerritoryCount());
}

float AIHelper::GetClaimContinentBonus(const Region& continent)
{
    // Including this continent's own bonus keeps the share at 1 or below, and the check for 0
    // avoids a division by zero.
    int largest = std::max(MapManager::Map()->MaxContinentBonus(), continent.CaptureBonus());
    return largest ? float(continent.CaptureBonus()) / float(largest) : 0;
}

float AIHelper::GetClaimContinentSize(const Region& continent)
{
    int largest = 0;
    for (const Region* other : MapManager::Map()->Regions())
        largest = std::max(largest, other->UnblockedTerritoryCount());
    // Small continents score higher: with a largest of 12, one of 4 gives about 0.67 and the
    // largest itself 0.
    return 1 - float(continent.UnblockedTerritoryCount()) / float(largest);
}

float AIHelper::GetClaimNearSelf(const Territory& country, const Player& player)
{
    return OwnedLinkShare(country, player, true);
}

float AIHelper::GetClaimContinentBorder(const Territory& country, const Player& player)
{
    float highest = 0;
    for (const Territory* link : country.Links())
        if (link->Region() != country.Region())
            highest = std::max({highest, GetContinentOwnership(*country.Region(), player),
                                GetContinentOwnership(*link->Region(), player)});
    return highest;
}

float AIHelper::GetClaimNearEnemy(const Territory& country, const Player& player)
{
    return OwnedLinkShare(country, player, false);
}

float AIHelper::GetClaimNearUnclaimed(const Territory& country)
{
    // Without links the share would be 0 / 0.
    if (country.Links().empty()) return 0;
    return float(std::ranges::count_if(country.Links(), &Territory::IsUnclaimed)) / float(country.Links().size());
}

float AIHelper::GetClaimContinentSteal(const Region& continent, const Player& player)
{
    float highest = 0;
    for (const Player* other : GameManager::players)
        if (other != &player) highest = std::max(highest, GetClaimContinentGain(continent, *other));
    // Matters only when a rival would hold more than half after one more claim: 2 of 5 gives 0.6
    // and counts, 1 of 4 gives 0.5 and does not.
    return highest > 0.5f ? highest : 0;
}

float AIHelper::GetClaimDeploySpread(const Territory& target, const Player& player)
{
    float place = PlaceBetweenExtremes(target, player);
    // Without this check the -1 would turn into a score of 2.
    return place < 0 ? 0 : 1 - place;
}

float AIHelper::GetClaimDeployStack(const Territory& target, const Player& player)
{
    // Here the -1 simply becomes 0, so equal stacks give no reason to pile up.
    return std::max(0.0f, PlaceBetweenExtremes(target, player));
}

float AIHelper::GetClaimDeployCounter(const Territory& country, const Player& player)
{
    // The worst margin against the player counts, full at 4 units: 2 too few gives 0.5, and being
    // ahead everywhere gives 0.
    return country.CountEnemies() ? Maths::Clamp(float(EnemyMargins(country, player).largest) / 4, 0, 1) : 0;
}

float AIHelper::GetClaimDeploySufficient(const Territory& country, const Player& player)
{
    // The sign is turned to measure the player's best lead: a smallest margin of -3 gives 0.75.
    // Without enemies nearby the land is well enough held, hence 1.
    return country.CountEnemies() ? Maths::Clamp(float(-EnemyMargins(country, player).smallest) / 4, 0, 1) : 1;
}

float AIHelper::GetClaimDeployAbandon(const Territory& country, const Player& player)
{
    // The extra 1 for each territory lets land without units count and keeps the total above 0.
    // With 2 units here, 3 on an own neighbour and 4 on an enemy's, it is 1 - 7 / 12, about 0.42.
    int own = country.Units() + 1, all = own;
    for (const Territory* link : country.Links()) {
        all += link->Units() + 1;
        if (link->Player() == &player) own += link->Units() + 1;
    }
    return 1 - float(own) / float(all);
}
