// A match on several devices, as far as its screen sees to it.
#include "backend/matches/MatchStatus.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/base/Clock.h"
#include "map/GameInput.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/MatchSettings.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchMapFeedback.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchSession.h"
#include "network/match/MatchActivity.h"
#include "network/match/MatchReturn.h"
#include "network/room/NetworkManager.h"
#include "network/room/RoomWatch.h"
#include "screens/game/GameAction.h"
#include "screens/game/GameReconnection.h"
#include "screens/game/GameScreen.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/end/GameEndScreen.h"
#include "screens/game/hud/GameCover.h"
#include "screens/game/log/OverlayBattleLog.h"
#include "screens/game/pause/GamePause.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

// Starts an online match on this device, keeps it in step with the others and decides how to go on
// after a broken line. Once the line is back, the state of the match is asked for, and
// OnGameStatus resumes it, shows its end or leaves for home. During play the host sends out the
// turn's time and watches for idle players, warning them first and then letting a bot take over,
// while the other devices only count along. The row named here both opens the warning and tells it
// from other popups when it is to be hidden.
static constexpr const char* inactivityWarning = "popup_gameInactiveWarningFromHost";

// A new match first waits for all players. Who watches, or comes back, sees it as it stands.
void GameScreen::InitializeOnlineGame()
{
    constexpr double longestPause = 90;
    NetworkManager::SetBackgroundTimeout(longestPause);
    _timeLastSynced = 0;
    _reconnection->Initialize();
    // Starting at the present time puts off the first storing by a full interval, whereas the 0
    // above lets the host sync as soon as the game clock has passed one.
    _timeLastStoredGameTimeActive = Clock::Game();
    Player* own = GameManager::game() ? GameManager::game()->devicePlayer() : nullptr;
    // A stored match that is still valid means this player is coming back, so the get-ready
    // announcement is left out.
    const bool isPlaying = own && !own->isSpectator, isNew = isPlaying && !::Settings::IsLastOnlineGameValid();
    if (isNew) {
        UIManager::overlay()->Module<OverlayBattleLog>()->Clear();
        MatchHost::Announcements().Open(MatchAnnouncements::Type::getReady, own);
    } else {
        if (isPlaying) GameManager::GameStarted();
        RoomWatch::MoveForOthers();
        if (!NetworkManager::isJoined()) _reconnection->Start(); // the line broke on the way to this screen
    }
    Announcement()->Unfreeze();
}

void GameScreen::Reconnect_Succeeded()
{
    _reconnection->Initialize(); // an answer that is there at once counts, too
    OverlayScreen& overlay = *UIManager::overlay();
    overlay.Spinner()->Close();
    overlay.Popup()->Close();
    overlay.Spinner()->Open(false, true, UICopy::Row("ui_spinner_multiplayer_connecting"));
    if (!::Settings::IsLastOnlineGameValid()) {
        MatchStatus::Report(ONLINE_GAME_INVALID);
        // Without a valid stored match there is nothing to ask about, so the same handler gets an
        // empty status and the error.
        return OnGameStatus({}, ONLINE_GAME_INVALID);
    }
    MatchStatus::Ask(::Settings::lastOnlineGameId(),
                     [this](const MatchStatus& status, int error) { OnGameStatus(status, error); });
}

void GameScreen::OnGameStatus(const MatchStatus& status, int error)
{
    // The answer may arrive after the player has gone elsewhere, and must not steer another
    // screen.
    if (!IsCurrentState()) return;
    // The line broke again: the question comes anew when it is back.
    if (_reconnection->IsReconnecting() && !status.isCompleted) return;
    if (ZorvErrorCodeUtil::IsOffline(error)) { // it has broken, though the relay hasn't noticed yet
        NetworkManager::Disconnect();
        return _reconnection->Start();
    }
    if (status.isRunning) {
        GameManager::InitializeMode();
        return BaseScreen::Reconnect_Succeeded();
    }
    UIManager::overlay()->Popup()->Close();
    UIManager::overlay()->Spinner()->Close();
    GameManager::SetIsCutOff(false);
    // When ShowEnd returns true the clean-up below is skipped; when it returns false, the match is
    // treated as closed and the player is sent home.
    if (error == SUCCESS && status.isCompleted && MatchReturn::ShowEnd(status.winnerID)) return;
    // Whom the server gave no answer may try again from home.
    if (error == SUCCESS || error == ONLINE_GAME_INVALID) {
        ::Settings::ClearLastOnlineGame();
        NetworkManager::Leave(false, true);
        UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_gameAlreadyClosed"));
    }
    NetworkManager::Disconnect();
    MatchHost::Session().Forget();
    GameManager::ClearGame(); // else its AI players would go on at home
    UIManager::Goto(eState::home);
}

// Who has paused the match can't go on with it any more.
void GameScreen::OnPhotonPlayerLost(const RelayMember& member)
{
    constexpr double pause = 0.5;
    if (!IsCurrentState() || !GameManager::game()) return;
    const Player* paused = PausedPlayer();
    // If the player with actor 3 has paused and member 3 is lost, the pause is lifted; losing
    // member 5 leaves it as it is.
    if (paused && paused->networkActor == member.number) Pause()->SetPause(GameManager::game()->devicePlayer(), false);
    if (NetworkManager::isHost()) Delay(*this, pause, GameManager::UpdateState);
}

