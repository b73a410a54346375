// How a match ends: by its win rule, for one player after the other, or because the player leaves.
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/base/Log.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchScreen.h"
#include "match/host/MatchSession.h"
#include <algorithm>
#include <fmt/format.h>

// Who is about to leave has lost: the others see how it ends.
bool GameManager::IsGameOver()
{
    const Player* own = game() ? game()->devicePlayer() : nullptr;
    if (own && own->HasSurrendered()) return false;
    return mode() && mode()->IsGameOver();
}

// True only when this very call ends the match. A loss on this device while others play on gives
// false.
bool GameManager::CheckGameOver()
{
    if (!game() || !mode() || !MapManager::Map() || isProcessingResults || hasEnded) return false;
    if (Config::SetupIsOnline() && !MatchHost::Relay().KnowsMatch()) return false; // the others know how it stands
    if (MapManager::Map()->UnclaimedCountryCount()) return false;
    const bool isOver = IsGameOver();
    Player* own = game()->devicePlayer();
    const bool hasBegun = game()->mode() != GameControl::eMode::claim; // before, the horde is still to come
    if (own && own->isSpectator && hasBegun && !isOver) return false;
    // Comes before the branches on isOver, so that a player whose loss ends the match is marked
    // before the ranking is made.
    for (Player* player : players)
        if (hasBegun && !player->CountriesOwnCount() && !player->isSpectator) player->OnDefeated();

    if (!isOver) {
        const bool isOnline = Config::SetupIsOnline();
        // Offline any seat with land keeps the match going for this device. Online only its own
        // player counts: without land that player has lost here, even while two others fight on.
        bool isPlaying = std::ranges::any_of(players, [&](const Player* player) {
            return player->CountriesOwnCount() && (!isOnline || player->isDevice());
        });
        if (isPlaying || !own) return false;
        LoseHere(*own);
        return false;
    }

    // Set before anything is called, so that a check coming back in the meantime stops at the
    // guard above.
    isProcessingResults = hasEnded = true;
    winner = mode()->GetWinnerPlayer();
    if (!winner) return true;
    MatchHost::Relay().EndGameWinner(winner.Get());
    // A device that joined goes no further; the others close the session with the ranking and show
    // the winner themselves.
    if (MatchHost::Relay().IsJoined()) return true;
    MatchHost::Session().End(GetPlayerRanking(winner.Get()), winner.Get());
    MatchHost::Screen().SetupWinner(*winner);
    return true;
}

bool GameManager::CheckIfPlayerLost(Player* player)
{
    if (!player || !game() || player->CountriesOwnCount() || game()->mode() == GameControl::eMode::claim) return false;
    player->OnDefeated();
    MatchHost::Screen().SetPlayerDefeated(*player);
    MatchHost::Announcements().Open(MatchAnnouncements::Type::defeated, player);
    MatchHost::Relay().ShowDefeated(*player);
    return true;
}

void GameManager::LoseHere(Player& own)
{
    // The exchange lets the first call through and stops later ones, as CheckGameOver gets here
    // again on each check after the loss.
    if (std::exchange(game()->isLostHere, true)) return;
    own.OnDefeated();
    MatchHost::Relay().ShowDefeated(own);
    MatchHost::Screen().SetupLost(own);
}

std::vector<Player*> GameManager::GetPlayerRanking(Player* playerWinner)
{
    std::vector<Player*> ranking = players;
    // Highest score first. The sort is stable, so equal scores keep their turn order.
    std::ranges::stable_sort(ranking, std::greater(), &GetPlayerRankingScore);
    // Moves the winner to the front and keeps the order of the rest: A, B, C with C as winner
    // becomes C, A, B. A null winner isn't found and changes nothing.
    if (auto winner = std::ranges::find(ranking, playerWinner); winner != ranking.end())
        std::rotate(ranking.begin(), winner, winner + 1);
    return ranking;
}

float GameManager::GetPlayerRankingScore(const Player* player)
{
    constexpr float forPlace = 100, lost = -2000, surrendered = -3000, forContinents = 100, forTerritories = 50,
                    forUnits = 25;
    if (!player || players.empty() || !MapManager::Map() || !game()) return 0;
    if (player->HasSurrendered()) return surrendered;
    const auto& playersLost = game()->playersLost;
    // Who went out later ranks higher: the first gets -2000, the third 2 * 100 - 2000 = -1800.
    // Surrendering, at -3000, is below them all.
    if (auto found = std::ranges::find(playersLost, player); found != playersLost.end())
        return forPlace * float(found - playersLost.begin()) + lost;
    const Map& map = *MapManager::Map();
    int units = 0;
    for (const Player* seat : players) units += seat->totalUnits();
    // An empty whole counts as 0 instead of dividing by zero. With 1 of 2 continents, 20 of 40
    // territories and 30 of 60 units the score is 50 + 25 + 12.5 = 87.5.
    auto share = [](int part, int whole) { return whole ? float(part) / float(whole) : 0; };
    return forContinents * share(player->ContinentsOwnCount(), int(map.Regions().size())) +
           forTerritories * share(player->CountriesOwnCount(), map.UnblockedCountryCount()) +
           forUnits * share(player->totalUnits(), units);
}

void GameManager::Quit(bool gotoHome, std::function<void(bool)> callback)
{
    if (!MatchHost::Screen().InGameScreen()) {
        Log::Warning(fmt::format("Cannot quit game from screen | Screen: {}", MatchHost::Screen().StateName()));
        if (callback) callback(false);
        return;
    }
    // Kept in a static because online the relay decides when ConfirmQuit runs. On the wrong
    // screen, above, the callback hears false and nothing is left.
    onConfirmQuit = std::move(callback);
    MatchHost::Popups().HideTutorial();
    if (!Config::SetupIsOnline() || !MatchHost::Relay().IsConnected()) return ConfirmQuit(gotoHome);
    MatchHost::Popups().ShowSpinner("popup_gameOnlinePersonQuitSpinner");
    MatchHost::Relay().QuitGame([gotoHome] { ConfirmQuit(gotoHome); });
}

void GameManager::ConfirmQuit(bool gotoHome)
{
    if (game() && mode()) {
        // Who leads when leaving a running match hasn't won it. Online another device may have found the end.
        const Player* first = winner ? winner.Get() : mode()->GetWinnerPlayer();
        // Must be read before ClearGame, which resets hasEnded and frees the control.
        MatchHost::Account().SetWonLastGame(hasEnded && first && first == game()->devicePlayer());
        Settings::ClearLastOnlineGame();
        MatchHost::Popups().HideSpinner();
        ClearGameState();
        Settings::SetGameInProgress(false);
        ClearGame();
        MatchHost::Session().Leave();
        for (Player* player : players)
            if (AI* ai = player->currentAI()) ai->StopAction();
        MatchHost::Screen().CloseAttackUI();
    }
    MatchHost::Relay().Leave(false, false);
    MatchHost::Relay().Disconnect();
    ClearGame();
    if (gotoHome) MatchHost::Screen().OpenHome();
    // Taken out before it is called, so it runs once and may itself start another Quit.
    if (auto callback = std::exchange(onConfirmQuit, nullptr)) callback(true);
}
