/*
 * Scores decisions for characters whose behaviour goes beyond different weights. The neutral one
 * puts a condition before the scoring of AIPersona, the stacker replaces most of it with a few
 * fixed weights, and the zombie uses chance and a plain comparison of units. A result of 0 rules a
 * candidate out, so the conditions work as filters. Where a source and a target are chosen in
 * turn, their tests have to fit together, or a source is picked that has no target.
 */
#include "ai/AIPersonas.h"
#include "ai/AIHelper.h"
#include "ai/AIObjectives.h"
#include "ai/ZombieAIHelper.h"
#include "ai/devtools/AIDebugger.h"
#include "engine/base/Random.h"
#include "match/GameManager.h"
#include "match/board/Territory.h"
#include "match/players/Player.h"
#include <algorithm>

// Once everybody has attacked this player, each country passes, even one without enemies next to
// it.
bool NeutralAIPersona::FacesAttacker(const Territory& country) const
{
    return player().WasAttackedByAll() || std::ranges::any_of(country.Enemies(), [this](const Territory* enemy) {
               return player().WasAttackedBy(enemy->Player());
           });
}

float NeutralAIPersona::GetDeployCountry(Territory& country, int unitsToDeploy)
{
    return FacesAttacker(country) ? AIPersona::GetDeployCountry(country, unitsToDeploy) : 0;
}

float NeutralAIPersona::GetAttackSourceCountry(Territory& country)
{
    return FacesAttacker(country) ? AIPersona::GetAttackSourceCountry(country) : 0;
}

float NeutralAIPersona::GetAttackTargetCountry(Territory& source, Territory& country)
{
    // Asks about the owner of this very country, since a source that faces an attacker can also
    // border on peaceful players.
    bool isAttacker = player().WasAttackedByAll() || player().WasAttackedBy(country.Player());
    return isAttacker ? AIPersona::GetAttackTargetCountry(source, country) : 0;
}

float NeutralAIPersona::GetFortifyTargetCountry(Territory& source, Territory& country)
{
    return FacesAttacker(country) ? AIPersona::GetFortifyTargetCountry(source, country) : 0;
}

std::optional<AI::Persona> StackerAIPersona::EndTurn()
{
    int others = 0;
    for (const Player* other : GameManager::players)
        if (other != &player()) others += other->totalUnits();
    // A tie is not enough: 30 units against 12 and 18 change nothing, 31 do.
    if (player().totalUnits() <= others) return {};
    // Stored before the change, so that the next persona can find out what this one was.
    SetMemory(originalPersona, Type());
    return AI::Persona::aggressive;
}

void StackerAIPersona::AddPlace(AIScore& score, const Territory& country, float powerWeight) const
{
    score.Add("power", Helper().GetCountryPower(country), powerWeight);
    score.Add("enemyStrength", AIHelper::GetEnemyStrength(country), 1);
    score.Add("borderWeakness", Helper().GetBorderWeakness(country), 1);
}

float StackerAIPersona::GetDeployCountry(Territory& country, int)
{
    AIScore score = Objectives().GetDeployCountry(country);
    AIDecisionRecord record("[GetDeployCountry]", country, score);
    AddPlace(score, country, 3);
    // Takes away as much as a power of 1 earns: inland, a power of 0.8 adds 2.4 and loses 3.
    if (!country.CountEnemies()) score.Subtract("noEnemies", 1, 3);
    return score.Normalized();
}

float StackerAIPersona::GetDeployUnitsAmount(int units)
{
    // The comparison becomes 1 or 0, so only placing everything at once is acceptable.
    return units == player().Units();
}

// Alliances play no part here; the inherited GetAttackTargetCountry still refuses allies as
// targets.
float StackerAIPersona::GetAttackSourceCountry(Territory& country)
{
    float success = AIHelper::GetBattleSuccessMax(country);
    if (success < AttackSuccessThreshold()) return 0;
    AIScore score = Objectives().GetAttackSourceCountry(country);
    AIDecisionRecord record("[GetAttackSourceCountry]", country, score);
    score.Add("power", Helper().GetCountryPower(country), 1);
    score.Add("battleSuccess", success, 1);
    score.Deduct("turnsLimit", Helper().GetAttackTurnsLimit(0.45f, 3));
    return score.Normalized();
}

AIPersona::AmountScore StackerAIPersona::GetAttackMoveUnitsAmount(int, int maxUnits, Territory&, Territory&)
{
    // The whole stack moves on, as any smaller amount scores 0.
    return [maxUnits](int amount) { return amount == maxUnits; };
}

float StackerAIPersona::GetFortifySourceCountry(Territory& country)
{
    // The strongest place that these units can join.
    float joined = 0;
    const Territory* strongest = nullptr;
    for (const Territory* other : AIHelper::GetCountriesConnected(&country, false)) {
        float power = Helper().GetCountryPower(*other);
        // Of equally strong countries the first one stays, and without any power above 0 there is
        // no strongest.
        if (power <= joined) continue;
        joined = power;
        strongest = other;
    }
    AIScore score = Objectives().GetFortifySourceCountry(country);
    AIDecisionRecord record("[GetFortifySourceCountry]", country, score);
    score.Add("power", Helper().GetCountryPower(country), 1);
    score.Add("joined", joined, 5);
    // Cancels the gain if the strongest place has no enemies, but the 5 stays in the maximum. The
    // source thus ends with a lower share than if the factor had never been added.
    if (strongest && !strongest->CountEnemies()) score.Subtract("joined", joined, 5);
    return score.Normalized();
}

float StackerAIPersona::GetFortifyTargetCountry(Territory& source, Territory& country)
{
    if (!country.CountEnemies()) return 0;
    AIScore there = Objectives().GetFortifyTargetCountry(source, country), here = there;
    AddPlace(there, country, 1.8f);
    AddPlace(here, source, 1.8f);
    // Only a source with enemies is compared with the target. Units without enemies may leave for
    // any border, even one that scores less than their own place.
    return there.value <= here.value && source.CountEnemies() ? 0 : there.Normalized();
}

AIPersona::AmountScore StackerAIPersona::GetFortifyMoveUnitsAmount(Territory& source, Territory&)
{
    return [all = source.Units() - 1](int amount) { return amount == all; };
}

float ZombieAIPersona::GetClaimCountry(Territory&)
{
    return Random::Share();
}

float ZombieAIPersona::GetClaimUnitsCountry(Territory&)
{
    return Random::Share();
}

float ZombieAIPersona::GetAttackSourceCountry(Territory& country)
{
    // The halving drops the remainder: 7 units attack up to 3, and a single unit attacks only an
    // empty country. GetAttackTargetCountry repeats this test, so a chosen source has at least one
    // target.
    return std::ranges::any_of(country.Enemies(), [&](const Territory* enemy) {
        return !enemy->IsBlocker() && enemy->Units() <= country.Units() / 2;
    });
}

float ZombieAIPersona::GetAttackTargetCountry(Territory& source, Territory& country)
{
    return !country.IsBlocker() && country.Units() <= source.Units() / 2;
}

AIPersona::AmountScore ZombieAIPersona::GetAttackMoveUnitsAmount(int minUnits, int maxUnits, Territory&, Territory&)
{
    int sum = minUnits + maxUnits;
    bool isFew = ZombieAIHelper::IsZombieAttackScenario();
    // Normally the larger amount scores higher. In the scenario the order is reversed: with 2 to 6
    // units, 2 scores 6 and 6 scores 2.
    return [sum, isFew](int amount) { return float(isFew ? sum - amount : amount); };
}
