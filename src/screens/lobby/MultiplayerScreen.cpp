/*
 * Takes the player from a list, a share key or an invitation to the seats of a match. JoinGame
 * joins the chosen room and waits for its map to be shown before it moves on, while JoinByShareKey
 * and JoinBySteamLobbyID go through JoinListed, which moves on at once. The JoinAfterInvite
 * methods only leave a target with AutoConnect, which is checked on entering, on reaching the
 * lobby and at each change of the list. Rooms are found in a list that can change, so they are
 * copied before the join.
 */
#include "screens/lobby/MultiplayerScreen.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/StringUtil.h"
#include "map/MapDisplay.h"
#include "match/MatchHost.h"
#include "match/board/MapManager.h"
#include "match/host/MatchSession.h"
#include "network/room/RoomInfoExtentions.h"
#include "screens/lobby/AutoConnect.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

using eHostType = NetworkManager::eHostType;

void MultiplayerScreen::Enter()
{
    BaseScreen::Enter();
    // A list screen is no place inside a room, so whatever room is left over is given up before a
    // new target is looked for.
    NetworkManager::Leave(false, MatchHost::Session().isJoined);
    // A match that is still remembered goes first, and AutoConnect is set up to return to it.
    // Otherwise a target that was left before the screen was entered, say by JoinAfterInvite, gets
    // its check now.
    if (::Settings::IsLastOnlineGameValid())
        AutoConnect::Setup(State(), ::Settings::lastOnlineGameId(), true, true);
    else
        AutoConnect::Check();
}

void MultiplayerScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    // Stops listening before anything else, or a map that is ready late would still pull the
    // player to the seats from OnMapReady.
    _mapReady = {};
    // Who turns elsewhere while a match is being joined doesn't want it any more.
    const bool isOnTheWay = stateNext == eState::settingsPlayers || stateNext == eState::game;
    // This ends a join that is still under way; a room that has been entered isn't left here.
    if (!isOnTheWay && NetworkManager::Entry() == NetworkManager::eEntry::joining) NetworkManager::Leave(true, true);
}

void MultiplayerScreen::OnJoinedLobby()
{
    if (IsActive()) AutoConnect::Check();
}

void MultiplayerScreen::Paused(bool paused)
{
    if (!paused && IsActive()) OnRoomsChanged(); // much may have changed meanwhile
}

void MultiplayerScreen::OnRoomsChanged()
{
    if (IsActive()) AutoConnect::Check();
}

void MultiplayerScreen::JoinGame(bool isFriends, const std::string& roomId)
{
    // The second condition also catches a repeated press while the first join is still running.
    if (!NetworkManager::isConnected() || NetworkManager::Entry() != NetworkManager::eEntry::none) return;
    const RelayListing* found = NetworkManager::GetRoom(roomId);
    // The pointer is handed over as it is, null included if the room has gone since the card was
    // drawn. The copy further down relies on a no in that case. Without a message to give, the
    // attempt ends silently.
    if (!NetworkManager::CanJoin(found)) {
        if (const DTranslation* reason = NetworkManager::GetCanJoinMessage(found))
            UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, reason);
        return;
    }
    const RelayListing room = *found; // the list can change
    // The player's own choice replaces an automatic join that may be pending.
    AutoConnect_Clear();
    ::Config::SetSetupGameType(isFriends ? eGameSetupType::friendsJoin : eGameSetupType::onlineJoin);
    // Added before Show is called, so that the event isn't missed even if the map is ready at
    // once.
    _mapReady = MapDisplay::MapReady.Add([this](bool success) { OnMapReady(success); });
    NetworkManager::Join(false, isFriends ? eHostType::friends : eHostType::others, room.name, false);
    MapManager::SetMap(RoomInfoExtentions::GetPack(room));
    MapDisplay::Show(true, true);
}

// Serves one join and then lets go of the event. If the map failed, or the join fell through while
// it was loading, the player stays on the list and just the spinner closes.
void MultiplayerScreen::OnMapReady(bool success)
{
    _mapReady = {};
    if (success && NetworkManager::Entry() != NetworkManager::eEntry::none)
        return UIManager::Goto(eState::settingsPlayers);
    UIManager::overlay()->Spinner()->Close();
}

void MultiplayerScreen::JoinListed(const RelayListing& room, bool fromSharedKey)
{
    ::Config::SetSetupGameType(eGameSetupType::friendsJoin);
    CloseTray(eTray::none);
    // If the room's map isn't found, the current one stays and the join goes on.
    if (const DMap* map = RoomInfoExtentions::GetPack(room)) MapManager::SetMap(map);
    NetworkManager::Join(false, RoomInfoExtentions::GetHostType(room), room.name, fromSharedKey);
    UIManager::Goto(eState::settingsPlayers);
}

const DTranslation* MultiplayerScreen::JoinByShareKey(const std::string& shareKey)
{
    // Spaces around the key and small letters don't matter: " ab12 " is looked up as "AB12".
    const std::string key = StringUtil::ToUpper(StringUtil::Trim(shareKey));
    // Doubles as the answer for an empty key, no connection and a key that no room has, and as a
    // fallback when a room can't be joined but gives no reason. Null means that the join has
    // begun.
    const DTranslation* const unknown = UICopy::Row("popup_gameJoinShareIdFailed");
    if (key.empty() || !NetworkManager::isConnected()) return unknown;
    auto found = std::ranges::find(NetworkManager::rooms(), key, RoomInfoExtentions::GetShareKey);
    if (found == NetworkManager::rooms().end()) return unknown;
    if (!NetworkManager::CanJoin(&*found)) {
        const DTranslation* reason = NetworkManager::GetCanJoinMessage(&*found);
        return reason ? reason : unknown;
    }
    // Passes a copy, since joining may change the list that the iterator points into.
    JoinListed(RelayListing(*found), true);
    return nullptr;
}

bool MultiplayerScreen::JoinBySteamLobbyID(uint64_t steamLobbyID)
{
    // Unlike with the share key, the caller learns only that it didn't work, not why.
    if (steamLobbyID == 0 || !Platform::isSteam()) return false;
    auto found = std::ranges::find(NetworkManager::rooms(), steamLobbyID, RoomInfoExtentions::GetSteamLobbyID);
    if (found == NetworkManager::rooms().end() || !NetworkManager::CanJoin(&*found)) return false;
    JoinListed(RelayListing(*found), false);
    return true;
}

// The target is stored in either case. On the current screen Enter won't run again, so the list is
// checked right away; elsewhere the check comes with entering. The two methods below work alike
// with other kinds of key.
void MultiplayerScreen::JoinAfterInvite(const std::string& gameID)
{
    AutoConnect::Setup(State(), gameID, true, false);
    if (IsCurrentState()) OnRoomsChanged();
}

void MultiplayerScreen::JoinAfterInviteByShareKey(const std::string& shareKey)
{
    AutoConnect::SetupByShareKey(State(), shareKey);
    if (IsCurrentState()) OnRoomsChanged();
}

void MultiplayerScreen::JoinAfterInviteBySteamLobbyID(uint64_t steamLobbyID)
{
    AutoConnect::SetupBySteamLobbyID(State(), steamLobbyID);
    if (IsCurrentState()) OnRoomsChanged();
}
