/*
 * Ends a match at the round limit and settles ties through a chain of filters, with chance as the
 * last resort.
 */
#include "match/RapidRoundMode.h"
#include "match/GameManager.h"

bool RapidRoundMode::IsGameOver()
{
    return BaseMode::IsGameOver() || GameManager::currentRound >= GameManager::roundLimit;
}

Player* RapidRoundMode::GetWinnerPlayer()
{
    // A copy, so that narrowing the candidates leaves the players of the match alone.
    std::vector<Player*> players = GameManager::players;
    for (Filter filter : {Filter::Country, Filter::Troop, Filter::ContinentBonus, Filter::Continent, Filter::Card})
        GetWinnerByFilter(players, filter, true);
    GetWinnerByFilter(players, Filter::TroopDied, false);
    GetWinnerByFilter(players, Filter::TroopKilled, true);
    GetWinnerByFilter(players, Filter::CountryConquered, true);
    GetWinnerByRandom(players);
    Player* winner = BaseMode::GetWinnerPlayer();
    // A winner by the base rule goes before the filtered list; with no candidates the result is
    // null.
    return winner || players.empty() ? winner : players.front();
}
