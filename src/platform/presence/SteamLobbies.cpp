/*
 * Pairs a network room with a Steam lobby. The host's side creates the lobby and writes its id
 * into the room; a joining player reads the id from the room and enters the same lobby.
 */
#include "platform/presence/SteamLobbies.h"
#include "backend/matches/GameSession.h"
#include "core/settings/Config.h"
#include "network/room/NetworkEvents.h"
#include "network/room/RoomInfoExtentions.h"
#include "platform/services/SteamSocial.h"

static void Create()
{
    constexpr int forAnybody = 0, forFriends = 2; // Steam's kinds of lobbies
    if (!NetworkManager::isJoined()) return;
    SteamSocial::Get().CreateLobby(Config::SetupIsFriends() ? forFriends : forAnybody, [](bool success) {
        if (success) NetworkManager::SetSteamLobbyID(SteamSocial::Get().CurrentLobbyID());
    });
}

static void Join()
{
    // Other ways into a room also end here and are turned away.
    if (NetworkManager::Entry() != NetworkManager::eEntry::joining) return;
    const uint64_t lobby = RoomInfoExtentions::GetSteamLobbyID(*NetworkManager::room());
    // An id of 0 stands for a room without a lobby.
    if (lobby != 0) SteamSocial::Get().JoinLobby(lobby, {});
}

void SteamLobbies::Listen()
{
    // Static locals are set up once, so a second call adds no second pair of handlers.
    static const EventToken tokens[] = {GameSession::Hosted.Add(Create), NetworkEvents::OnRoomJoined.Add(Join)};
}

void SteamLobbies::Leave()
{
    SteamSocial& steam = SteamSocial::Get();
    if (Config::SetupIsOnline() && steam.IsAuthenticated()) steam.LeaveLobby(steam.CurrentLobbyID());
}
