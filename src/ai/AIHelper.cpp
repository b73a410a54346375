/*
 * Reads the board for the AI's decisions and sets how strictly each difficulty picks among scored
 * candidates. GetPickIndex and GetFallbackRatio both draw on the table in StrengthOf, and
 * GetChoice combines them. Most of the rest are queries that walk the map afresh at each call and
 * store nothing, so their results are out of date once land or units change. Lists keep the map's
 * order unless they are sorted, and stable sorts keep it among equals.
 */
#include "ai/AIHelper.h"
#include "ai/AIController.h"
#include "engine/base/Maths.h"
#include "match/GameManager.h"
#include "match/board/CountryUnitComparer.h"
#include "match/board/Map.h"
#include "match/board/MapManager.h"
#include "match/players/Player.h"
#include <map>
#include <numeric>

namespace {
struct Strength {
    // pickPosition is the place in the ranking, from 0 for the last to 1 for the best.
    // fallbackRatio is the share of the best score that the pick must exceed.
    float pickPosition, fallbackRatio;
};

constexpr Strength StrengthOf(AI::Difficulty difficulty)
{
    switch (difficulty) {
    case AI::Difficulty::beginner:
        return {0.2f, 0.05f};
    case AI::Difficulty::easy:
        return {0.4f, 0.25f};
    case AI::Difficulty::medium:
        return {0.6f, 0.35f};
    case AI::Difficulty::hard:
        return {0.8f, 0.45f};
    case AI::Difficulty::expert:
        return {1.0f, 0.5f};
    }
    // Reached only by a value outside the enum, which then picks the last candidate.
    return {0.0f, 0.5f};
}
} // namespace

AI::Difficulty AIHelper::Difficulty() const
{
    return _overrideDifficulty ? *_overrideDifficulty : _player.currentAI()->GetDifficulty();
}

const AIPersona& AIHelper::Persona() const
{
    // Without an override the player must have an AI, as Of dereferences it.
    return _overridePersona ? *_overridePersona : AIController::Of(_player).persona();
}

void AIHelper::Override(const AIPersona& persona, AI::Difficulty difficulty)
{
    // Only the address is kept, so the persona must live as long as this helper uses it. The
    // difficulty is copied.
    _overridePersona = &persona;
    _overrideDifficulty = difficulty;
}

int AIHelper::GetPickIndex(AI::Difficulty difficulty, int count)
{
    // With 10 candidates a beginner gets 0.8 * 9 = 7.2, so index 7, and an expert gets 0. The
    // count must be at least 1, which GetChoice ensures by returning early when nothing scored.
    float place = (1 - StrengthOf(difficulty).pickPosition) * float(count - 1);
    return std::clamp(int(std::floor(place)), 0, count - 1);
}

float AIHelper::GetFallbackRatio(AI::Difficulty difficulty)
{
    return StrengthOf(difficulty).fallbackRatio;
}

float AIHelper::ScoreItems(std::initializer_list<Item> items)
{
    float sum = 0, weights = 0;
    for (const Item& item : items) {
        sum += item.value * item.weight;
        weights += std::nearbyint(item.weight);
    }
    return sum / weights;
}

float AIHelper::CutOff(float value, float cutOff)
{
    // With a cut-off of 0.5, a value of 0.75 becomes 0.25 / 0.5 = 0.5. The cut-off must be below
    // 1.
    return value < cutOff ? 0 : Maths::Clamp((value - cutOff) / (1 - cutOff), 0, 1);
}

float AIHelper::GetScoreTowardsIdeal(float value, float ideal)
{
    // Misses count alike on both sides: for an ideal of 4, both 3 and 5 give 0.75. From twice the
    // ideal on it is 0. The ideal must not be 0.
    return 1 - Maths::Clamp(std::abs(value - ideal) / ideal, 0, 1);
}

std::vector<int> AIHelper::GetIterativeArray(int start, int end)
{
    // From 3 to 5 gives 3, 4, 5. An end below the start gives an empty list instead of a negative
    // size.
    std::vector<int> numbers(std::size_t(std::max(0, end - start + 1)));
    std::iota(numbers.begin(), numbers.end(), start);
    return numbers;
}

bool AIHelper::IsClaimableTerritories()
{
    return MapManager::Map()->UnclaimedCountryCount() > 0;
}

