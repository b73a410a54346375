#pragma once
#include "engine/base/Event.h"
#include "network/RelayClient.h"

// What happens at the relay, for screens and the match; NetworkManager knows it already. What players have to be told,
// and where it leads them, screens/RoomMessages sees to.
class NetworkEvents {
public:
    static Event<> OnConnected; // and in the lobby
    static Event<> OnDisconnected;
    static Event<> OnConnectionFailed; // follows when a connection that stood broke: a match reconnects
    static Event<> OnRoomListChanged;
    static Event<> OnRoomJoined;       // also a room of one's own; its options are taken over
    static Event<> OnRoomLeft;         // also when the connection is gone
    static Event<> OnRandomJoinFailed; // nobody else looks for a match
    static Event<const RelayMember&> OnPlayerEntered;
    static Event<const RelayMember&> OnPlayerLeft;
    static Event<const RelayMember&> OnPlayerPropertiesChanged;
    static Event<const RelayMember&> OnHostChanged;
    static Event<const Json&> OnRoomPropertiesChanged; // the new ones

    // Why this device didn't get into the room it asked for.
    enum JoinError {
        GameDoesNotExist = 32758,
        GameClosed = 32764,
        GameFull = 32765,
        OperationNotAllowedInCurrentState = -3,
    };
    static Event<int> OnJoinFailed;
    static Event<int> OnJoinRefused;   // by the backend, with its error
    static Event<int> OnCreateRefused; // the same for a room of one's own
};
