/*
 * Decides whether a match is over and who has won it, from land, statistics and a scenario's
 * objective. The winner by a statistic comes from a list of candidates that is narrowed to the
 * best, and the modes chain several such filters to separate equals. A met objective goes before
 * the statistics. Players, round and scenario are read from GameManager at each call, so the
 * answer follows the match as it stands.
 */
#include "match/modes/BaseMode.h"
#include "core/values/IntUtil.h"
#include "data/DScenario.h"
#include "engine/base/Random.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchDebug.h"
#include <algorithm>

namespace {
const DScenario* ScenarioWithObjective()
{
    const auto* scenario = GameManager::GetGameData<DScenario>();
    return scenario && scenario->HasObjective() ? scenario : nullptr;
}

// A Survive objective holds a number of rounds, and text that is no number is never met. Any other
// objective holds a player's name and is met once that player has no land; a name that nobody
// bears is never met.
bool IsObjectiveReached(const DScenario& scenario)
{
    if (scenario.objectiveType == DScenario::eObjectiveType::Survive) {
        int rounds;
        if (!IntUtil::TryParseInt(scenario.objectiveValue, rounds)) return false;
        const GameControl* game = GameManager::game();
        // With a value of 5 the objective is met from round 5 on, or already in round 4 while the
        // device's player is on turn.
        bool isLastTurn = rounds == GameManager::currentRound + 1 && game && game->isDevicePlayer();
        return GameManager::currentRound >= rounds || isLastTurn;
    }
    auto target = std::ranges::find(GameManager::players, scenario.objectiveValue, &Player::Name);
    return target != GameManager::players.end() && !(*target)->CountriesOwnCount();
}
} // namespace

bool BaseMode::IsGameOver()
{
    // Before the deal nobody needs to have land yet, and a count of no humans would end the match
    // at once.
    if (!IsDealt()) return false;
    int humans = 0, all = 0;
    CountAlive(humans, all);
    // Has to come before the test for humans, as a battle without any would otherwise be over from
    // the start.
    if (MatchHost::debug.isAIBattle) return all == 1;
    if (!humans || all == 1) return true;
    const DScenario* scenario = ScenarioWithObjective();
    return scenario && IsObjectiveReached(*scenario);
}

Player* BaseMode::GetWinnerPlayer()
{
    const DScenario* scenario = ScenarioWithObjective();
    bool isReached = scenario && GameManager::game() && IsObjectiveReached(*scenario);
    return isReached ? GameManager::game()->devicePlayer() : nullptr;
}

Player* BaseMode::GetWinnerPlayer(Filter filter)
{
    std::vector<Player*> players = Candidates();
    GetWinnerByFilter(players, filter, true);
    // The qualified call keeps this from being virtual: the modes' overrides call this overload,
    // so a virtual call would run in circles.
    Player* winner = BaseMode::GetWinnerPlayer();
    return winner || players.empty() ? winner : players.front();
}

std::vector<Player*> BaseMode::Candidates()
{
    // The order matters, because callers take the front of those who are equal: it is the order of
    // GameManager::players while nobody has surrendered, and that of the ranking afterwards.
    if (std::ranges::none_of(GameManager::players, &Player::HasSurrendered)) return GameManager::players;
    std::vector<Player*> players = GameManager::GetPlayerRanking();
    std::erase_if(players, [](const Player* player) { return player->HasSurrendered(); });
    const bool isLandLeft =
        std::ranges::any_of(players, [](const Player* player) { return player->CountriesOwnCount(); });
    return isLandLeft ? players : GameManager::players;
}

void BaseMode::GetWinnerByFilter(std::vector<Player*>& players, Filter filter, bool isLarger)
{
    // A single candidate stays whatever its value, and an empty list never reaches max_element,
    // whose result is dereferenced below.
    if (players.size() < 2) return;
    auto value = [&](const Player* player) {
        // The sign turns the smallest into the best: losses of 12 and 7 become -12 and -7, so the
        // player with 7 stays. Equals all stay.
        return isLarger ? GetValue(*player, filter) : -GetValue(*player, filter);
    };
    const float best = value(*std::ranges::max_element(players, {}, value));
    std::erase_if(players, [&](const Player* player) { return value(player) < best; });
}

bool BaseMode::GetWinnerByRandom(std::vector<Player*>& players)
{
    if (players.size() > 1) players = {::Random::Element(players)};
    return players.size() == 1;
}

bool BaseMode::IsDealt()
{
    return MapManager::Map() && !MapManager::Map()->UnclaimedCountryCount();
}

void BaseMode::CountAlive(int& humans, int& all)
{
    humans = all = 0;
    for (const Player* player : GameManager::players) {
        if (!player->CountriesOwnCount()) continue;
        ++all;
        // Somebody who surrendered but still has land counts among all, not among the humans.
        humans += !player->isAi() && !player->HasSurrendered();
    }
}

float BaseMode::GetValue(const Player& player, Filter filter)
{
    switch (filter) {
    case Filter::None:
        break;
    case Filter::Country:
        return float(player.CountriesOwnCount());
    case Filter::CountryConquered:
        return float(player.statsCountriesConquered);
    case Filter::Continent:
        return float(player.ContinentsOwnCount());
    case Filter::ContinentBonus:
        return float(player.continentsOwnBonus());
    case Filter::Troop:
        return float(player.totalUnits());
    case Filter::TroopDied:
        return float(player.statsLost);
    case Filter::TroopKilled:
        return float(player.statsDefeated);
    case Filter::Card:
        return float(player.cards.size());
    case Filter::Capital:
        return float(player.CapitalCount());
    }
    return 0;
}
