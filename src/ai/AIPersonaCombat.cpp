// The decisions about attacks and the move that ends a turn.
#include "ai/AIHelper.h"
#include "ai/AIObjectives.h"
#include "ai/AIPersona.h"
#include "ai/devtools/AIDebugger.h"
#include "engine/base/Maths.h"
#include "match/GameManager.h"
#include "match/board/Territory.h"

// The stats hold percentages, so 65 becomes 0.65, and the clamp keeps the result comparable with a
// chance of winning. Source and target choice both ask here, which holds them to the same bar.
float AIPersona::AttackSuccessThreshold() const
{
    float percent =
        Helper().GetDesperateMode() ? _stats->attackSuccessDesperateThreshold : _stats->attackSuccessThreshold;
    return Maths::Clamp(percent / 100, 0, 1);
}

// The bolder the character, the less a likely win earns: risky 30 leaves a weight of 70, where a
// success of 0.8 adds 56 points.
float AIPersona::BattleSuccessWeight() const
{
    return 100 - _stats->risky;
}

// True only if at least one owned enemy country turns up and each of them belongs to an ally.
// Without an alliance the board is not searched at all, and a single enemy who is no ally settles
// the answer. Countries without an owner count for neither side, so finding nothing but those
// gives false.
bool AIPersona::HasOnlyAlliesToAttack() const
{
    auto isAlly = [this](const Player* other) { return _player->HasAlliance(other); };
    if (std::ranges::none_of(GameManager::players, isAlly)) return false;
    bool hasEnemies = false;
    for (const Territory* country : AIHelper::GetCountries(*_player, 2, false))
        for (const Territory* enemy : country->Enemies()) {
            if (!enemy->Player()) continue;
            if (!isAlly(enemy->Player())) return false;
            hasEnemies = true;
        }
    return hasEnemies;
}

// Rules the country out before any scoring if only allies could be attacked or if its best chance
// is below the threshold. Otherwise the score of the mode is the base, and the weights of the
// character are added to it.
float AIPersona::GetAttackSourceCountry(Territory& country)
{
    if (HasOnlyAlliesToAttack()) return 0;
    float success = AIHelper::GetBattleSuccessMax(country);
    if (success < AttackSuccessThreshold()) return 0;
    const AIHelper& helper = Helper();
    // One unit stays behind: a country with 6 attacks with 5.
    int unitsAttack = country.Units() - 1;
    AIScore score = Objectives().GetAttackSourceCountry(country);
    AIDecisionRecord record("[GetAttackSourceCountry]", country, score);
    score.Add("superiorCards", helper.GetCardsSuperiorGoalOfEnemies(unitsAttack, country), _stats->cardBonus);
    score.Add("superiorContinent", helper.GetContinentSuperiorGoalOfEnemies(unitsAttack, country),
              _stats->continentBonus);
    score.Add("continentOwnership", AIHelper::GetContinentOwnership(*country.Region(), *_player),
              _stats->attackFromContinentOwnership);
    score.Add("battleSuccess", success, BattleSuccessWeight());
    score.Add("eliminatePlayer", AIHelper::GetChanceEliminatePlayerFrom(country), _stats->eliminatePlayer);
    score.Add("focusLeadingPlayer", helper.CalculateFocusLeadingPlayerSource(country), _stats->focusLeadingPlayer);
    // What speaks against the attack lowers the value and leaves the maximum alone. Enough of it
    // makes the value negative, which Normalized turns into 0.
    score.Subtract("continentLossChance", helper.GetChanceContinentLoss(country), _stats->attackContinentLoss);
    score.Subtract("enemyStrength", AIHelper::GetEnemyStrength(country), _stats->attackEnemyStrength);
    // This amount has no weight, so it comes off in plain points and its arguments have to suit
    // the size of the weights above.
    score.Deduct("turnsLimit", helper.GetAttackTurnsLimit(20, 150));
    return score.Normalized();
}

