#pragma once
#include "engine/base/Clock.h"
#include "engine/base/Json.h"
#include "network/RelayLine.h"
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A player's device in a room.
struct RelayMember {
    int number = 0; // 0 outside a room
    std::string device;
    Json properties = Json::Object(); // the relay itself wrote userId and deviceId
};

// A room as the lobby shows it.
struct RelayListing {
    std::string name;
    bool isOpen = false;
    int players = 0, maxPlayers = 0;
    Json properties = Json::Object(); // outside only those that its host lets the lobby see
};

// The room that this device is in.
struct RelayRoom : RelayListing {
    bool isVisible = false;
    std::vector<RelayMember> members; // in joining order, alike on every device
    int host = 0, me = 0;             // members' numbers

    const RelayMember* Find(int number) const;
};

// A call from a device to the others of its room.
struct RelayCall {
    int view = 0;
    std::string name;
    Json::List args;
    int from = 0; // the sender's number; a kept call can outlive its sender's stay
    std::string device;
    int64_t user = 0;    // the sender's account: two can claim one device
    bool byHost = false; // the sender was the host then
    bool isKept = false; // from before this device came
};

// What happens at the relay.
class RelayListener {
public:
    virtual ~RelayListener() = default;
    virtual void Connected() {}
    virtual void Disconnected() {} // after Disconnect, a failed attempt to connect or a broken connection
    virtual void ConnectionFailed(std::string_view reason) {} // follows Disconnected when a connection that stood broke
    virtual void RoomListChanged() {}
    virtual void CreatedRoom() {} // before JoinedRoom
    virtual void JoinedRoom() {}
    virtual void JoinFailed(int code) {}
    virtual void RandomJoinFailed(int code) {}
    virtual void CreateFailed(int code) {}
    virtual void LeftRoom() {} // also when the connection is gone
    virtual void PlayerEntered(const RelayMember& member) {}
    virtual void PlayerLeft(const RelayMember& member) {}
    virtual void HostChanged(const RelayMember& host) {}
    virtual void RoomPropertiesChanged(const Json& changes) {}
    virtual void PlayerPropertiesChanged(const RelayMember& member) {}
    virtual void Called(const RelayCall& call) {}
};

// This device's connection to the relay, where games meet in rooms. Lives on the main thread and never waits; what it
// is asked for is answered through the listener. What is asked while it can't be done has no effect.
class RelayClient final : private RelayLine::Listener {
public:
    enum class Target { All, Others, Host, AllKept, OthersKept }; // kept calls also reach who joins later

    struct Greeting {
        std::string session;              // of the signed-in player
        std::string application, version; // rooms of others are unseen
    };
    struct NewRoom {
        bool isOpen = true, isVisible = true;
        int maxPlayers = 6;
        int emptyTime = 0; // milliseconds that it lives without players
        Json properties = Json::Object();
        std::vector<std::string> listed; // keys of the properties that the lobby sees
    };

    RelayClient(RelayListener& listener, RelayLine::Opener open);
    ~RelayClient() override;
    RelayClient(const RelayClient&) = delete;

    void Connect(Greeting greeting);
    void Disconnect();
    // After a longer pause of the program the line counts as broken, though it hasn't told so yet.
    void SetBackgroundTimeout(double seconds) { _longestPause = seconds; }
    void EndPause(double seconds);
    bool IsConnected() const { return _isConnected; }
    bool IsInLobby() const { return _isConnected && !_room && !_isLeaving; }
    int32_t ServerTime() const; // milliseconds, wrapping; 0 before the first connection
    std::optional<int> RoundTrip() const { return _line ? _line->RoundTrip() : std::nullopt; } // milliseconds

    const std::vector<RelayListing>& Rooms() const { return _rooms; }
    const RelayRoom* Room() const { return _room.get(); } // none outside a room
    const RelayMember& Me() const { return _me; }
    bool IsHost() const { return _room && _room->host == _room->me; }

    // They say whether the question could be sent.
    bool Create(const NewRoom& room);
    bool Join(std::string_view name);
    bool JoinRandom(const Json& expected, int maxPlayers); // a room with just these properties and places
    void Leave();

    void SetMyProperties(const Json& changes); // also before a room; a null takes one away
    // The host's, and there at once: any of open, visible, maxPlayers and properties.
    void SetRoom(const Json& changes);
    void SetHost(int number); // the host's; a member may take the role over from a host who is long silent

    // Runs here before it returns, when this device is among those meant.
    void Call(int view, std::string_view name, Target target, Json::List args);
    void Tell(int code, Json content); // stored with the match, for whoever comes back to it

private:
    void Opened() override;
    void Received(std::string_view text) override;
    void Ended(std::string_view reason) override;

    void TakeRooms(const Json& message);
    void TakeJoined(const Json& message);
    void TakeChanges(const Json& message);
    void TakeRefusal(const Json& message);
    void Take(const Json& message);
    bool Ask(Json question);
    bool Forget(); // all of the connection; says whether it was in a room

    RelayListener& _listener;
    const RelayLine::Opener _open;
    std::unique_ptr<RelayLine> _line;
    Greeting _greeting;
    bool _isConnected = false, _isAsking = false, _isLeaving = false;
    bool _isListOld = false;     // the next list of rooms is a whole one
    bool _isToldFailure = false; // in the log: once, until the relay is reached again
    double _longestPause = 60;
    int64_t _serverTime = 0; // at the greeting
    Stopwatch _sinceGreeting;
    std::vector<RelayListing> _rooms;
    std::unique_ptr<RelayRoom> _room;
    RelayMember _me;
    std::shared_ptr<bool> _isThere = std::make_shared<bool>(true); // for what is posted
};
