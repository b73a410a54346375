#pragma once
#include "engine/base/Json.h"
#include "server/Relay.h"
#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// One room: who is in it, what it is like, and the calls that it keeps for who comes later. It outlives its members,
// and as a text also the server.
class Room {
public:
    struct Member {
        int number; // never given again in this room
        int line;
        RelayHost::Player player;
        Json properties;  // among them userId and deviceId, which nobody can choose
        double lastHeard; // when it sent its last message
    };
    // What a device told about the match and nobody has written down yet.
    struct Event {
        RelayHost::Player sender;
        Json content;
    };

    static constexpr int mostMembers = 6;
    static constexpr std::size_t mostCalls = 1000, mostCallBytes = 2 << 20, mostPropertyBytes = 16 << 10;

    Room(std::string name, std::string lobby) : name(std::move(name)), lobby(std::move(lobby)) {}
    static std::optional<Room> Read(std::string_view name, std::string_view text); // none when it is broken
    std::string Write() const;

    // What the message has of open, visible, maxPlayers and properties. Returns the changes, null without any.
    Json Change(const Json& message);
    // Flat values only; a null takes one away. Returns what has changed.
    static Json Merge(Json& properties, const Json& changes);

    // A device stays with the account that first came with it: nobody takes another one's seat.
    bool MayEnter(const RelayHost::Player& player) const;
    Member& Enter(int line, const RelayHost::Player& player, const Json& own, double now);
    void Leave(int number); // the next member in order takes the role of the host
    Member* Find(int number);
    Member* Host() { return Find(host); }
    void Keep(std::string call); // the oldest ones go when there are too many

    bool IsListed() const { return isVisible && !members.empty(); }
    Json Listing() const; // as the lobby sees it
    static Json Describe(const Member& member);

    const std::string name, lobby;
    bool isOpen = true, isVisible = true;
    int maxPlayers = mostMembers;
    double emptyTime = 0; // seconds that it lives without members
    Json properties = Json::Object();
    std::vector<std::string> listed;        // the properties that the lobby sees
    std::vector<Member> members;            // in joining order
    int host = 0, lastNumber = 0;           // members' numbers
    std::map<std::string, int64_t> devices; // all that were ever here, with their accounts
    std::deque<std::string> calls;          // whole messages
    std::size_t callBytes = 0;

    std::map<int, Event> events; // by code
    std::optional<double> emptySince;
    double lastSaved = 0;
    bool isChanged = false; // since it was saved
    bool wasListed = false; // when the lobby last heard of it
};
