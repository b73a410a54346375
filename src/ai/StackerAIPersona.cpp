/*
 * Scores places so that units gather where the player is already strong and still has enemies next
 * to it. Deployment and fortifying share one rating of a place, and the amount scores accept
 * nothing but the largest move. At the end of a turn the persona may ask to be replaced by the
 * aggressive one.
 */
#include "ai/StackerAIPersona.h"
#include "ai/AIHelper.h"
#include "ai/objectives/AIObjectives.h"
#include "match/GameManager.h"
#include "match/Territory.h"

std::optional<AI::Persona> StackerAIPersona::EndTurn()
{
    int others = 0;
    for (const Player* other : GameManager::players)
        if (other != &player()) others += other->totalUnits();
    // A tie is not enough: 30 units against 10 and 20 keep stacking, 31 switch. An empty result
    // means no change.
    if (player().totalUnits() <= others) return {};
    // Remembers which persona the switch started from.
    originalPersona = Type();
    return AI::Persona::aggressive;
}

void StackerAIPersona::AddPlace(AIScore& score, const Territory& country, float powerWeight) const
{
    score.Add(Helper().GetCountryPower(country), powerWeight);
    score.Add(AIHelper::GetEnemyStrength(country), 1);
    score.Add(Helper().GetBorderWeakness(country), 1);
}

float StackerAIPersona::GetDeployCountry(Territory& country, int)
{
    AIScore score = Objectives().GetDeployCountry(country);
    AddPlace(score, country, 3);
    // A stack without enemies around it has nothing to attack.
    if (!country.CountEnemies()) score.Subtract(1, 3);
    return score.Normalized();
}

float StackerAIPersona::GetDeployUnitsAmount(int units)
{
    // All or nothing: with 7 units in hand, 7 scores 1 and 6 scores 0.
    return units == player().Units();
}

float StackerAIPersona::GetAttackSourceCountry(Territory& country)
{
    float success = AIHelper::GetBattleSuccessMax(country);
    // Not even the best fight from here reaches the threshold, so the other terms don't matter.
    if (success < AttackSuccessThreshold()) return 0;
    AIScore score = Objectives().GetAttackSourceCountry(country);
    score.Add(Helper().GetCountryPower(country), 1);
    score.Add(success, 1);
    score.Subtract(Helper().GetAttackTurnsLimit(0.45f, 3), 1);
    return score.Normalized();
}

AIPersona::AmountScore StackerAIPersona::GetAttackMoveUnitsAmount(int, int maxUnits, Territory&, Territory&)
{
    // Captured by value, since the scorer is called after this method has returned.
    return [maxUnits](int amount) { return amount == maxUnits; };
}

float StackerAIPersona::GetFortifySourceCountry(Territory& country)
{
    // The strongest place that these units can join.
    float joined = 0;
    const Territory* strongest = nullptr;
    for (const Territory* other : AIHelper::GetCountriesConnected(&country, false)) {
        float power = Helper().GetCountryPower(*other);
        // Equal powers keep the first one found, and a power of 0 leaves no strongest place.
        if (power <= joined) continue;
        joined = power;
        strongest = other;
    }
    AIScore score = Objectives().GetFortifySourceCountry(country);
    score.Add(Helper().GetCountryPower(country), 1);
    score.Add(joined, 5);
    // Counts against the move if the strongest place has no enemies, because as a target it would
    // score 0 below.
    if (strongest && !strongest->CountEnemies()) score.Subtract(joined, 5);
    return score.Normalized();
}

float StackerAIPersona::GetFortifyTargetCountry(Territory& source, Territory& country)
{
    if (!country.CountEnemies()) return 0;
    // Both start from the same objective score, so the comparison rests on the places alone.
    AIScore there = Objectives().GetFortifyTargetCountry(source, country), here = there;
    AddPlace(there, country, 1.8f);
    AddPlace(here, source, 1.8f);
    // Units at a border stay unless the target rates higher; units without enemies nearby may go
    // to a weaker place too.
    return there.value <= here.value && source.CountEnemies() ? 0 : there.Normalized();
}

AIPersona::AmountScore StackerAIPersona::GetFortifyMoveUnitsAmount(Territory& source, Territory&)
{
    // One unit has to stay behind.
    return [all = source.Units() - 1](int amount) { return amount == all; };
}
