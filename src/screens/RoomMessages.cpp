/*
 * Turns what the network tells of rooms into messages and changes of screen. Listen ties the
 * handlers to NetworkEvents and to two alerts that come by name. Failed or refused joins, refused
 * creations and failed connections go through WhenScreenStands first, so that they judge the
 * screen the player ends up on and not one that is still leaving. A joined room matters here only
 * to a player who is returning to a match: then either the screen goes on with it or the match's
 * record decides.
 */
#include "screens/RoomMessages.h"
#include "backend/Zorv.h"
#include "backend/matches/MatchStatus.h"
#include "backend/matches/ZorvGame.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/TranslationData.h"
#include "engine/scene/Tween.h"
#include "engine/text/Literal.h"
#include "match/GameManager.h"
#include "network/room/Network.h"
#include "network/room/NetworkEvents.h"
#include "network/room/RoomInfoExtentions.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

namespace {
using eState = UIManager::eState;
using eEntry = NetworkManager::eEntry;

// False without a current screen, so callers needn't ask for one before.
bool IsShown(eState state)
{
    return UIManager::current && UIManager::current->State() == state;
}

// Without an overlay the message is dropped, not kept for later.
void ShowError(UICopy::Text text, const OverlayPopup::Arguments& arguments = {})
{
    if (OverlayScreen* overlay = UIManager::overlay())
        overlay->Popup()->Open(OverlayPopup::Type::Error, text, arguments);
}

void ShowError(std::string_view key, const OverlayPopup::Arguments& arguments = {})
{
    ShowError(UICopy::Row(key), arguments);
}

// A server next door answers while the screen that asked is still on its way: what leads back from there waits for it.
void WhenScreenStands(std::function<void()> call)
{
    constexpr double look = 0.05;
    // With no transition the call runs at once, inside this function. Otherwise it looks again
    // every 0.05 seconds for as long as the transition lasts, so what is passed in must own its
    // data.
    if (!UIManager::IsTransitioning()) return call();
    Delay(look, [call = std::move(call)] { WhenScreenStands(call); });
}

// The order decides for an error that fits more than one test: suspended, then banned, then the
// missing log-in. The caller's own key is for the rest.
std::string_view AccountError(int error, std::string_view other)
{
    if (ZorvErrorCodeUtil::IsSuspended(error)) return "error_userSuspended";
    if (ZorvErrorCodeUtil::IsBanned(error)) return "error_userBanned";
    return ZorvErrorCodeUtil::IsLogInRequired(error) ? "error_invalidGame" : other;
}

// Codes that belong to joining have their own texts here; the others are left to AccountError,
// with the general join error as its last resort.
UICopy::Text JoinError(int error)
{
    switch (error) {
    case GAME_NOT_OPEN:
        return UICopy::Row("error_invalidGame");
    case OTHER_SUSPECTER_COLLUDER: // or one has blocked the other, and nobody is to learn who
        return TranslationData::extra().popup_gameNotForYou();
    case STEAM_ACCOUNT_RESTRICTED:
        return UICopy::Row("popup_gameJoin_steamRestricted");
    case STEAM_ACCOUNT_BANNED:
        return UICopy::Row("popup_gameJoin_steamBanned");
    default:
        return UICopy::Row(AccountError(error, "popup_onlineServerErrorJoin"));
    }
}

std::string_view JoinFailure(int code)
{
    switch (code) {
    case NetworkEvents::GameDoesNotExist:
    case NetworkEvents::GameClosed:
        return "error_gameNotAvailable";
    case NetworkEvents::GameFull:
        return "popup_gameFull_Photon";
    case NetworkEvents::OperationNotAllowedInCurrentState:
        return "popup_gameAlreadyClosed";
    default:
        return "popup_gameJoinInviteGameNotExisting";
    }
}

void OnJoinFailed(int code)
{
    WhenScreenStands([code] {
        // Kept now, because quitting and going back change the screen, and three later steps
        // depend on where the player was.
        const bool wasPlaying = UIManager::InGameScreen(); // there is no way back into that match
        if (wasPlaying) GameManager::ConfirmQuit(true);
        NetworkManager::Leave(true, true); // the match record was joined all the same
        if (IsShown(eState::settingsPlayers)) UIManager::Back();
        if (wasPlaying) UIManager::overlay()->Popup()->Close(); // that the way back is looked for
        // Opened after the popup was closed above, which would otherwise take this message away as
        // well.
        ShowError(wasPlaying ? "popup_gameAlreadyClosed" : JoinFailure(code));
        Settings::ClearLastOnlineGame();
        if (UIManager::current) UIManager::current->AutoConnect_Clear();
    });
}

// The screens that a refusal leads out of. OnJoinRefused also answers on the list of matches,
// OnCreateRefused only on these.
bool IsInside()
{
    return IsShown(eState::settingsPlayers) || IsShown(eState::multiplayerAutomatch);
}

// Where the line has broken, that leads back, too.
void LeaveOnce()
{
    // Asked when the pause is over, not when it begins: if something else has led back by then,
    // another step back would go one screen too far.
    if (IsInside() && !UIManager::IsTransitioning()) UIManager::Back();
}

// On the list of matches the player reads the error and stays there, unless a log-in is required.
// From inside, the connection is closed and the way leads back after half a second, or straight to
// the age screen for the log-in.
void OnJoinRefused(int error)
{
    WhenScreenStands([error] {
        const bool isInside = IsInside();
        if (!isInside && !IsShown(eState::multiplayerGames)) return;
        const bool mustLogIn = ZorvErrorCodeUtil::IsLogInRequired(error);
        // Only trouble with the account makes the device forget the last online match; after other
        // refusals it stays stored.
        if (mustLogIn || ZorvErrorCodeUtil::IsBanned(error) || ZorvErrorCodeUtil::IsSuspended(error))
            Settings::ClearLastOnlineGame();
        ShowError(JoinError(error), {std::to_string(error)});
        // This match isn't for the player, so the list is fetched again, and its listeners are
        // called only when the answer is there.
        if (error == OTHER_SUSPECTER_COLLUDER)
            Zorv::Game().UpdateGamesList([](const DServerApi&, int) { NetworkEvents::OnRoomListChanged.Raise(); });
        if (!isInside && !mustLogIn) return; // the list of matches stays as it is
        NetworkManager::Disconnect();
        constexpr double pause = 0.5;
        // The cast to void gives both branches the same type, as Goto returns nothing.
        mustLogIn ? UIManager::Goto(eState::age, false, true) : void(Delay(pause, LeaveOnce));
    });
}

// Ignored once the player has left the screens that wait for a match. A missing log-in leads on to
// the age screen after the step back.
void OnCreateRefused(int error)
{
    WhenScreenStands([error] {
        if (!IsInside()) return;
        NetworkManager::Leave(false, false);
        UIManager::Back();
        ShowError(AccountError(error, "popup_onlineServerErrorCreate"), {std::to_string(error)});
        if (ZorvErrorCodeUtil::IsLogInRequired(error)) UIManager::Goto(eState::age, false, true);
    });
}

// The others may have played on since home asked how the match stands, and whoever is there may go before they tell; or
// home hadn't asked. The match's record tells.
void ReturnByRecord()
{
    MatchStatus::Ask(NetworkManager::room()->name, [](const MatchStatus& status, int error) {
        // The answer comes later, when the player may have given up the return or lost the room,
        // so both are asked again.
        if (NetworkManager::Entry() != eEntry::returning || !NetworkManager::isJoined()) return; // it begins anew
        if (ZorvErrorCodeUtil::IsOffline(error)) return NetworkManager::Disconnect();            // so does this
        // An invalid match is an answer, too: it isn't running, so the return ends. With another
        // error nothing is known about the match, and the return goes on as if it were running.
        const bool isAnswered = error == SUCCESS || error == ONLINE_GAME_INVALID;
        if (status.isRunning || !isAnswered) return UIManager::current->Reconnect_Succeeded();
        ShowError("popup_gameAlreadyClosed"); // they have finished the match
        UIManager::current->AutoConnect_Clear();
        NetworkManager::Leave(false, true);
    });
}

// Rooms entered in other ways are not handled here. With the match screen still up, the return has
// succeeded without a question to the record.
void OnRoomJoined()
{
    if (NetworkManager::Entry() != eEntry::returning || !UIManager::current) return;
    if (!IsShown(eState::game)) return ReturnByRecord();
    UIManager::current->Reconnect_Succeeded();
}

// Who left by themselves is already on their way to another screen.
void OnRoomLeft()
{
    if (!IsShown(eState::settingsPlayers) || UIManager::IsTransitioning()) return;
    // While the connection stands, the list appears without a message; only a lost connection is
    // explained.
    UIManager::Goto(eState::multiplayerGames);
    if (!NetworkManager::isConnected()) ShowError("popup_gameClosedHostHasNoInternet");
}

// Before the room was entered there is none to leave.
void OnConnectionFailed()
{
    WhenScreenStands([] {
        // OnRoomLeft looks at the screen once more, so this has no effect away from
        // settingsPlayers.
        if (Config::SetupIsOnline() && !NetworkManager::isJoined()) OnRoomLeft();
    });
}

void OnPlayerLeft(const RelayMember& member)
{
    const RelayRoom* room = NetworkManager::room();
    // Only the member on the device that the room itself names matters; when another one leaves,
    // nothing happens here.
    if (!room || !IsShown(eState::settingsPlayers) || member.device != RoomInfoExtentions::GetDeviceId(*room)) return;
    // The name is read from the room, so this must come before Leave.
    ShowError("popup_gameLobbyHostMissing", {Literal(RoomInfoExtentions::GetUsername(*room, true))});
    NetworkManager::Leave(false, true);
    UIManager::Goto(eState::multiplayerGames);
}

void ShowAlert(int playerIndex, const DTranslation& text)
{
    constexpr float seconds = 4;
    // The alert carries a player's index, and only a device to which that player belongs shows it.
    if (!Network::IsDevicePlayer(playerIndex) || !UIManager::overlay()) return;
    UIManager::overlay()->Popup()->Tell(OverlayPopup::Type::Info, std::string(text.copy()), seconds);
}
} // namespace

void RoomMessages::Listen()
{
    // Static, so the tokens last as long as the program and a second call wouldn't add the
    // handlers again.
    static const EventToken tokens[] = {
        NetworkEvents::OnJoinFailed.Add(OnJoinFailed),
        NetworkEvents::OnJoinRefused.Add(OnJoinRefused),
        NetworkEvents::OnCreateRefused.Add(OnCreateRefused),
        NetworkEvents::OnRoomJoined.Add(OnRoomJoined),
        NetworkEvents::OnRoomLeft.Add(OnRoomLeft),
        NetworkEvents::OnPlayerLeft.Add(OnPlayerLeft),
        NetworkEvents::OnConnectionFailed.Add(OnConnectionFailed),
    };
    Network::Alert().Receive("RPC_ShowStalling",
                             [](int player) { ShowAlert(player, *TranslationData::alert().game_stallingWarning()); });
    Network::Alert().Receive("RPC_ShowSurrender",
                             [](int player) { ShowAlert(player, *TranslationData::alert().game_surrenderWarning()); });
}
