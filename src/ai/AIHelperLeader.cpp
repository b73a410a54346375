// Whom everybody fears, how long a turn goes on, and what an attack is good for.
#include "ai/AIAttack.h"
#include "ai/AIController.h"
#include "ai/AIHelper.h"
#include "engine/base/Clock.h"
#include "engine/base/Maths.h"
#include "match/GameManager.h"
#include "match/board/Region.h"
#include "match/turns/GameControl.h"
#include <map>

namespace {
// What was found in this frame, in this match.
template <class T> struct FrameCache {
    // The match is compared as well as the frame, or a value found in one match would pass as
    // fresh for another begun in the same frame.
    Ref<GameControl> match;
    int frame = -1;
    T value{};

    bool IsFresh() const { return frame == Clock::Frame() && match == GameManager::game(); }
    void Set(T found)
    {
        match = GameManager::game();
        frame = Clock::Frame();
        value = found;
    }
};

float AttackTurnsFactor(AI::Difficulty difficulty)
{
    switch (difficulty) {
    case AI::Difficulty::beginner:
        return AIHelper::BeginnerAttackTurnsLimit;
    case AI::Difficulty::easy:
        return AIHelper::EasyAttackTurnsLimit;
    case AI::Difficulty::medium:
        return AIHelper::MediumAttackTurnsLimit;
    case AI::Difficulty::hard:
        return AIHelper::HardAttackTurnsLimit;
    case AI::Difficulty::expert:
        return AIHelper::ExpertAttackTurnsLimit;
    }
    return 0;
}

// Starts from 0, so an empty list gives 0.
template <class Measure> float Highest(const TerritoryList& targets, Measure measure)
{
    float highest = 0;
    for (const Territory* target : targets) highest = std::max(highest, measure(*target));
    return highest;
}
} // namespace

// Asked about every neighbour of every land, so it is kept until something changes on the board.
int AIHelper::GetReinforcements(Player& player)
{
    // The kept numbers hold while all four fields stay equal. Whatever else should make them stale
    // needs a field here, which the defaulted comparison then picks up.
    struct Board {
        Ref<GameControl> match;
        int round = 0;
        unsigned ownerChanges = 0, unitChanges = 0;
        bool operator==(const Board&) const = default;
    };
    static Board board;
    static std::map<const Player*, int> units;
    const Board now{GameManager::game(), GameManager::currentRound, Territory::OwnerChanges(),
                    Territory::UnitChanges()};
    // Compare before the snapshot is replaced, or no change would be seen. Clearing also drops the
    // keys of an earlier match, which are bare addresses.
    if (board != now) units.clear();
    board = now;
    const auto [place, isNew] = units.try_emplace(&player);
    // Worked out once per player and board state. Needs a running match, as game() is
    // dereferenced; GetEnemyStrength checks for one before it asks.
    if (isNew) place->second = GameManager::game()->GetHandoutUnitInfo(player).UnclampedTotal();
    return place->second;
}

// Only a strictly greater total takes the lead, so a tie goes to whoever comes first in players,
// and a total of 0 makes nobody leader. May return null, which is kept for the frame like any
// other result.
Player* AIHelper::GetLeadingPlayer()
{
    static FrameCache<Ref<Player>> leader;
    if (leader.IsFresh()) return leader.value.Get();
    Player* found =
        leader.match == GameManager::game() ? leader.value.Get() : nullptr; // stays while nobody earns units
    int best = 0;
    for (Player* player : GameManager::players) {
        int total = GetReinforcements(*player);
        if (total <= best) continue;
        found = player;
        best = total;
    }
    leader.Set(found);
    return found;
}

// 3 reinforcements and 10 units give 3 + 5 = 8.
int AIHelper::GetPlayerDominance(Player& player)
{
    return GetReinforcements(player) + Maths::RoundToEven(0.5f * float(player.totalUnits()));
}

// Sorts a copy, highest first; equals keep their order. Dominance is asked anew for each
// comparison, which leans on the results that GetReinforcements keeps.
std::vector<Player*> AIHelper::GetPlayersByLeadingDominance()
{
    std::vector<Player*> players = GameManager::players;
    std::ranges::stable_sort(players, std::greater(), [](Player* player) { return GetPlayerDominance(*player); });
    return players;
}

