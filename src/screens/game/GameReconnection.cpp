/*
 * Leads the player through a lost connection. Start runs when the connection fails, or when
 * GameScreen comes back from the background without a room; it halts the match, opens a popup and
 * sets off the search for the old room. While GameScreen steps, OnUpdate waits for the room and
 * then clears everything away, whereas a timeout asks whether to try again or quit.
 */
#include "screens/game/GameReconnection.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchTroopTray.h"
#include "network/match/MatchStart.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "screens/game/GameScreen.h"
#include "screens/lobby/AutoConnect.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

// These ids also serve to recognise the popups again: Start and Close compare them with the one on
// show.
static constexpr const char *lost = "popup_gameDroppedOutReconnectingPopup",
                            *failed = "popup_gameDroppedOutReconnectingFailedPopup",
                            *areYouSure = "popup_gameDroppedOutReconnectingPopupAreYouSure";

static OverlayPopup& Popup()
{
    return *UIManager::overlay()->Popup();
}

GameReconnection::GameReconnection(GameScreen& screen) : _screen(screen)
{
    _connectionFailed = NetworkEvents::OnConnectionFailed.Add([this] { Start(); });
    _timedOut = AutoConnect::OnTimedOut.Add([this] { TimeOut(); });
}

void GameReconnection::Start()
{
    // Start is called again for each new attempt, so everything below has to bear repetition.
    if (!_screen.IsCurrentState() || !Config::SetupIsOnline() || !GameManager::game()) return;
    // A match still getting ready, with no valid stored game to return to, is left at once instead
    // of being searched for.
    const bool hasBegun = !MatchHost::Announcements().IsGettingReady() || Settings::IsLastOnlineGameValid();
    if (!hasBegun) return MatchStart::LeaveWithoutLine();
    _isReconnecting = true;
    MatchHost::TroopTray().ForceClose();
    Settings::SetGameInProgress(false);
    GameManager::SetIsCutOff(true);
    if (Popup().IsOpen() && Popup().CopyID() == failed) Popup().Close(); // replaced, it would give the match up
    UIManager::overlay()->Spinner()->Close(); // that of a lost question would take the clicks on the popup
    Popup().Open(
        OverlayPopup::Type::Attention, false, true, [this](Response response) { OnConfirmButtonsSingle(response); },
        UICopy::Row(lost));
    AutoConnect::Setup(BaseScreen::eState::game, Settings::lastOnlineGameId(), false, true);
}

void GameReconnection::OnUpdate()
{
    // Close runs at each step while the room is joined, so it must do no harm when there is
    // nothing to close.
    if (NetworkManager::isJoined()) Close();
}

void GameReconnection::Close()
{
    _isReconnecting = false;
    const std::string& shown = Popup().CopyID();
    // Only the three popups of this class are closed. Another question that happens to be open
    // stays.
    if (!Popup().IsOpen() || (shown != lost && shown != failed && shown != areYouSure)) return;
    MatchHost::TroopTray().ForceClose();
    Popup().Close();
}

void GameReconnection::TimeOut()
{
    _isReconnecting = false;
    Popup().Close();
    UIManager::overlay()->Spinner()->Close();
    Popup().Open(
        OverlayPopup::Type::Attention, true, true, [this](Response response) { OnConfirmButtonsDouble(response); },
        UICopy::Row(failed));
}

void GameReconnection::CancelReconnection()
{
    _isReconnecting = false;
    // The search is stopped before the match is given up, so that it can't lead back into a match
    // just left.
    _screen.AutoConnect_Clear();
    GameManager::Quit(true, nullptr);
}

void GameReconnection::OnConfirmButtonsSingle(Response response)
{
    // Asking for certainty doesn't stop the search. If the room is found meanwhile, Close takes
    // this second question away too.
    if (response != Response::Reject) return;
    Popup().Open(
        OverlayPopup::Type::Attention, true, true, [this](Response answer) { OnConfirmResponse(answer); },
        UICopy::Row(areYouSure));
}

void GameReconnection::OnConfirmResponse(Response response)
{
    // Confirm means giving up here, but trying again in OnConfirmButtonsDouble below. Keep the two
    // handlers with their own popups.
    response == Response::Confirm ? CancelReconnection() : Start();
}

void GameReconnection::OnConfirmButtonsDouble(Response response)
{
    response == Response::Confirm ? Start() : CancelReconnection();
}
