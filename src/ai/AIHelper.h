#pragma once
#include "ai/AIParam.h"
#include "dice/BalanceConfig.h"
#include "dice/RoundConfig.h"
#include "match/board/Territory.h"
#include "match/players/AI.h"
#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

class AIPersona;
class Region;

// What an AI player can tell about the board, and how it picks one of several scored candidates. Measures are mostly
// shares from 0 to 1, seen by the player whose helper this is; the persona weighs them.
class AIHelper {
public:
    explicit AIHelper(Player& player) : _player(player) {}
    virtual ~AIHelper() = default;

    // Those of the player's AI, unless somebody without one set others.
    AI::Difficulty Difficulty() const;
    const AIPersona& Persona() const;
    void Override(const AIPersona& persona, AI::Difficulty difficulty);

    // The choice that every decision goes through. Each candidate is scored once, in order. An expert takes the best;
    // the others one further down, unless that is much worse. Without a score above 0 it is the empty value.
    template <class T, class Score> T GetChoice(const std::vector<T>& choices, Score score) const;
    // The candidates with a score above 0, best first.
    template <class T, class Score>
    static std::vector<AIParam<T>> GetChoices(const std::vector<T>& choices, Score score);
    // Which of so many ranked candidates a player of this strength looks at, and the share of the best score that it
    // must exceed.
    static int GetPickIndex(AI::Difficulty difficulty, int count);
    static float GetFallbackRatio(AI::Difficulty difficulty);

    struct Item {
        float value, weight;
    };
    static float ScoreItems(std::initializer_list<Item> items); // the weighted mean
    static float CutOff(float value, float cutOff);             // what lies above it, stretched to 0..1
    static float GetScoreTowardsIdeal(float value, float ideal);
    static std::vector<int> GetIterativeArray(int start, int end); // both included

    // Land, in the order of the map. Deployable land is below the troop cap.
    static bool IsClaimableTerritories();
    static TerritoryList GetClaimableTerritories();
    TerritoryList GetCountries(bool deployableOnly = false) const { return GetCountries(_player, 1, deployableOnly); }
    static TerritoryList GetCountries(const Player& player, int minUnitsOnCountry, bool deployableOnly);
    static TerritoryList GetCountriesConnected(Territory* country, bool deployableOnly); // over the owner's land
    TerritoryList GetCountriesByTroops() const;                                          // most units first
    Territory* GetCountryHighestTroops() const { return GetCountryHighestTroops(_player); }
    static Territory* GetCountryHighestTroops(const Player& player);
    static TerritoryList GetNeighbourOwnedCountries(const Player& player, const Territory& country);
    static Territory* GetWeakestNeighbourOwnedCountry(const Player& player, const Territory& country);
    static int GetMoveableUnits(const Player& player);
    static bool CanAttack(const Player& player);
    bool GetDesperateMode() const; // nothing conquered in this turn yet: it dares more

    // Shares of the land of continents.
    static float GetContinentOwnership(const Region& continent, const Player& player);
    static float GetContinentOwnership(const Player& player);                          // the highest
    static std::vector<AIParam<Region*>> GetContinentOwnerships(const Player& player); // highest first
    static Player* GetContinentStrongestPlayer(const Region* continent);

    // Chances to win, with the dice of this match. The first one of the units given, the second of all but one, the
    // third of all units.
    static float GetBattleSuccess(const Territory* attacker, const Territory* defender, int attackUnits);
    static float GetBattleSuccess(const Territory* attacker, const Territory* defender);
    static float GetBattleSuccess(const Territory* attacker, int defendUnits);
    static float GetBattleSuccessMin(const Territory& start, int unitsAttack); // against the strongest neighbour
    static float GetBattleSuccessMin(const Territory& start) { return GetBattleSuccessMin(start, start.Units() - 1); }
    static float GetBattleSuccessMax(const Territory& start); // against the weakest
    static float GetBattleSuccessMax(const Player& player);
    static int GetIdealAttackUnits(const Territory* defender, const Territory* attacker, float attackSuccessThreshold);

    // Strength and threats.
    float GetCountryPower(const Territory& country) const; // compared with the player's strongest one
    float GetBorderWeakness(const Territory& country) const;
    static float GetEnemyStrength(const Territory& source); // of the strongest neighbour
    static float GetEnemyStrength(const Territory& source, const Territory& target);
    static float GetNeighbourStrength(const Territory& country);
    float GetChanceContinentLoss(const Territory& source) const;
    float GetChanceContinentLoss(const Player& player) const;
    static float GetChanceEliminatePlayerFrom(const Territory& source);
    static float GetChanceEliminatePlayerTo(const Territory& source, const Player* enemy);
    static float GetChanceDefeatPlayer(const Player& enemy);
    static float GetChanceDefeatPlayer(const std::vector<Player*>& enemies); // the highest
    float GetChanceDefeatPlayer(const TerritoryList& enemyCountries) const;  // of their owners
    static float GetStealContinentBonus(const Territory& start, const Territory& target);
    static float GetStealContinentBonus(const Territory& start);
    float GetAttackHumans(const Territory& start) const; // only experts care
    float GetAttackHumans(const Territory& start, const Territory& target) const;

