/*
 * Decides whether a listed room is the one this device wants to join by itself. Each setter stores
 * one kind of identity and makes it the current join type, and IsMatch compares only that kind, so
 * a value left from an earlier setter has no effect.
 */
#include "network/room/MultiplayerAutoConnectInfo.h"
#include "network/room/RoomInfoExtentions.h"

void MultiplayerAutoConnectInfo::SetGameID(std::string gameID, bool isFriend, bool isRejoining)
{
    _isRejoining = isRejoining;
    _joinType = JoinType::GameID;
    _gameID = std::move(gameID);
    _friendFilter = isFriend ? FriendFilterType::Yes : FriendFilterType::No;
}

void MultiplayerAutoConnectInfo::SetShareKey(std::string shareKey)
{
    _joinType = JoinType::ShareKey;
    _shareKey = std::move(shareKey);
    _friendFilter = FriendFilterType::Unknown;
}

void MultiplayerAutoConnectInfo::SetSteamLobbyID(uint64_t steamLobbyID)
{
    _steamLobbyID = steamLobbyID;
    _joinType = JoinType::SteamLobbyID;
    _friendFilter = FriendFilterType::Unknown;
}

bool MultiplayerAutoConnectInfo::IsMatch(const RelayListing* room) const
{
    if (!room) return false;
    switch (_joinType) {
    case JoinType::GameID:
        // An ID may be the room's name or its share key. The check for empty keeps a blank ID from
        // matching a room whose key is blank.
        return room->name == _gameID || (!_gameID.empty() && RoomInfoExtentions::GetShareKey(*room) == _gameID);
    case JoinType::ShareKey:
        return !_shareKey.empty() && RoomInfoExtentions::GetShareKey(*room) == _shareKey;
    case JoinType::SteamLobbyID:
        return _steamLobbyID != 0 && RoomInfoExtentions::GetSteamLobbyID(*room) == _steamLobbyID;
    default:
        return false;
    }
}
