// Chances and threats.
#include "ai/AIHelper.h"
#include "core/values/ArrayUtil.h"
#include "dice/Estimator.h"
#include "engine/base/Maths.h"
#include "match/GameManager.h"
#include "match/board/Map.h"
#include "match/board/MapManager.h"
#include "match/turns/GameControl.h"
#include "match/turns/GameControlDice.h"

using Qel::Dice::BattleConfig;
using Qel::Dice::Estimator;
using Qel::Dice::RoundConfig;

namespace {
constexpr float baselineAttackSuccessThreshold = 0.9f; // from this chance on a neighbour is a threat

float Estimate(int attackUnits, int defendUnits, const Territory* attacker, const Territory* defender)
{
    const GameControl* game = GameManager::game();
    if (!game) return 0;
    const GameControlDice& dice = game->gameDices();
    return float(Estimator::EstimateWinChance({attackUnits, defendUnits, 0},
                                              dice.GetRoundConfig(attacker, defender, false), dice.GetBalanceConfig()));
}

int CardThreat(int cards)
{
    // Counted in units, which GetEnemyStrength adds to those on the board. Fewer than three cards
    // add nothing.
    return cards >= 5 ? 6 : cards == 4 ? 4 : cards == 3 ? 2 : 0;
}
} // namespace

// attackUnits is taken as given; the attacker's own units only decide whether it can attack at
// all, which takes more than one. Unowned lands and lands of the same owner give 0.
float AIHelper::GetBattleSuccess(const Territory* attacker, const Territory* defender, int attackUnits)
{
    if (!attacker || !defender || attacker->Units() <= 1) return 0;
    if (!attacker->Player() || !defender->Player() || attacker->Player() == defender->Player()) return 0;
    return Estimate(attackUnits, defender->Units(), attacker, defender);
}

float AIHelper::GetBattleSuccess(const Territory* attacker, const Territory* defender)
{
    // One unit stays behind, so a land with 5 units attacks with 4.
    return attacker && defender ? GetBattleSuccess(attacker, defender, attacker->Units() - 1) : 0;
}

float AIHelper::GetBattleSuccess(const Territory* attacker, int defendUnits)
{
    if (!attacker || attacker->Units() < 2 || !attacker->Player()) return 0;
    return Estimate(attacker->Units(), defendUnits, attacker, nullptr);
}

// The chance against the hardest neighbour. It starts at 1, so a land without enemy neighbours
// gives 1, while a start with a single unit gives 0 as soon as there is one enemy.
float AIHelper::GetBattleSuccessMin(const Territory& start, int unitsAttack)
{
    float lowest = 1;
    for (const Territory* link : start.Links())
        if (link->Player() && link->Player() != start.Player())
            lowest = std::min(lowest, GetBattleSuccess(&start, link, unitsAttack));
    return lowest;
}

float AIHelper::GetBattleSuccessMax(const Territory& start)
{
    return HighestOfEnemies(start, [&](const Territory& enemy) { return GetBattleSuccess(&start, &enemy); });
}

float AIHelper::GetBattleSuccessMax(const Player& player)
{
    return HighestOfOwn(player, [](const Territory& country) { return GetBattleSuccessMax(country); });
}

// Mind the order: the defender comes first here, the attacker first in GetBattleSuccess. The
// attacker may be null, as GetBorderWeakness passes it.
int AIHelper::GetIdealAttackUnits(const Territory* defender, const Territory* attacker, float attackSuccessThreshold)
{
    if (!defender) return 0;
    const GameControl* game = GameManager::game();
    // Without a match there are no dice settings to ask for, so the default round and an empty
    // balance are used.
    if (!game)
        return Estimator::EstimateIdealUnits(defender->Units(), attackSuccessThreshold, RoundConfig::Default(), {});
    const GameControlDice& dice = game->gameDices();
    return Estimator::EstimateIdealUnits(defender->Units(), attackSuccessThreshold,
                                         dice.GetRoundConfig(attacker, defender, false), dice.GetBalanceConfig());
}

