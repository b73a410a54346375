/*
 * Holds the numbers behind the horde's growth and its outbreaks, graded by difficulty. Growth is
 * worked out per territory, then scaled or replaced by a fixed amount according to how the horde
 * compares with the living. Outbreaks have a chance that shrinks as the horde spreads, and aim at
 * strong territories of players who can spare one.
 */
#include "ai/ZombieAIHelper.h"
#include "data/DGame.h"
#include "dice/gameRandom/ToolsRandom.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/CountryUnitComparer.h"
#include "match/board/Map.h"
#include "match/board/MapManager.h"
#include "match/host/MatchDebug.h"

namespace {
// Filled by position in LevelOf, so the order of the fields matters. The limits are shares of the
// living units, from high to low.
struct Level {
    float limitHigh, limitMiddle, limitLow;
    float growthCap, growthBase, growthPerRound, growthShare;
    float outbreakFloor, outbreakStep;
};

constexpr Level LevelOf(AI::Difficulty difficulty)
{
    switch (difficulty) {
    case AI::Difficulty::beginner:
    case AI::Difficulty::easy:
        return {0.6f, 0.5f, 0.4f, 0.75f, 0.3f, 0.05f, 0.4f, 0, 0.2f};
    case AI::Difficulty::medium:
        break;
    case AI::Difficulty::hard:
        return {0.9f, 0.8f, 0.7f, 1.25f, 0.5f, 0.1f, 0.55f, 0.05f, 0.1f};
    case AI::Difficulty::expert:
        return {1.2f, 1, 0.7f, 1.5f, 0.6f, 0.15f, 0.6f, 0.05f, 0.05f};
    }
    // Medium, and also the answer for a value without a case.
    return {0.7f, 0.6f, 0.5f, 1, 0.4f, 0.075f, 0.5f, 0, 0.15f};
}

struct BoardUnits {
    int zombies = 0, all = 0;
    int Living() const { return all - zombies; }
};

BoardUnits CountUnits()
{
    BoardUnits units;
    for (const Territory* country : MapManager::Map()->UnblockedCountries()) {
        // Land without an owner counts for neither side.
        if (!country->Player()) continue;
        units.all += country->Units();
        if (country->IsOfHorde()) units.zombies += country->Units();
    }
    return units;
}
} // namespace

bool ZombieAIHelper::IsZombieAttackScenario()
{
    return GameManager::gameData && GameManager::gameData->id == "scenario_zombieAttack";
}

int ZombieAIHelper::GetShouldLimitUnitAmount()
{
    constexpr int patience = 100; // rounds; whoever still holds out would be its equal for ever
    if (IsZombieAttackScenario() || GameManager::currentRound >= patience) return 0;
    Level level = LevelOf(Difficulty());
    BoardUnits units = CountUnits();
    auto exceeds = [&](float share) { return units.zombies > Maths::RoundToEven(share * float(units.Living())); };
    // Tested from the highest share down, as a horde above that exceeds the others too. On medium
    // with 100 living units, 71 zombies give 1, 65 give 2, 55 give 3, and 50 grow normally.
    return exceeds(level.limitHigh) ? 1 : exceeds(level.limitMiddle) ? 2 : exceeds(level.limitLow) ? 3 : 0;
}

float ZombieAIHelper::GetCountryUnitAmount(Territory& country)
{
    Level level = LevelOf(Difficulty());
    // On medium, round 4 gives 0.4 + 4 * 0.075 = 0.7, so 5 units grow by 3.5, rounded up to 4. The
    // cap of 1 is reached in round 8.
    float growth =
        std::min(level.growthBase + level.growthPerRound * float(GameManager::currentRound), level.growthCap);
    return std::ceil(growth * float(country.Units()));
}

float ZombieAIHelper::GetCountryUnitFactor(float totalUnitAmount)
{
    if (IsZombieAttackScenario()) return 0.3f + 0.1f * float(GameManager::currentRound);
    float share = LevelOf(Difficulty()).growthShare;
    BoardUnits units = CountUnits();
    // Growth that is small next to the whole board is left as it is.
    if (totalUnitAmount / float(units.all) < share) return 1;
    // On medium with 60 living units out of 100, this gives 30 / 100 = 0.3.
    return std::ceil(share * float(units.Living())) / float(units.all);
}

bool ZombieAIHelper::CheckOutbreak()
{
    // The debug switch overrides every condition below.
    if (MatchHost::debug.isZombieAlwaysOutbreak) return true;
    if (GameManager::currentRound <= 0 || IsZombieAttackScenario()) return false;
    // The horde is one of the remaining players until it is defeated, so it is taken out of the
    // count.
    int living = GameManager::game()->RemainingPlayerCount() - (_player.isDefeated() ? 0 : 1);
    if (living < 2 || _player.countriesOwnPercentage() > 0.25f) return false;
    Level level = LevelOf(Difficulty());
    // On medium, 3 territories give 0.75 - 4 * 0.15 = 0.15. With 5 the result is negative and the
    // floor of 0 rules an outbreak out; hard and expert keep a chance of 0.05.
    float chance = 0.75f - level.outbreakStep * float(_player.CountriesOwnCount() + 1);
    return Random::Range(0.0f, 1.0f) < std::max(chance, level.outbreakFloor);
}

std::vector<Territory*> ZombieAIHelper::GetInitialOutbreakTargets()
{
    std::vector<Territory*> targets;
    if (GameManager::gameMode != eGameMode::ZombieApocalypse) return targets;
    for (const Player* player : GameManager::players)
        if (player != &_player)
            if (Territory* target = ToolsRandom::Random(player->countriesOwn())) targets.push_back(target);
    return targets;
}

Territory* ZombieAIHelper::GetOutbreakTarget()
{
    constexpr std::size_t strongest = 10;
    TerritoryList targets;
    for (Territory* country : MapManager::Map()->UnblockedCountries()) {
        const Player* owner = country->Player();
        // An outbreak must not take a player's last territory.
        if (owner && owner != &_player && owner->CountriesOwnCount() > 1) targets.push_back(country);
    }
    std::ranges::stable_sort(targets, CountryUnitComparer::Descending);
    // Cut before the filter below, so a fresh target also comes from the ten strongest.
    if (targets.size() > strongest) targets.resize(strongest);

    TerritoryList fresh = targets;
    std::erase_if(fresh, [this](const Territory* target) { return IsOutbreakAffected(*target->Player()); });
    // If all candidates belong to players already affected, they are allowed again.
    return Random::Element(fresh.empty() ? targets : fresh);
}