TerritoryList AIHelper::GetClaimableTerritories()
{
    return TerritoryList::Of(MapManager::Map()->UnclaimedCountries());
}

TerritoryList AIHelper::GetCountries(const Player& player, int minUnitsOnCountry, bool deployableOnly)
{
    TerritoryList countries;
    for (Territory* country : MapManager::Map()->Territories()) {
        if (country->Player() != &player || country->IsBlocker() || country->Units() < minUnitsOnCountry) continue;
        if (!deployableOnly || !country->IsMaxTroops()) countries.push_back(country);
    }
    return countries;
}

TerritoryList AIHelper::GetCountriesConnected(Territory* country, bool deployableOnly)
{
    TerritoryList connected = MapManager::GetConnectedCountries(country);
    // The starting territory is dropped, so callers get just the others.
    std::erase_if(connected,
                  [&](const Territory* one) { return one == country || (deployableOnly && one->IsMaxTroops()); });
    return connected;
}

TerritoryList AIHelper::GetCountriesByTroops() const
{
    TerritoryList countries = GetCountries();
    std::ranges::stable_sort(countries, CountryUnitComparer::Descending);
    return countries;
}

Territory* AIHelper::GetCountryHighestTroops(const Player& player)
{
    Territory* strongest = nullptr;
    for (Territory* country : MapManager::Map()->Territories()) {
        if (country->Player() != &player || country->IsBlocker()) continue;
        // On a tie the first in map order stays. Land with no units never qualifies, so the result
        // can be null.
        if (country->Units() > (strongest ? strongest->Units() : 0)) strongest = country;
    }
    return strongest;
}

TerritoryList AIHelper::GetNeighbourOwnedCountries(const Player& player, const Territory& country)
{
    return country.FortifyCountries(&player);
}

Territory* AIHelper::GetWeakestNeighbourOwnedCountry(const Player& player, const Territory& country)
{
    TerritoryList own = GetNeighbourOwnedCountries(player, country);
    auto weakest = std::ranges::min_element(own, {}, &Territory::Units);
    // Null when no neighbour belongs to the player.
    return weakest == own.end() ? nullptr : *weakest;
}

int AIHelper::GetMoveableUnits(const Player& player)
{
    int units = 0;
    // One unit has to stay behind on each territory, so land with a single unit adds 0.
    for (const Territory* country : GetCountries(player, 1, false)) units += country->Units() - 1;
    return units;
}

bool AIHelper::CanAttack(const Player& player)
{
    // An attack needs a second unit, as one stays behind, and an enemy next door.
    return std::ranges::any_of(GetCountries(player, 2, false), &Territory::CountEnemies);
}

bool AIHelper::GetDesperateMode() const
{
    return _player.countriesConquered.empty();
}

float AIHelper::GetContinentOwnership(const Region& continent, const Player& player)
{
    return float(continent.GetTerritoryOwnedCount(&player)) / float(continent.UnblockedTerritoryCount());
}

float AIHelper::GetContinentOwnership(const Player& player)
{
    return HighestOfOwn(player,
                        [&](const Territory& country) { return GetContinentOwnership(*country.Region(), player); });
}

std::vector<AIParam<Region*>> AIHelper::GetContinentOwnerships(const Player& player)
{
    std::vector<AIParam<Region*>> shares;
    for (Region* continent : MapManager::Map()->Regions())
        shares.push_back({continent, GetContinentOwnership(*continent, player)});
    // Equal shares stay in map order, so the ranking is the same each time.
    std::ranges::stable_sort(shares, std::greater(), &AIParam<Region*>::score);
    return shares;
}

Player* AIHelper::GetContinentStrongestPlayer(const Region* continent)
{
    // Without a continent the first player stands in, or null when there are no players.
    if (!continent) return GameManager::players.empty() ? nullptr : GameManager::players.front();
    std::map<Player*, int> owned;
    Player* strongest = nullptr; // who was the first to hold so many
    int most = 0;
    for (const Territory* country : continent->UnblockedTerritories()) {
        Player* owner = country->Player();
        // Only a count above the highest so far takes the lead, so a tie goes to whoever reached
        // it first. With owners A, B, B, A the result is B, since A's second territory only draws
        // level.
        if (!owner || ++owned[owner] <= most) continue;
        strongest = owner;
        most = owned[owner];
    }
    return strongest;
}