    // How much a territory or continent counts while land is claimed and the first units are placed.
    static float GetClaimContinentGain(const Region& continent, const Player& player);
    static float GetClaimContinentBonus(const Region& continent);
    static float GetClaimContinentSize(const Region& continent);
    static float GetClaimNearSelf(const Territory& country, const Player& player);
    static float GetClaimContinentBorder(const Territory& country, const Player& player);
    static float GetClaimNearEnemy(const Territory& country, const Player& player);
    static float GetClaimNearUnclaimed(const Territory& country);
    static float GetClaimContinentSteal(const Region& continent, const Player& player);
    static float GetClaimDeploySpread(const Territory& target, const Player& player);
    static float GetClaimDeployStack(const Territory& target, const Player& player);
    static float GetClaimDeployCounter(const Territory& country, const Player& player);
    static float GetClaimDeploySufficient(const Territory& country, const Player& player);
    static float GetClaimDeployAbandon(const Territory& country, const Player& player);

    // The player who pulls ahead, whom the others gang up on.
    static int GetReinforcements(Player& player); // at the start of its turn, as the board is
    static Player* GetLeadingPlayer();
    static int GetPlayerDominance(Player& player);
    static std::vector<Player*> GetPlayersByLeadingDominance(); // highest first
    struct Dominant {
        Player *first = nullptr, *second = nullptr;
        int scoreFirst = -1, scoreSecond = -1;
    };
    static Dominant GetMostDominantPlayers();
    static float GetLeadingPlayerDominanceRatio(); // how far the first is ahead of the second
    float GetLeadingPlayerEnemyRatio(const Territory& country) const;
    float CalculateFocusLeadingPlayerSource(const Territory& country) const;
    float CalculateFocusLeadingPlayerTarget() const; // the same for every target

    // What further attacks of a turn cost, so that weaker players stop earlier.
    static inline float BeginnerAttackTurnsLimit = 1.75f, EasyAttackTurnsLimit = 1.5f, MediumAttackTurnsLimit = 1.25f,
                        HardAttackTurnsLimit = 1, ExpertAttackTurnsLimit = 0.75f;
    float GetAttackTurnsLimit(float multiplier, float max) const;

    // What an attack would do for this turn's card and for a whole continent; of several targets the highest.
    float GetCardsSuperiorGoalOfEnemies(int unitsAttack, const Territory& start) const;
    float GetContinentSuperiorGoalOfEnemies(int unitsAttack, const Territory& start) const;
    float GetCardsSuperiorGoal(int unitsAttack, const Territory& start, const TerritoryList& targets) const;
    float GetContinentSuperiorGoal(int unitsAttack, const Territory& start, const TerritoryList& targets) const;
    virtual float GetCardsSuperiorGoal(int unitsAttack, const Territory& start, const Territory& target) const;
    virtual float GetContinentSuperiorGoal(int unitsAttack, const Territory& start, const Territory& target) const;

protected:
    Player& _player;

private:
    // The highest measure, at least 0, of the neighbours that others own or of all land of a player.
    template <class Measure> static float HighestOfEnemies(const Territory& start, Measure measure);
    template <class Measure> static float HighestOfOwn(const Player& player, Measure measure);
    template <class T, class Score>
    static std::vector<AIParam<T>> ScoreAll(const std::vector<T>& choices, Score& score);

    const AIPersona* _overridePersona = nullptr;
    std::optional<AI::Difficulty> _overrideDifficulty;
};

template <class Measure> float AIHelper::HighestOfEnemies(const Territory& start, Measure measure)
{
    float highest = 0;
    for (const Territory* link : start.Links())
        if (link->Player() && link->Player() != start.Player()) highest = std::max(highest, measure(*link));
    return highest;
}

template <class Measure> float AIHelper::HighestOfOwn(const Player& player, Measure measure)
{
    float highest = 0;
    for (const Territory* country : GetCountries(player, 1, false)) highest = std::max(highest, measure(*country));
    return highest;
}

template <class T, class Score> std::vector<AIParam<T>> AIHelper::ScoreAll(const std::vector<T>& choices, Score& score)
{
    std::vector<AIParam<T>> kept;
    kept.reserve(choices.size());
    for (T choice : choices)
        if (float points = score(choice); points > 0) kept.push_back({choice, points});
    return kept;
}

template <class T, class Score> std::vector<AIParam<T>> AIHelper::GetChoices(const std::vector<T>& choices, Score score)
{
    auto ranked = ScoreAll(choices, score);
    std::ranges::stable_sort(ranked, std::greater(), &AIParam<T>::score);
    return ranked;
}

template <class T, class Score> T AIHelper::GetChoice(const std::vector<T>& choices, Score score) const
{
    auto ranked = ScoreAll(choices, score);
    if (ranked.empty()) return {};
    AI::Difficulty difficulty = Difficulty();
    int index = GetPickIndex(difficulty, int(ranked.size()));
    auto best = std::ranges::max_element(ranked, {}, &AIParam<T>::score);
    if (index == 0) return best->value;
    float highest = best->score;
    std::ranges::stable_sort(ranked, std::greater(), &AIParam<T>::score);
    const AIParam<T>& pick = ranked[std::size_t(index)];
    return pick.score / highest <= GetFallbackRatio(difficulty) ? ranked.front().value : pick.value;
}
