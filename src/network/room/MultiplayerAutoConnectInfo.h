#pragma once
#include "network/RelayClient.h"
#include <cstdint>
#include <string>

// The room that this device joins by itself as soon as it can.
class MultiplayerAutoConnectInfo {
public:
    enum class JoinType { None = 0, GameID = 1, ShareKey = 2, SteamLobbyID = 3 };
    enum class FriendFilterType { No = 0, Yes = 1, Unknown = 2 }; // the lists to look in: public, friends', all

    void Clear() { *this = {}; }
    void SetGameID(std::string gameID, bool isFriend, bool isRejoining); // or its share key: links have either
    void SetShareKey(std::string shareKey);
    void SetSteamLobbyID(uint64_t steamLobbyID);

    bool Enabled() const { return _joinType != JoinType::None; }
    bool IsRejoining() const { return _isRejoining; } // to a match that was being played
    bool IsFriend() const { return _friendFilter != FriendFilterType::No; }
    FriendFilterType FriendFilter() const { return _friendFilter; }
    const std::string& GameID() const { return _gameID; }
    bool IsMatch(const RelayListing* room) const;

private:
    JoinType _joinType = JoinType::None;
    bool _isRejoining = false;
    std::string _gameID, _shareKey;
    uint64_t _steamLobbyID = 0;
    FriendFilterType _friendFilter = FriendFilterType::No;
};
