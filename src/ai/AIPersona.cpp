/*
 * Scores the choices of an AI player by the character of its persona: claiming land, placing the
 * capital and deploying units. A territory's score starts from the sum of the mode's objectives,
 * takes in factors from AIHelper weighted by the persona's stats, and is returned normalized.
 * Helper(), Objectives() and Deployed() decide whose state is read, that of the player's
 * controller or that handed over by ServeAssistant. Initialize has to come first, since the
 * scoring relies on the player and the stats it sets.
 */
#include "ai/AIPersona.h"
#include "ai/AIController.h"
#include "ai/AIDeploy.h"
#include "ai/AIHelper.h"
#include "ai/AIObjectives.h"
#include "ai/devtools/AIDebugger.h"
#include "core/values/EnumUtil.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "match/players/Player.h"

void AIPersona::Initialize(Player& player)
{
    _player = &player;
    std::string name = EnumUtil::ToString(_type);
    // The name of the persona's type is the key, so each type in use needs an entry of that name
    // in the stats. Scoring dereferences what is found here.
    _stats = GameData::aiStats().Item(name);
    if (!_stats) Log::Error("[Persona] Could not find stats for persona " + name);
}

void AIPersona::ClearMemory(std::string_view key)
{
    // An unknown key changes nothing.
    if (const auto found = _memory.find(key); found != _memory.end()) _memory.erase(found);
}

// Only the addresses are kept, so all three objects must live as long as the persona is asked for
// scores.
void AIPersona::ServeAssistant(AIHelper& helper, AIObjectives& objectives, AIDeployed& deployed)
{
    _overrideHelper = &helper;
    _overrideObjectives = &objectives;
    _overrideDeployed = &deployed;
}

AIHelper& AIPersona::Helper() const
{
    // The override is checked first, so no controller is looked up while one is set. Without it
    // the player must already be known.
    return _overrideHelper ? *_overrideHelper : AIController::Of(*_player).helper();
}

AIObjectives& AIPersona::Objectives() const
{
    return _overrideObjectives ? *_overrideObjectives : AIController::Of(*_player).objectives();
}

const AIDeployed& AIPersona::Deployed() const
{
    return _overrideDeployed ? *_overrideDeployed : AIController::Of(*_player).deploy();
}

float AIPersona::GetClaimCountry(Territory& country)
{
    const Region& continent = *country.Region();
    AIScore score = Objectives().GetClaimCountry(country);
    AIDecisionRecord record("[GetClaimCountry]", country, score);
    score.Add("continentGain", AIHelper::GetClaimContinentGain(continent, *_player), _stats->claimContinentGain);
    score.Add("continentSteal", AIHelper::GetClaimContinentSteal(continent, *_player), _stats->claimContinentSteal);
    score.Add("continentBonus", AIHelper::GetClaimContinentBonus(continent), _stats->claimContinentBonus);
    score.Add("continentSize", AIHelper::GetClaimContinentSize(continent), _stats->claimContinentSize);
    score.Add("nearSelf", AIHelper::GetClaimNearSelf(country, *_player), _stats->claimNearSelf);
    score.Add("nearEnemy", AIHelper::GetClaimNearEnemy(country, *_player), _stats->claimNearEnemy);
    score.Add("nearUnclaimed", AIHelper::GetClaimNearUnclaimed(country), _stats->claimNearUnclaimed);
    score.Add("continentBorder", AIHelper::GetClaimContinentBorder(country, *_player), _stats->claimContinentBorder);
    score.AtLeast(1); // every free territory stays in the choice
    return score.Normalized();
}

// Places a unit on land already owned, so what speaks against a land is subtracted.
float AIPersona::GetClaimUnitsCountry(Territory& country)
{
    AIScore score = Objectives().GetClaimUnitsCountry(country);
    score.Add("continentBorder", AIHelper::GetClaimContinentBorder(country, *_player), _stats->claimContinentBorder);
    score.Add("spread", AIHelper::GetClaimDeploySpread(country, *_player), _stats->claimDeploySpread);
    score.Add("stack", AIHelper::GetClaimDeployStack(country, *_player), _stats->claimDeployStack);
    score.Add("continent", AIHelper::GetContinentOwnership(*country.Region(), *_player), _stats->claimDeployContinent);
    score.Add("counter", AIHelper::GetClaimDeployCounter(country, *_player), _stats->claimDeployCounter);
    score.Subtract("sufficient", AIHelper::GetClaimDeploySufficient(country, *_player), _stats->claimDeploySufficient);
    score.Subtract("abandon", AIHelper::GetClaimDeployAbandon(country, *_player), _stats->claimDeployAbandon);
    // Comes after the subtractions, which could otherwise push a land out of the choice.
    score.AtLeast(1);
    return score.Normalized();
}

