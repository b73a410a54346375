#pragma once
#include "engine/base/Event.h"
#include "network/RelayClient.h"

// What happens at the relay, for screens and the match. When it is told, NetworkManager already knows it, and the
// messages and ways to other screens that always follow are under way.
class NetworkEvents {
public:
    static Event<> OnConnected; // and in the lobby
    static Event<> OnDisconnected;
    static Event<> OnConnectionFailed; // follows when a connection that stood broke: a match reconnects
    static Event<> OnRoomListChanged;
    static Event<> OnRoomJoined;       // also a room of one's own; its options are taken over
    static Event<> OnRoomLeft;         // also when the connection is gone
    static Event<> OnJoinFailed;       // the player knows why
    static Event<> OnRandomJoinFailed; // nobody else looks for a match
    static Event<const RelayMember&> OnPlayerEntered;
    static Event<const RelayMember&> OnPlayerLeft;
    static Event<const RelayMember&> OnPlayerPropertiesChanged;
    static Event<const RelayMember&> OnHostChanged;
    static Event<const Json&> OnRoomPropertiesChanged; // the new ones
};