// The host keeps the turn's clock alike everywhere. All devices remember the match, to find back.
void GameScreen::CheckSyncTimes()
{
    constexpr double pause = Config::timeGameSyncTimePassed;
    if (!Config::SetupIsOnline() || !NetworkManager::isJoined()) return;
    const double now = Clock::Game();
    // Sent by the host alone, and only while the turn has time left, so an expired clock isn't
    // passed on.
    if (NetworkManager::isHost() && GameManager::game()->timeLeft() > 0 && now - _timeLastSynced > pause) {
        _timeLastSynced = now;
        MatchActivity::SyncTime();
    }
    if (GameManager::hasStarted && !GameManager::players.empty() && now - _timeLastStoredGameTimeActive > pause) {
        _timeLastStoredGameTimeActive = now;
        MatchSettings::StoreLastOnlineGame();
    }
}

void GameScreen::CheckPlayerInactivity()
{
    Player* onTurn = GameManager::game()->player();
    if (!Config::SetupIsOnline() || !onTurn || !NetworkManager::isJoined() || !GameManager::hasStarted) return;
    if (NetworkManager::isHost()) {
        // The host lets a bot play for those who have quit or only watch, so that their turns
        // don't hold up the match.
        for (Player* player : GameManager::players)
            if ((player->isQuit || player->isSpectator) && !player->HasAutomatedAI()) player->StartAutomation(false);
        return CountInactivity(*onTurn);
    }
    // Automation belongs to the host: a device that isn't host stops any it still has, else two
    // could play for the same player.
    for (Player* player : GameManager::players)
        if (player->HasAutomatedAI()) player->StopAutomation();
    // Counted in the same field the host uses, so a device that becomes host goes on from this
    // value.
    if (!onTurn->isQuit && !onTurn->isSpectator) onTurn->timeInactive += float(Clock::Delta());
}

void GameScreen::CountInactivity(Player& player)
{
    constexpr float otherwise = 45;
    const bool isClaiming = GameManager::game()->mode() == GameControl::eMode::claim && !GameManager::isAutoSetup;
    // Claiming by hand has limits of its own; otherwise the turn time picks one from the table. An
    // index past the end, such as 3 in a table of three, gives 45 seconds.
    auto find = [&](float claiming, const auto& times) {
        const auto index = std::size_t(GameManager::turnTime);
        return isClaiming ? claiming : index < times.size() ? times[index] : otherwise;
    };
    const float warning = find(Config::multiplayerManualClaimWarningTime, Config::multiplayerWarningTimes);
    const float automation = find(Config::multiplayerManualClaimAutomatedTime, Config::multiplayerAutomateTimes);
    if (player.isAi()) return;
    player.timeInactive += float(Clock::Delta());
    // The flag keeps this to one message, although the count stays above the limit on later calls.
    if (player.timeInactive >= warning && !player.hasSentInactiveWarning) {
        player.hasSentInactiveWarning = true;
        MatchActivity::SendInactivityMessage(player, warning);
    }
    if (player.timeInactive < automation || player.HasAutomatedAI()) return;
    // Asked again once the relay is up to date: if the turn has passed on or the count is back
    // below the limit, no bot starts.
    MatchHost::Relay().WhenUpToDate([idle = Ref(player), automation] {
        const GameControl* game = GameManager::game();
        if (game && idle && game->player() == idle && idle->timeInactive >= automation) idle->StartAutomation(false);
    });
}

void GameScreen::OpenInactivityWarning(double seconds)
{
    // The attack is closed before the selection is cleared. The cover comes last, and any answer
    // to the popup lifts it. Seconds are cut, so 30.9 is shown as 30.
    CloseForTimeOut();
    ClearSelection();
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, false,
                                        [this](OverlayPopup::Response) { Cover()->Close(); },
                                        UICopy::Row(inactivityWarning), {std::to_string(int(seconds))});
    Cover()->Open();
}

// Here and on the other devices: what stays selected would open the next battle.
void GameScreen::ClearSelection()
{
    if (!Input()->selectionCount()) return;
    Input()->Clear();
    Action()->TriggerArrowsClear(false);
    MatchHost::MapFeedback().ClearSelection();
    GameManager::UpdateState();
}

void GameScreen::CloseInactivityWarning()
{
    // Hiding stands first so that it happens whatever else is open. The status tray follows only
    // if the warning was showing and neither a tray nor an announcement is there.
    if (HideInactivityWarning() && CurrentTray() == eTray::none && !Announcement()->HasAny())
        OpenTray(eTray::gameStatus);
}

bool GameScreen::HideInactivityWarning()
{
    // Lifted before the popup is looked at, so the cover goes even when the warning was already
    // closed.
    Cover()->Close();
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    if (!popup.IsOpen() || popup.CopyID() != inactivityWarning) return false;
    popup.Close();
    return true;
}

void GameScreen::SetPause(Player& player, bool isPaused)
{
    Pause()->SetPause(&player, isPaused);
}

Player* GameScreen::PausedPlayer() const
{
    // The field counts only while the pause tray is open; otherwise the answer is none, whatever
    // it still holds.
    return CurrentTray() == eTray::gamePause ? Pause()->pausedPlayer.Get() : nullptr;
}

void GameScreen::CloseForResults()
{
    // This ends the attack; the next step closes whichever tray is left, and announcements and
    // arrows follow, so that none of them stays over the results.
    CloseForTimeOut();
    OpenTray(eTray::none);
    MatchHost::Announcements().Reset();
    Action()->ClearScreen();
    Action()->TriggerArrowsClear(false);
}
