#pragma once
#include "engine/base/Json.h"
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

// What the relay asks of the rest of the server. All calls and answers come on the thread of the lines.
class RelayHost {
public:
    struct Player {
        int64_t userId = 0;
        std::string deviceId;
    };
    virtual ~RelayHost() = default;
    // Whose session this is; none when it is nobody's.
    virtual void FindPlayer(std::string session, std::function<void(std::optional<Player>)> then) = 0;
    virtual void Send(int line, std::string message) = 0;
    virtual void Close(int line) = 0;
    virtual void SaveRoom(std::string_view name, std::string text) = 0; // an empty text: the room is gone
    // What a device has told about the match in its room: 0, the players and the selection, from whoever made a move;
    // 1, the setup, from the host. Only the newest of each, with the next step.
    virtual void SaveEvent(std::string_view room, const Player& sender, int code, std::string content) = 0;
};

// The rooms in which games meet, and the messages that they send each other there. A line is one game's connection.
class Relay {
public:
    explicit Relay(RelayHost& host);
    ~Relay();
    void Restore(std::string_view name, std::string_view text); // a room that was saved comes back, empty

    void Opened(int line);
    void Received(int line, std::string_view message);
    void Closed(int line);
    void SignedOut(const RelayHost::Player& player); // has no line any more
    void MatchBegins(std::string_view room);         // who left before has no part in it
    void Step(double now);                           // seconds; at least once a second
    void Save();                                     // what the next step would have written, before the server ends

    bool IsInRoom(std::string_view room, int64_t userId) const; // now or since the match began
    bool IsThere(std::string_view room, int64_t userId) const;  // now
    bool IsHost(std::string_view room, int64_t userId) const;   // or was it last, when the room is empty
    bool HasRoom(std::string_view room) const;
    Json LastEvent(std::string_view room, int code) const; // null when there was none since the server began

private:
    struct Rooms;
    std::unique_ptr<Rooms> _rooms;
};