AIHelper::Dominant AIHelper::GetMostDominantPlayers()
{
    Dominant most;
    for (Player* player : GameManager::players) {
        int dominance = GetPlayerDominance(*player);
        // A new first pushes the old one down to second: once 5 leads, a 9 moves it to second, and
        // a 7 then replaces it there.
        if (dominance > most.scoreFirst) {
            most = {player, most.first, dominance, most.scoreFirst};
        } else if (dominance > most.scoreSecond) {
            most.second = player;
            most.scoreSecond = dominance;
        }
    }
    return most;
}

float AIHelper::GetLeadingPlayerDominanceRatio()
{
    static FrameCache<float> ratio;
    if (ratio.IsFresh()) return ratio.value;
    const Dominant most = GetMostDominantPlayers();
    // Without a second player or a positive first score there is no lead to measure, and the
    // division by scoreFirst is avoided. Scores of 20 and 15 give 1 - 0.75 = 0.25.
    const bool isRace = most.second && most.scoreFirst > 0;
    ratio.Set(isRace ? Maths::Clamp(1 - float(most.scoreSecond) / float(most.scoreFirst), 0, 1) : 0);
    return ratio.value;
}

float AIHelper::GetLeadingPlayerEnemyRatio(const Territory& country) const
{
    const Player* leader = GetLeadingPlayer();
    if (!leader || leader == &_player) return 0;
    auto count = std::ranges::count(country.Links(), leader, &Territory::Player);
    // Each neighbouring land of the leader adds a quarter, so four or more reach 1.
    return Maths::Clamp(0.25f * float(count), 0, 1);
}

float AIHelper::CalculateFocusLeadingPlayerSource(const Territory& country) const
{
    float enemyRatio = GetLeadingPlayerEnemyRatio(country);
    // Lands that do not touch the leader get nothing, however far ahead he is. Otherwise two of
    // his lands nearby (0.5) and a lead of 0.25 give (0.5 + 0.5) * 0.5 = 0.5.
    if (enemyRatio == 0) return 0;
    return Maths::Clamp((enemyRatio + 2 * GetLeadingPlayerDominanceRatio()) * 0.5f, 0, 1);
}

float AIHelper::CalculateFocusLeadingPlayerTarget() const
{
    return GetLeadingPlayer() == &_player ? 0 : GetLeadingPlayerDominanceRatio();
}

// Grows with the attacks already made, up to max: an assistant with 5 attacks and a multiplier of
// 1 gets 0.2 * 5 = 1. Desperate mode sets it to 0. max must not be negative, since std::clamp
// needs its bounds in order.
float AIHelper::GetAttackTurnsLimit(float multiplier, float max) const
{
    if (GetDesperateMode()) return 0;
    const auto* ai = _player.GetCurrentAI<AIController>();
    // Without an AIController the conquered countries stand in for the count of attacks.
    int attacks = ai ? ai->attack().AttackCount() : int(_player.countriesConquered.size());
    float factor = Persona().IsAssistant() ? 0.2f : AttackTurnsFactor(Difficulty());
    return std::clamp(factor * float(attacks) * multiplier, 0.0f, max);
}

float AIHelper::GetCardsSuperiorGoalOfEnemies(int unitsAttack, const Territory& start) const
{
    return HighestOfEnemies(start,
                            [&](const Territory& target) { return GetCardsSuperiorGoal(unitsAttack, start, target); });
}

float AIHelper::GetContinentSuperiorGoalOfEnemies(int unitsAttack, const Territory& start) const
{
    return HighestOfEnemies(
        start, [&](const Territory& target) { return GetContinentSuperiorGoal(unitsAttack, start, target); });
}

float AIHelper::GetCardsSuperiorGoal(int unitsAttack, const Territory& start, const TerritoryList& targets) const
{
    return Highest(targets, [&](const Territory& target) { return GetCardsSuperiorGoal(unitsAttack, start, target); });
}

float AIHelper::GetContinentSuperiorGoal(int unitsAttack, const Territory& start, const TerritoryList& targets) const
{
    return Highest(targets,
                   [&](const Territory& target) { return GetContinentSuperiorGoal(unitsAttack, start, target); });
}

float AIHelper::GetCardsSuperiorGoal(int, const Territory&, const Territory&) const
{
    return 0;
}

float AIHelper::GetContinentSuperiorGoal(int, const Territory&, const Territory&) const
{
    return 0;
}