// Judges one pair of countries, where GetAttackSourceCountry judged a source against all it could
// attack. The threshold is therefore tested again: a good source can still have neighbours that
// are too strong for it.
float AIPersona::GetAttackTargetCountry(Territory& source, Territory& country)
{
    if (!country.Player() || _player->HasAlliance(country.Player())) return 0;
    float success = AIHelper::GetBattleSuccess(&source, &country);
    if (success < AttackSuccessThreshold()) return 0;
    AIScore score = Objectives().GetAttackTargetCountry(source, country);
    AIDecisionRecord record("[GetAttackTargetCountry]", country, score);
    score.Add("continentOwnership", AIHelper::GetContinentOwnership(*country.Region(), *_player),
              _stats->attackToContinentOwnership);
    score.Add("eliminatePlayer", AIHelper::GetChanceEliminatePlayerTo(source, country.Player()),
              _stats->eliminatePlayer);
    score.Add("battleSuccess", success, BattleSuccessWeight());
    // Here this factor earns points, unlike the one of the same name in GetAttackSourceCountry.
    score.Add("continentLossChance", AIHelper::GetStealContinentBonus(source, country), _stats->continentBonus);
    score.Add("focusLeadingPlayer", Helper().CalculateFocusLeadingPlayerTarget(), _stats->focusLeadingPlayer);
    score.Subtract("enemyStrength", AIHelper::GetEnemyStrength(source, country), _stats->attackEnemyStrength);
    return score.Normalized();
}

// Splits the units between both countries by need. The needs and the ideal are worked out once;
// only the score of the mode is asked for again with each amount. The returned function refers to
// this persona and both countries, so it must not outlive them.
AIPersona::AmountScore AIPersona::GetAttackMoveUnitsAmount(int minUnits, int maxUnits, Territory& source,
                                                           Territory& target)
{
    auto need = [this](const Territory& country) {
        float weakness = Helper().GetBorderWeakness(country);
        // A weakness that is not a number counts as 0, or it would spoil the shares of both
        // countries.
        return 5 * (std::isnan(weakness) ? 0 : weakness) + 5 * float(country.CountEnemies()) +
               10 * AIHelper::GetEnemyStrength(country);
    };
    auto range = float(maxUnits - minUnits);
    float ofTarget = need(target), ofSource = need(source);
    // With 3 to 11 units and needs of 30 for the target and 10 for the source, the ideal is 8 * 30
    // / 40 + 3 = 9. An amount of 5 is then 4 away from it and measures 1 - 4 / 8 = 0.5.
    int ideal = Maths::RoundToEven(range * ofTarget / (ofTarget + ofSource) + float(minUnits));
    return [this, &source, &target, ideal, range](int amount) {
        AIScore score = Objectives().GetAttackMoveUnitsAmount(source, target, amount);
        // Without a choice the range is 0, and the single amount gets the full measure instead of
        // a division by zero.
        score.Add("ideal", range > 0 ? Maths::Clamp(1 - std::abs(float(amount - ideal)) / range, 0, 1) : 1, 1);
        return score.Normalized();
    };
}

float AIPersona::GetFortifySourceCountry(Territory& country)
{
    const AIHelper& helper = Helper();
    float power = helper.GetCountryPower(country);
    AIScore score = Objectives().GetFortifySourceCountry(country);
    AIDecisionRecord record("[GetFortifySourceCountry]", country, score);
    score.Add("power", power, _stats->fortifyUnitCount);
    // A country without enemies gets at least half the measure, even with little power: 0.4 gives
    // 0.7. One at a border gets 0, yet its maximum still grows by the weight.
    score.Add("noEnemyPower", country.CountEnemies() ? 0 : 0.5f * power + 0.5f, _stats->fortifyNoEnemiesPower);
    score.Subtract("borderWeakness", helper.GetBorderWeakness(country), _stats->fortifyBorderWeakness);
    score.Subtract("enemyStrength", AIHelper::GetEnemyStrength(country), _stats->fortifyEnemyStrength);
    return score.Normalized();
}

