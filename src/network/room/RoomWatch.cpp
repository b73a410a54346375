#include "network/room/RoomWatch.h"
#include "backend/Zorv.h"
#include "backend/matches/ZorvGame.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/scene/Tween.h"
#include "engine/text/Literal.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "match/players/Player.h"
#include "match/turns/GameControl.h"
#include "network/room/Network.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "network/room/PhotonPlayerExtentions.h"
#include "network/room/RoomInfoExtentions.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

Event<> NetworkEvents::OnConnected, NetworkEvents::OnDisconnected, NetworkEvents::OnConnectionFailed,
    NetworkEvents::OnRoomListChanged, NetworkEvents::OnRoomJoined, NetworkEvents::OnRoomLeft,
    NetworkEvents::OnJoinFailed, NetworkEvents::OnRandomJoinFailed;
Event<const RelayMember&> NetworkEvents::OnPlayerEntered, NetworkEvents::OnPlayerLeft,
    NetworkEvents::OnPlayerPropertiesChanged, NetworkEvents::OnHostChanged;
Event<const Json&> NetworkEvents::OnRoomPropertiesChanged;
std::function<void()> RoomWatch::openGames, RoomWatch::repeatEnd;

namespace {
using eState = BaseScreen::eState;
using eEntry = NetworkManager::eEntry;

bool IsShown(eState state)
{
    return UIManager::current && UIManager::current->State() == state;
}

bool IsAnyShown(std::initializer_list<eState> states)
{
    return std::ranges::any_of(states, IsShown);
}

void ShowError(std::string_view key, const OverlayPopup::Arguments& arguments = {})
{
    if (OverlayScreen* overlay = UIManager::overlay())
        overlay->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row(key), arguments);
}

void StopAutoConnect()
{
    if (UIManager::current) UIManager::current->AutoConnect_Clear();
}

void OpenGames()
{
    if (RoomWatch::openGames) RoomWatch::openGames();
}

// A server next door answers while the screen that asked is still on its way: what leads back from there waits for it.
void WhenScreenStands(std::function<void()> call)
{
    constexpr double look = 0.05;
    if (!UIManager::IsTransitioning()) return call();
    Delay(look, [call = std::move(call)] { WhenScreenStands(call); });
}

bool MustForget(int error)
{
    return ZorvErrorCodeUtil::IsBanned(error) || ZorvErrorCodeUtil::IsSuspended(error) ||
           ZorvErrorCodeUtil::IsLogInRequired(error);
}

std::string_view AccountError(int error, std::string_view other)
{
    if (ZorvErrorCodeUtil::IsSuspended(error)) return "error_userSuspended";
    if (ZorvErrorCodeUtil::IsBanned(error)) return "error_userBanned";
    return ZorvErrorCodeUtil::IsLogInRequired(error) ? "error_invalidGame" : other;
}

std::string_view JoinError(int error)
{
    switch (error) {
    case GAME_NOT_OPEN:
    case OTHER_SUSPECTER_COLLUDER:
        return "error_invalidGame";
    case STEAM_ACCOUNT_RESTRICTED:
        return "popup_gameJoin_steamRestricted";
    case STEAM_ACCOUNT_BANNED:
        return "popup_gameJoin_steamBanned";
    default:
        return AccountError(error, "popup_onlineServerErrorJoin");
    }
}

void LeaveSeats(bool forceLeave)
{
    if (!IsShown(eState::settingsPlayers)) return;
    NetworkManager::Leave(forceLeave, true);
    UIManager::Back();
}
} // namespace

void RoomWatch::Connected()
{
    PhotonPlayerExtentions::SetPhotonData();
    NetworkEvents::OnConnected.Raise();
}

void RoomWatch::Disconnected()
{
    NetworkManager::SetEntry(eEntry::none);
    NetworkEvents::OnDisconnected.Raise();
}

void RoomWatch::ConnectionFailed(std::string_view reason)
{
    if (MatchHost::Analytics().IsAvailable()) MatchHost::Analytics().SendEvent("GameDisconnect");
    NetworkEvents::OnConnectionFailed.Raise();
}

void RoomWatch::RoomListChanged()
{
    NetworkEvents::OnRoomListChanged.Raise();
}

void RoomWatch::CreatedRoom()
{
    NetworkManager::SetMapSettings();
}

void RoomWatch::JoinedRoom()
{
    const eEntry entry = NetworkManager::Entry();
    const RelayRoom& room = *NetworkManager::room();
    const std::string name = room.name;
    if (entry != eEntry::hosting) NetworkManager::GetMapSettings();
    if (entry == eEntry::returning && UIManager::current) {
        if (!IsShown(eState::game) && room.members.size() == 1) { // the others have finished the match
            Settings::ClearLastOnlineGame();
            ShowError("popup_gameAlreadyClosed");
            StopAutoConnect();
            return NetworkManager::Leave(false, true);
        }
        UIManager::current->Reconnect_Succeeded();
    }
    Settings::SetLastOnlineGameId(name); // without the time: no match runs yet
    // The automatch sees to its record itself.
    if (entry == eEntry::hosting && RoomInfoExtentions::GetHostType(room) != NetworkManager::eHostType::automatch)
        GameManager::Create(Config::setupGameType(), {}, OnErrorCreateServerSessionCreate, name, false);
    NetworkEvents::OnRoomJoined.Raise();
}