float AIPersona::GetCapitalCountry(Territory& country)
{
    AIScore score = Objectives().GetCapitalCountry(country);
    AIDecisionRecord record("[GetCapitalCountry]", country, score);
    score.Add("continentOwnership", AIHelper::GetContinentOwnership(*country.Region(), *_player),
              _stats->capitalContinentOwnership);
    score.Add("neighbourStrength", AIHelper::GetNeighbourStrength(country), _stats->capitalNeighbourStrength);
    score.Add("power", Helper().GetCountryPower(country), _stats->capitalUnitCount);
    score.Subtract("enemyStrength", AIHelper::GetEnemyStrength(country), _stats->capitalEnemyStrength);
    // Unlike the claims there is no lower limit here, so a strong enemy nearby can cost a land all
    // that the other factors earned.
    return score.Normalized();
}

float AIPersona::GetDeployCountry(Territory& country, int unitsToDeploy)
{
    int enemies = country.CountEnemies();
    // Units are only useful at a front; a score of 0 takes the land out of the choice.
    if (enemies == 0) return 0;
    const AIHelper& helper = Helper();
    // Reckons with all the units going to this one land, less the one that must stay: 5 to deploy
    // onto 3 give 7 attackers.
    int unitsAttack = unitsToDeploy + country.Units() - 1;
    AIScore score = Objectives().GetDeployCountry(country);
    AIDecisionRecord record("[GetDeployCountry]", country, score);
    score.Add("superiorCards", helper.GetCardsSuperiorGoalOfEnemies(unitsAttack, country), _stats->cardBonus);
    score.Add("superiorContinent", helper.GetContinentSuperiorGoalOfEnemies(unitsAttack, country),
              _stats->continentBonus);
    score.Add("continentOwnership", AIHelper::GetContinentOwnership(*country.Region(), *_player),
              _stats->deployContinentOwnership);
    score.Add("borderWeakness", helper.GetBorderWeakness(country), _stats->deployBorderWeakness);
    score.Add("enemyStrength", AIHelper::GetEnemyStrength(country), _stats->deployEnemyStrength);
    score.Add("eliminatePlayer", AIHelper::GetChanceEliminatePlayerFrom(country), _stats->eliminatePlayer);
    score.Add("focusLeadingPlayer", helper.CalculateFocusLeadingPlayerSource(country), _stats->focusLeadingPlayer);

    // Units go to several fronts.
    if (Deployed().HasDeployedTo(country))
        score.value /= 1.5f;
    else if (Deployed().CountCoveredEnemies(country) == enemies)
        score.value /= 1.85f;
    // At most one of the two cuts applies. A land that already got units keeps two thirds of its
    // value; one whose enemies are all covered by earlier deployments keeps about 54 percent, so
    // 3.7 becomes 2. They must come after the last factor, or what is added later would escape
    // them.
    return score.Normalized();
}

float AIPersona::GetDeployUnitsAmount(int units)
{
    int inHand = _player->Units();
    // Up to three units go down at once. From four on the ideal is between half and two thirds of
    // the hand, rounded up: 10 in hand give 5 to 7. The divisor is drawn on each call, so the same
    // amount can score differently the next time.
    float ideal = inHand < 4 ? float(inHand) : std::ceil(float(inHand) / Random::Range(1.5f, 2.0f));
    AIScore score = Objectives().GetDeployUnitsAmount(units);
    // The weight is a plain 1 and not taken from the stats, so personas differ here only through
    // their objectives.
    score.Add("ideal", AIHelper::GetScoreTowardsIdeal(float(units), ideal), 1);
    return score.Normalized();
}

float AIPersona::ShouldDeployTradeCards(bool doTrade)
{
    // Trading always beats keeping the cards, whatever the hand or the stats say.
    return doTrade ? 1 : 0;
}