float AIHelper::GetCountryPower(const Territory& country) const
{
    const Territory* strongest = GetCountryHighestTroops();
    // A strongest land with one unit would also make the divisor below 0. Otherwise, with 11 units
    // on the strongest, a land with 6 gives 5 / 10 = 0.5.
    if (!strongest || strongest->Units() == 1) return 0; // all are equally weak
    return float(country.Units() - 1) / float(strongest->Units() - 1);
}

float AIHelper::GetBorderWeakness(const Territory& country) const
{
    // Only a continent held whole has a border to guard, so other lands give 0.
    if (!country.Player() || country.Region()->Owner() != country.Player()) return 0;
    int units = 0;
    // Lands inside the continent are left out. Neighbours without an owner count too, as null
    // differs from _player.
    for (const Territory* link : country.Links())
        if (link->Region() != country.Region() && link->Player() != &_player) units += link->Units();
    // No attacker is named because the units were summed over several lands. The result reaches 1
    // at twice the ideal: 12 units against an ideal of 8 give 0.75.
    int ideal = GetIdealAttackUnits(&country, nullptr, baselineAttackSuccessThreshold);
    return Maths::Clamp(float(units) / float(ideal) * 0.5f, 0, 1);
}

float AIHelper::GetEnemyStrength(const Territory& source)
{
    return HighestOfEnemies(source, [&](const Territory& enemy) { return GetEnemyStrength(source, enemy); });
}

// How much the owner of target threatens source. A target with 6 units whose owner has 5
// reinforcements and 3 cards counts 6 + 2 + 2 = 10, or 15 if he is next to play. Against an ideal
// of 10 that gives 15 / 10 / 3 = 0.5; three times the ideal reaches 1.
float AIHelper::GetEnemyStrength(const Territory& source, const Territory& target)
{
    GameControl* game = GameManager::game();
    Player* enemy = target.Player();
    if (!game || !enemy) return 0;
    // A land with one or two units counts as three, so a weakly held neighbour still weighs
    // something.
    int threat = std::max(target.Units(), 3) + Maths::RoundToEven(0.4f * float(GetReinforcements(*enemy))) +
                 CardThreat(int(enemy->cards.size()));
    if (enemy == game->nextPlayer()) threat = Maths::RoundToEven(float(threat) * 1.5f);
    // The roles turn round here: source is the one attacked and target the attacker.
    int ideal = GetIdealAttackUnits(&source, &target, baselineAttackSuccessThreshold);
    return Maths::Clamp(float(threat) / float(ideal) / 3, 0, 1);
}

// A quarter for the share of friendly neighbours, three quarters for their share of the units.
// With 2 of 4 neighbours own, holding 6 of 8 units, that is 0.125 + 0.5625 = 0.6875.
float AIHelper::GetNeighbourStrength(const Territory& country)
{
    int own = 0, ownUnits = 0, otherUnits = 0;
    for (const Territory* link : country.Links()) {
        bool isOwn = link->Player() == country.Player();
        own += isOwn;
        (isOwn ? ownUnits : otherUnits) += link->Units();
    }
    // Covers a land without links as well, and keeps both divisions below from dividing by 0.
    if (ownUnits + otherUnits == 0) return 0;
    return Maths::Clamp(float(own) / float(country.Links().size()) * 0.25f +
                            float(ownUnits) / float(ownUnits + otherUnits) * 0.75f,
                        0, 1);
}

float AIHelper::GetChanceContinentLoss(const Territory& source) const
{
    int enemyUnits = 0;
    for (const Territory* link : source.Links())
        if (link->Player() != &_player) enemyUnits += link->Units();
    if (enemyUnits < 1) return 0;
    return GetContinentOwnership(*source.Region(), _player) * (1 - GetBattleSuccess(&source, enemyUnits));
}

float AIHelper::GetChanceContinentLoss(const Player& player) const
{
    return HighestOfOwn(player, [this](const Territory& country) { return GetChanceContinentLoss(country); });
}

float AIHelper::GetChanceEliminatePlayerFrom(const Territory& source)
{
    return HighestOfEnemies(source,
                            [&](const Territory& enemy) { return GetChanceEliminatePlayerTo(source, enemy.Player()); });
}

