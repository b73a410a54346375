#pragma once
#include "engine/base/Json.h"
#include "server/Relay.h"
#include <deque>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// One room: who is in it, what it is like, and the calls that it keeps for whoever comes later. It outlives its
// members, and as a text also the server.
class Room {
public:
    struct Member {
        int number; // never given again in this room
        int line;
        RelayHost::Player player;
        Json properties;  // among them userId and deviceId, which nobody can choose
        double lastHeard; // when it sent its last message
    };
    // What a device told last about the match.
    struct Event {
        RelayHost::Player sender;
        std::string content; // as text, which takes the least memory
        bool isNew = false;  // not saved yet
    };

    static constexpr int mostMembers = 6;
    static constexpr std::size_t longestEvent = 64 << 10;
    static constexpr std::size_t mostCalls = 1000, mostCallBytes = 2 << 20, mostPropertyBytes = 16 << 10;
    static constexpr std::size_t mostProperties = 200, mostListedBytes = 4 << 10;

    Room(std::string name, std::string lobby) : name(std::move(name)), lobby(std::move(lobby)) {}
    static std::optional<Room> Read(std::string_view name, std::string_view text); // none when it is broken
    std::string Write() const;

    // What the message has of open, visible, maxPlayers and properties. Returns the changes, null without any.
    Json Change(const Json& message);
    // Flat values only, and not too many; a null takes one away. Returns what has changed.
    static Json Merge(Json& properties, const Json& changes);

    Member& Enter(int line, const RelayHost::Player& player, const Json& own, double now);
    void Leave(int number); // the next member in order takes the role of the host
    Member* Find(int number);
    Member* Host() { return Find(host); }
    void SetHost(const Member& member);
    // When there are too many, the account that has most of them loses its oldest.
    void Keep(int64_t account, std::string call);

    bool IsListed() const { return isVisible && !members.empty(); }
    const std::string& Listing(); // as the lobby sees it; a long text is left out
    static Json Describe(const Member& member);

    const std::string name, lobby;
    bool isOpen = true, isVisible = true;
    int maxPlayers = mostMembers;
    double emptyTime = 0; // seconds that it lives without members
    Json properties = Json::Object();
    std::vector<std::string> listed; // the properties that the lobby sees
    std::vector<Member> members;     // in joining order
    int host = 0, lastNumber = 0;    // members' numbers
    int64_t hostAccount = 0;         // in an empty room that of its last host
    std::set<int64_t> accounts;      // all that were here since the match began, before it all that ever were
    struct Kept {
        int64_t account; // the sender's
        std::string call;
    };
    std::deque<Kept> calls; // whole messages

    std::map<int, Event> events; // by code
    std::optional<double> emptySince;
    double nextSave = 0, nextEvents = 0; // when the room, and what was told of the match, may be written again
    bool isChanged = false;              // since it was saved
    bool isNews = false;                 // the lobby has to hear of it
    bool wasListed = false;              // when the lobby last heard of it

private:
    std::string _listing; // empty when it has changed
};
