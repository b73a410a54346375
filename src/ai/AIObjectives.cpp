/*
 * Turns the goals of a game mode into scores for the decisions of an AI player. SetupForMode fills
 * the list of objectives, and each question put to AIObjectives is then passed to every objective
 * in it and the answers are added up. An objective answers with what the candidate earns and the
 * most it could earn, both scaled by its weight; a step it does not override adds an empty score.
 * Until SetupForMode has run, and in modes without a goal, the list is empty and the sums are too.
 */
#include "ai/AIObjectives.h"
#include "ai/AIHelper.h"
#include "match/GameManager.h"
#include "match/modes/GameModes.h"
#include <algorithm>

// A capital among the direct enemies gives 1 and ends the search. Only then, and if asked for, are
// the neighbours of those enemies searched, for 0.25.
float CapitalAttackAIObjective::GetCapitalNeighbourRatio(const Territory& country, bool includeDeepLink) const
{
    TerritoryList enemies = country.Enemies();
    if (std::ranges::any_of(enemies, &Territory::IsCapital)) return CapitalNeighbourValue;
    bool isDeep = includeDeepLink && std::ranges::any_of(enemies, [this](const Territory* enemy) {
                      return std::ranges::any_of(enemy->Links(), [this](const Territory* link) {
                          // The owner is checked because the lands next to an enemy may include
                          // the player's own capital, which is no prize.
                          return link->IsCapital() && link->Player() != &_player;
                      });
                  });
    return isDeep ? CapitalNeighbourDeepValue : 0;
}

AIScore CapitalAttackAIObjective::GetDeployCountry(Territory& country) const
{
    return Score(GetCapitalNeighbourRatio(country, true));
}

AIScore CapitalAttackAIObjective::GetAttackSourceCountry(Territory& country) const
{
    // A capital earns nothing as a source, so this goal never argues for attacking out of it.
    return Score(country.IsCapital() ? 0 : GetCapitalNeighbourRatio(country, true));
}

// A capital earns the full weight, a land that has one among its enemies a quarter as a step on
// the way. With a weight of 8 that is 8 and 2, each out of 8.
AIScore CapitalAttackAIObjective::GetAttackTargetCountry(Territory& source, Territory& country) const
{
    if (source.IsCapital()) return Score(0);
    if (country.IsCapital()) return Score(CapitalNeighbourValue);
    return Score(GetCapitalNeighbourRatio(country, false) > 0 ? CapitalNeighbourDeepValue : 0);
}

AIScore CapitalDefenceAIObjective::GetFortifySourceCountry(Territory& country) const
{
    // Negative on purpose of the sum: with a weight of 4 the capital gets -2 out of 4, which
    // counts against taking units from it.
    if (country.IsCapital()) return Score(-0.5f);
    // The bool becomes 1 or 0: a land earns the weight only if a capital is among the lands
    // connected to it.
    return Score(std::ranges::any_of(AIHelper::GetCountriesConnected(&country, false), &Territory::IsCapital));
}

namespace {
// Null in any other mode, so callers must check before using it.
const Player* GetLeader()
{
    const auto* mode = GameManager::GetMode<RapidPercentageMode>();
    return mode ? mode->GetLeaderPlayer() : nullptr;
}
} // namespace

float RapidPercentageAIObjective::GetLeadingPlayerRatio(const Territory& country) const
{
    const Player* leader = GetLeader();
    if (!leader || leader == &_player || country.Player() != leader) return 0;
    // Rises in a straight line from 0 at half of the map to 1 at BASE_PERCENTAGE. Were that 0.7, a
    // share of 0.6 would give 0.5. There is no upper cap, so past the base it exceeds 1.
    return std::max(0.0f, (leader->countriesOwnPercentage() - 0.5f) / (RapidPercentageMode::BASE_PERCENTAGE - 0.5f));
}

AIScore RapidPercentageAIObjective::GetAttackSourceCountry(Territory& country) const
{
    const Player* leader = GetLeader();
    // The leader has nobody to catch, so this goal leaves his choice to the other factors.
    if (!leader || leader == &_player) return Score(0);
    // One neighbour of the leader gives a third of the 0.4, three or more give all of it.
    auto count = std::ranges::count(country.Enemies(), leader, &Territory::Player);
    return Score(0.4f * std::min(float(count) / 3, 1.0f) + 0.6f * GetLeadingPlayerRatio(country));
}

