/*
 * Creates the goals that belong to the mode of the match and adds up their opinions on a
 * candidate. Each question goes to Sum as a pointer to a virtual method, so the goal's own
 * override answers, or the default score of AIObjective if it has none. In modes without goals the
 * sum stays a default score.
 */
#include "ai/objectives/AIObjectives.h"
#include "ai/objectives/CapitalAttackAIObjective.h"
#include "ai/objectives/CapitalDefenceAIObjective.h"
#include "ai/objectives/RapidPercentageAIObjective.h"
#include "ai/objectives/ZombieFocusAIObjective.h"
#include "match/GameManager.h"

void AIObjectives::SetupForMode(Player& player, const DAIStats& stats)
{
    // Goals of an earlier setup would otherwise go on adding their scores.
    Clear();
    switch (GameManager::gameMode) {
    case eGameMode::RapidPercentage:
        _current.push_back(std::make_unique<RapidPercentageAIObjective>(player, stats.objectiveRapidPercentage));
        break;
    case eGameMode::ZombieApocalypse:
        _current.push_back(std::make_unique<ZombieFocusAIObjective>(player, stats.objectiveZombieFocus));
        break;
    case eGameMode::CapitalConquest:
        // Both goals answer the same questions and their scores add up, each with its own weight.
        _current.push_back(std::make_unique<CapitalDefenceAIObjective>(player, stats.objectiveCapitalDefence));
        _current.push_back(std::make_unique<CapitalAttackAIObjective>(player, stats.objectiveCapitalAttack));
        break;
    default:
        break;
    }
}

AIScore AIObjectives::GetDeployCountry(Territory& country) const
{
    return Sum(&AIObjective::GetDeployCountry, country);
}

AIScore AIObjectives::GetAttackSourceCountry(Territory& country) const
{
    return Sum(&AIObjective::GetAttackSourceCountry, country);
}

AIScore AIObjectives::GetAttackTargetCountry(Territory& source, Territory& country) const
{
    // The source goes first and the candidate second, as in the methods of AIObjective.
    return Sum(&AIObjective::GetAttackTargetCountry, source, country);
}

AIScore AIObjectives::GetFortifySourceCountry(Territory& country) const
{
    return Sum(&AIObjective::GetFortifySourceCountry, country);
}

AIScore AIObjectives::GetFortifyTargetCountry(Territory& source, Territory& country) const
{
    return Sum(&AIObjective::GetFortifyTargetCountry, source, country);
}
