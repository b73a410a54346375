/*
 * Holds the rules for the end and the winner where a mode departs from BaseMode. A limit of
 * rounds, a share of the land or the possession of capitals comes on top of the common end, while
 * Speedy replaces it with a shorter test. Winners are drawn from BaseMode's candidates, and an
 * objective that is met still goes first.
 */
#include "match/modes/GameModes.h"
#include "core/values/ArrayUtil.h"
#include "match/GameManager.h"
#include "match/modes/ZombieGameControl.h"
#include <algorithm>

bool RapidRoundMode::IsGameOver()
{
    return BaseMode::IsGameOver() || GameManager::currentRound >= GameManager::roundLimit;
}

std::vector<Player*> RapidRoundMode::Best()
{
    std::vector<Player*> players = Candidates();
    // Each filter sees only those who were equal in all before it. With 12 territories each but 30
    // and 25 troops, the second filter decides and the rest change nothing.
    for (Filter filter : {Filter::Country, Filter::Troop, Filter::ContinentBonus, Filter::Continent, Filter::Card})
        GetWinnerByFilter(players, filter, true);
    // Here fewer is better: the player who lost the fewest troops stays.
    GetWinnerByFilter(players, Filter::TroopDied, false);
    GetWinnerByFilter(players, Filter::TroopKilled, true);
    GetWinnerByFilter(players, Filter::CountryConquered, true);
    return players;
}

Player* RapidRoundMode::GetWinnerPlayer()
{
    std::vector<Player*> players = Best();
    GetWinnerByRandom(players);
    Player* winner = BaseMode::GetWinnerPlayer();
    return winner || players.empty() ? winner : players.front();
}

bool RapidRoundMode::CanBeWinner(const Player& player)
{
    // Asks for all equals instead of GetWinnerPlayer, which may draw a different one of them at
    // each call.
    return ArrayUtil::Contains(Best(), &player);
}

bool RapidPercentageMode::IsGameOver()
{
    // The share is a fraction: 30 of 42 territories, about 0.71, are enough, 29, about 0.69, are
    // not.
    auto hasMost = [](const Player* player) { return player->countriesOwnPercentage() >= BASE_PERCENTAGE; };
    return BaseMode::IsGameOver() || std::ranges::any_of(GameManager::players, hasMost);
}

Player* RapidPercentageMode::GetLeaderPlayer() const
{
    Player* leader = nullptr;
    for (Player* player : GameManager::players)
        if (!leader || player->CountriesOwnCount() >= leader->CountriesOwnCount()) leader = player;
    return leader;
}

Player* ZombieMode::GetWinnerPlayer()
{
    if (Player* winner = BaseMode::GetWinnerPlayer()) return winner;
    const auto* game = GameManager::GetGame<ZombieGameControl>();
    Player* horde = game ? game->zombiePlayer() : nullptr;
    // People who surrendered count as gone even while they still have land.
    bool isLost = std::ranges::all_of(GameManager::players, [](const Player* player) {
        return player->isAi() || player->isDefeated() || player->HasSurrendered();
    });
    // The horde needs land to win; otherwise the most land among the candidates decides.
    return horde && isLost && horde->CountriesOwnCount() ? horde : BaseMode::GetWinnerPlayer(Filter::Country);
}

bool CapitalMode::IsGameOver()
{
    if (BaseMode::IsGameOver()) return true;
    int capitals;
    GetLeaderPlayer(capitals);
    // With four players, one of them has to hold four capitals, and not before round 3.
    return IsDealt() && GameManager::currentRound >= firstRound && capitals >= GameManager::PlayerCount();
}

Player* CapitalMode::GetLeaderPlayer(int& capitalCount) const
{
    Player* leader = nullptr;
    capitalCount = 0;
    for (Player* player : GameManager::players) {
        int count = player->CapitalCount();
        if (count <= capitalCount) continue;
        capitalCount = count;
        leader = player;
    }
    return leader;
}

bool SpeedyMode::IsGameOver()
{
    // Repeats the common test without its cases for a battle of AIs and for objectives.
    if (!IsDealt()) return false;
    int humans, all;
    CountAlive(humans, all);
    return !humans || all == 1;
}