AIScore RapidPercentageAIObjective::GetAttackTargetCountry(Territory&, Territory& country) const
{
    return Score(GetLeadingPlayerRatio(country));
}

AIScore ZombieFocusAIObjective::GetAttackSourceCountry(Territory& country) const
{
    TerritoryList enemies = country.Enemies();
    auto zombies = std::ranges::count_if(enemies, &Territory::IsOfHorde);
    // Two of the horde among four enemies give 0.5. The check for zombies also avoids 0 / 0 when
    // there are no enemies.
    return Score(zombies ? float(zombies) / float(enemies.size()) : 0);
}

AIScore ZombieFocusAIObjective::GetAttackTargetCountry(Territory&, Territory& country) const
{
    // Not built with Score(), because the most is a third of the weight here too: with a weight of
    // 6, a land of the horde gets 2 out of 2 and another 0 out of 2.
    return {country.IsOfHorde() ? _weight / 3 : 0, _weight / 3};
}

void AIObjectives::SetupForMode(Player& player, const DAIStats& stats)
{
    // Without this a second call would stack the new goals on those of the last match.
    Clear();
    switch (GameManager::gameMode) {
    case eGameMode::RapidPercentage:
        _current.push_back(std::make_unique<RapidPercentageAIObjective>(player, stats.objectiveRapidPercentage));
        break;
    case eGameMode::ZombieApocalypse:
        _current.push_back(std::make_unique<ZombieFocusAIObjective>(player, stats.objectiveZombieFocus));
        break;
    case eGameMode::CapitalConquest:
        // Both goals speak in this mode, each with its own weight, and both have a say on where to
        // deploy.
        _current.push_back(std::make_unique<CapitalDefenceAIObjective>(player, stats.objectiveCapitalDefence));
        _current.push_back(std::make_unique<CapitalAttackAIObjective>(player, stats.objectiveCapitalAttack));
        break;
    default:
        break;
    }
}

AIScore AIObjectives::GetClaimCountry(Territory& country) const
{
    // The call goes through a pointer to a virtual member, so naming the base method still reaches
    // the override of each objective.
    return Sum(&AIObjective::GetClaimCountry, country);
}

AIScore AIObjectives::GetClaimUnitsCountry(Territory& country) const
{
    return Sum(&AIObjective::GetClaimUnitsCountry, country);
}

AIScore AIObjectives::GetCapitalCountry(Territory& country) const
{
    return Sum(&AIObjective::GetCapitalCountry, country);
}

AIScore AIObjectives::GetDeployCountry(Territory& country) const
{
    return Sum(&AIObjective::GetDeployCountry, country);
}

AIScore AIObjectives::GetDeployUnitsAmount(int units) const
{
    // Sum takes its candidates by non-const reference, so it needs a named variable such as units
    // and not a bare number.
    return Sum(&AIObjective::GetDeployUnitsAmount, units);
}

AIScore AIObjectives::GetAttackSourceCountry(Territory& country) const
{
    return Sum(&AIObjective::GetAttackSourceCountry, country);
}

AIScore AIObjectives::GetAttackTargetCountry(Territory& source, Territory& country) const
{
    // Both arguments are territories, so the compiler would not notice a swap: the source always
    // comes first.
    return Sum(&AIObjective::GetAttackTargetCountry, source, country);
}

AIScore AIObjectives::GetAttackMoveUnitsAmount(Territory& source, Territory& target, int amount) const
{
    return Sum(&AIObjective::GetAttackMoveUnitsAmount, source, target, amount);
}

AIScore AIObjectives::GetFortifySourceCountry(Territory& country) const
{
    return Sum(&AIObjective::GetFortifySourceCountry, country);
}

AIScore AIObjectives::GetFortifyTargetCountry(Territory& source, Territory& country) const
{
    return Sum(&AIObjective::GetFortifyTargetCountry, source, country);
}

AIScore AIObjectives::GetFortifyMoveUnitsAmount(Territory& source, Territory& target, int amount) const
{
    return Sum(&AIObjective::GetFortifyMoveUnitsAmount, source, target, amount);
}