void RoomWatch::JoinFailed(int code)
{
    const eEntry entry = NetworkManager::Entry();
    NetworkManager::SetEntry(eEntry::none);
    WhenScreenStands([code, entry] {
        const bool isGone = code == GameDoesNotExist || code == GameClosed;
        if (isGone && UIManager::InGameScreen()) {
            if (Settings::IsLastOnlineGameValid()) GameManager::ConfirmQuit(true);
            ShowError("popup_gameAlreadyClosed");
        } else if (isGone) {
            LeaveSeats(true);
            ShowError("error_gameNotAvailable");
        } else if (code == GameFull) {
            LeaveSeats(false);
            if (entry == eEntry::joining) ShowError("popup_gameFull_Photon");
        } else if (code == OperationNotAllowedInCurrentState) {
            ShowError("popup_gameAlreadyClosed");
        } else {
            LeaveSeats(false);
            ShowError("popup_gameJoinInviteGameNotExisting");
        }
        Settings::ClearLastOnlineGame();
        StopAutoConnect();
        NetworkEvents::OnJoinFailed.Raise();
    });
}

void RoomWatch::RandomJoinFailed(int code)
{
    NetworkManager::SetEntry(eEntry::none);
    NetworkEvents::OnRandomJoinFailed.Raise();
}

void RoomWatch::CreateFailed(int code)
{
    OnErrorCreateServerSessionCreate(code);
}

// Who left by themselves is already on their way to another screen.
void RoomWatch::LeftRoom()
{
    NetworkManager::SetEntry(eEntry::none);
    if (IsShown(eState::settingsPlayers) && !UIManager::IsTransitioning()) {
        OpenGames();
        if (!NetworkManager::isOnline() && Config::SetupIsHost()) ShowError("popup_gameClosedHostHasNoInternet");
    }
    NetworkEvents::OnRoomLeft.Raise();
}

void RoomWatch::PlayerEntered(const RelayMember& member)
{
    NetworkEvents::OnPlayerEntered.Raise(member);
}

void RoomWatch::PlayerLeft(const RelayMember& member)
{
    const RelayRoom& room = *NetworkManager::room();
    if (IsShown(eState::settingsPlayers) && member.device == RoomInfoExtentions::GetDeviceId(room)) {
        ShowError("popup_gameLobbyHostMissing", {Literal(RoomInfoExtentions::GetUsername(room, true))});
        NetworkManager::Leave(false, true);
        OpenGames();
    }
    NetworkEvents::OnPlayerLeft.Raise(member);
}

void RoomWatch::HostChanged(const RelayMember& host)
{
    const auto user = host.properties[PhotonPlayerExtentions::USER_ID].To<int64_t>();
    NetworkBehaviour::RaisePathEvent(NetworkBehaviour::EventID::ChangeHost, {user ? int32_t(*user) : -1});
    if (NetworkManager::isHost()) TakeOver();
    NetworkEvents::OnHostChanged.Raise(host);
}

// Only the host moves for AI players.
void RoomWatch::TakeOver()
{
    MatchHost::Session().ChangeHost();
    if (!UIManager::InGameScreen() || MatchHost::Announcements().IsGettingReady()) return;
    if (GameManager::isProcessingResults) {
        if (repeatEnd) repeatEnd();
        return;
    }
    if (!Network::IsGame()) return;
    for (Player* player : GameManager::players)
        if (player->IsCurrentlyAutomated() && !player->HasAutomatedAI()) player->StartAutomation(false);
    Player* player = GameManager::game()->player();
    if (player && player->isCurrentlyAI()) player->currentAI()->NextAction();
    constexpr double pause = 0.5;
    Delay(pause, [] {
        if (Network::IsGame()) MatchHost::Screen().Refresh();
    });
}

void RoomWatch::RoomPropertiesChanged(const Json& changes)
{
    NetworkEvents::OnRoomPropertiesChanged.Raise(changes);
}

void RoomWatch::PlayerPropertiesChanged(const RelayMember& member)
{
    NetworkEvents::OnPlayerPropertiesChanged.Raise(member);
}

void RoomWatch::Called(const RelayCall& call)
{
    Network::Receive(call);
}

void RoomWatch::OnErrorCreateServerSessionJoin(int error)
{
    NetworkManager::SetEntry(eEntry::none);
    WhenScreenStands([error] {
        const bool isInside = IsAnyShown({eState::settingsPlayers, eState::multiplayerAutomatch});
        if (!isInside && !IsShown(eState::multiplayerGames)) return;
        if (MustForget(error)) Settings::ClearLastOnlineGame();
        ShowError(JoinError(error), {std::to_string(error)});
        if (error == OTHER_SUSPECTER_COLLUDER)
            Zorv::Game().UpdateGamesList([](const DServerApi&, int) { NetworkEvents::OnRoomListChanged.Raise(); });
        if (ZorvErrorCodeUtil::IsLogInRequired(error)) UIManager::Goto(eState::age, false, true);
        if (!isInside) return; // the list of matches stays as it is
        NetworkManager::Disconnect();
        constexpr double pause = 0.5;
        if (!ZorvErrorCodeUtil::IsLogInRequired(error)) Delay(pause, UIManager::Back);
    });
}

void RoomWatch::OnErrorCreateServerSessionCreate(int error)
{
    NetworkManager::SetEntry(eEntry::none);
    WhenScreenStands([error] {
        if (!IsAnyShown({eState::settingsPlayers, eState::multiplayerAutomatch})) return;
        UIManager::Back();
        ShowError(AccountError(error, "popup_onlineServerErrorCreate"), {std::to_string(error)});
        if (ZorvErrorCodeUtil::IsLogInRequired(error)) UIManager::Goto(eState::age, false, true);
    });
}