// The weights add up to 4, hence the final quarter. With 10 countries against 5, 40 units against
// 10, 20 units on source and 5 enemy cards, the parts are 0.4, 0.9, 0.7 and 0.6, which makes 2.6 /
// 4 = 0.65.
float AIHelper::GetChanceEliminatePlayerTo(const Territory& source, const Player* enemy)
{
    const Player* own = source.Player();
    if (!enemy || !own) return 0;
    auto lead = [](int ours, int theirs) { return Maths::Clamp(float(ours - theirs) / float(ours), 0, 1); };
    int ownCountries = own->CountriesOwnCount(), enemyCountries = enemy->CountriesOwnCount();
    // An enemy level or ahead in countries, or in units below, is out of reach. The two checks
    // also keep the first two divisors of lead above 0.
    if (enemyCountries >= ownCountries) return 0;
    int ownUnits = own->totalUnits(), enemyUnits = enemy->totalUnits();
    if (enemyUnits >= ownUnits) return 0;
    return Maths::Clamp((0.8f * lead(ownCountries, enemyCountries) + 1.2f * lead(ownUnits, enemyUnits) +
                         1.4f * lead(source.Units(), enemyUnits) +
                         0.6f * Maths::Clamp(float(enemy->cards.size()) / 5, 0, 1)) *
                            0.25f,
                        0, 1);
}

// Few lands weigh 0.7, thin garrisons 0.3. From three lands on the first part is 0, from 2.5 units
// per land the second. One land with one unit gives 0.467 + 0.18, about 0.65.
float AIHelper::GetChanceDefeatPlayer(const Player& enemy)
{
    int units = 0;
    TerritoryList countries = GetCountries(enemy, 1, false);
    if (countries.empty()) return 0;
    for (const Territory* country : countries) units += country->Units();
    auto count = float(countries.size());
    return (1 - std::min(1.0f, count / 3)) * 0.7f + (1 - std::min(1.0f, float(units) / count / 2.5f)) * 0.3f;
}

float AIHelper::GetChanceDefeatPlayer(const std::vector<Player*>& enemies)
{
    float highest = 0;
    for (const Player* enemy : enemies) highest = std::max(highest, GetChanceDefeatPlayer(*enemy));
    return highest;
}

float AIHelper::GetChanceDefeatPlayer(const TerritoryList& enemyCountries) const
{
    std::vector<Player*> enemies;
    for (const Territory* country : enemyCountries) {
        Player* owner = country->Player();
        // Each owner is judged once, however many of his lands are listed.
        if (owner && owner != &_player && !ArrayUtil::Contains(enemies, owner)) enemies.push_back(owner);
    }
    return GetChanceDefeatPlayer(enemies);
}

// Breaking a whole continent earns 0.2 even when the battle looks hopeless. A chance of 0.5 and a
// bonus half as large as the map's largest add 0.2 each, making 0.6.
float AIHelper::GetStealContinentBonus(const Territory& start, const Territory& target)
{
    if (!target.Player() || !target.OwnerOwnsContinent()) return 0;
    int largest = MapManager::Map()->MaxContinentBonus();
    float bonus = largest ? float(target.Region()->CaptureBonus()) / float(largest) : 0;
    return Maths::Clamp(0.4f * GetBattleSuccess(&start, &target) + 0.2f + 0.4f * bonus, 0, 1);
}

float AIHelper::GetStealContinentBonus(const Territory& start)
{
    return HighestOfEnemies(start, [&](const Territory& enemy) { return GetStealContinentBonus(start, enemy); });
}

float AIHelper::GetAttackHumans(const Territory& start) const
{
    if (Difficulty() != AI::Difficulty::expert || start.Links().empty()) return 0;
    // Lands without an owner are not human, but still count in the divisor: one human among four
    // links gives 0.25.
    auto humans = std::ranges::count_if(
        start.Links(), [](const Territory* link) { return link->Player() && !link->Player()->isAi(); });
    return float(humans) / float(start.Links().size());
}

float AIHelper::GetAttackHumans(const Territory& start, const Territory& target) const
{
    return Difficulty() == AI::Difficulty::expert && target.Player() && !target.Player()->isAi() ? 1 : 0;
}
