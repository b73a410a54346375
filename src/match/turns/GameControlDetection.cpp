/*
 * Counts how many checks in a row the stronger of the last two human players, while far ahead in
 * both land and units, goes without gaining land. The count is kept between calls and only moves
 * on the leader's own turn. When it reaches its limit, both players are told and the leader is
 * reported.
 */
#include "match/turns/GameControlDetection.h"
#include "core/settings/Config.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchSession.h"

void GameControlDetection::CheckStalling()
{
    constexpr int reason = 32;
    if (!Config::SetupIsOnline() || !GameManager::game() || GameManager::AlivePlayerCount() != 2 ||
        GameManager::HumanPlayerCount() != 2)
        return;
    std::vector<Player*> people;
    for (Player* player : GameManager::players)
        if (!player->isAi() && player->CountriesOwnCount()) people.push_back(player);
    if (people.size() < 2) return;

    Player *leader = people[0], *trailer = people[1];
    if (leader->CountriesOwnCount() <= trailer->CountriesOwnCount()) std::swap(leader, trailer);
    int leaderCountries = leader->CountriesOwnCount(), trailerCountries = trailer->CountriesOwnCount();
    float countriesRatio = float(leaderCountries) / float(leaderCountries + trailerCountries);
    float unitsRatio = float(leader->totalUnits()) / float(trailer->totalUnits());
    // Both leads are needed: 33 of 40 territories is 0.825 and 41 units against 10 is 4.1, which
    // passes both thresholds.
    if (countriesRatio <= _countriesRatioThreshold || unitsRatio <= _unitsRatioThreshold) {
        _stallingWinnerLastConqueredRounds = 0;
        return;
    }
    if (leader != GameManager::game()->player()) return;

    if (leader != _stallingWinner.Get()) {
        _stallingWinner = *leader;
        _stallingWinnerLastConqueredRounds = 0;
    }
    if (leaderCountries > _stallingWinnerCountriesOwned)
        _stallingWinnerLastConqueredRounds = 0;
    else
        ++_stallingWinnerLastConqueredRounds;
    // Stored after a loss too, so land that is won back counts as new.
    _stallingWinnerCountriesOwned = leaderCountries;

    // Without new land from the first check on, the count runs 0, 1, 2, 3 and the fourth check
    // acts, or the third when the trailer has one territory left.
    if (_stallingWinnerLastConqueredRounds < (trailerCountries == 1 ? 2 : 3)) return;
    _stallingWinnerLastConqueredRounds = 0;
    MatchHost::Relay().ShowStalling(*leader);
    MatchHost::Relay().ShowSurrender(*trailer);
    MatchHost::Session().Report(*leader, reason, "Automated detection");
    if (!leader->isDevice()) MatchHost::Account().AddBlockedUser(int32_t(leader->userId));
}