// GetFortifyTargetCountry calls this for both ends of a move with the same weights, so the two
// values can be compared.
void AIPersona::AddFortifyPosition(AIScore& score, Territory& country, int unitsAttack)
{
    int enemies = 0, humans = 0;
    const Player* onlyEnemy = nullptr;
    bool hasSeveralEnemies = false;
    for (const Territory* link : country.Links()) {
        const Player* owner = link->Player();
        if (!owner || owner == country.Player()) continue;
        ++enemies;
        humans += !owner->isAi();
        // Has to come before onlyEnemy is replaced, as it compares this owner with the previous
        // one. Once true it stays true: owners A, B, B still count as several.
        hasSeveralEnemies |= onlyEnemy && onlyEnemy != owner;
        onlyEnemy = owner;
    }
    score.Add("continentOwnership", AIHelper::GetContinentOwnership(*country.Region(), *_player),
              _stats->fortifyContinentOwnership);
    score.Add("borderWeakness", Helper().GetBorderWeakness(country), _stats->fortifyBorderWeakness);
    // Nobody is close to elimination from here if the neighbours belong to different players, so
    // the chance counts only with a single one.
    score.Add("eliminatePlayer", hasSeveralEnemies ? 0 : AIHelper::GetChanceEliminatePlayerFrom(country),
              _stats->eliminatePlayer);
    score.Add("battleSuccess", AIHelper::GetBattleSuccessMin(country, unitsAttack), BattleSuccessWeight());
    score.Add("enemyStrength", AIHelper::GetEnemyStrength(country), _stats->fortifyEnemyStrength);
    // Counts countries, not players: one human who holds 2 of 3 enemy neighbours gives 2 / 3.
    score.Subtract("enemyHumanRatio", enemies ? float(humans) / float(enemies) : 0, _stats->fortifyHumanRatio);
}

float AIPersona::GetFortifyTargetCountry(Territory& source, Territory& country)
{
    // Units only go where they count for more than where they are.
    AIScore here, there = Objectives().GetFortifyTargetCountry(source, country);
    if (source.CountEnemies()) {
        // Copied before the position is added, so both sides start from the same score of the mode
        // and only their positions decide. A source without enemies keeps 0, and then the target
        // just needs a value above that.
        here = there;
        AddFortifyPosition(here, source, source.Units() - 1);
    }
    AIDecisionRecord record("[GetFortifyTargetCountry]", country, there);
    // All units but one are taken to move, and one stays behind in the attack after it: 3 here and
    // 6 in the source make 8, of which 7 attack.
    AddFortifyPosition(there, country, country.Units() + source.Units() - 2);
    there.Note("***sourceScore***", here.value);
    // A tie also rules the move out, which keeps units from wandering between equal places.
    return here.value >= there.value ? 0 : there.Normalized();
}

AIPersona::AmountScore AIPersona::GetFortifyMoveUnitsAmount(Territory& source, Territory& target)
{
    auto threat = [this](const Territory& country) {
        return AIHelper::GetEnemyStrength(country) + Helper().GetBorderWeakness(country);
    };
    float ofTarget = threat(target), ofSource = threat(source);
    auto moveable = float(source.Units() - 1);
    // The share follows the threat: with 9 units in the source 8 can move, and threats of 3 at the
    // target and 1 at the source make 6 ideal. An amount of 4 then measures 1 - 2 / 8 = 0.75.
    float ideal = ofTarget / (ofSource + ofTarget) * moveable;
    return [this, &source, &target, ideal, moveable](int amount) {
        AIScore score = Objectives().GetFortifyMoveUnitsAmount(source, target, amount);
        score.Add("ideal", 1 - std::abs(ideal - float(amount)) / moveable, 1);
        return score.Normalized();
    };
}
