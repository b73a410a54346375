#pragma once
#include "network/RelayClient.h"
#include <functional>

// Hears what happens at the relay, does what always follows, and tells it as NetworkEvents: writes the match into a new
// room, takes its options over where this device joins, and takes a running match over when it becomes the host.
class RoomWatch final : public RelayListener {
public:
    // The backend refused this device as a guest, or as a host.
    static void OnErrorCreateServerSessionJoin(int error);
    static void OnErrorCreateServerSessionCreate(int error);

    // Tells the end of the match once more, when its host has left: it may not have told all. The match sets it.
    static std::function<void()> repeatEnd;
    // The host's: once the server has all that it sent so far, and it all that the server had by then. Over a dead
    // line, which nobody may have noticed yet, never. The last one counts.
    static void WhenHeard(std::function<void()> then);
    static bool IsAsking(); // one still waits
    // For AI players and whoever is away. Only the host does; the next one begins at once, or on the match screen.
    static void MoveForOthers();

    void Connected() override;
    void Disconnected() override;
    void ConnectionFailed(std::string_view reason) override;
    void RoomListChanged() override;
    void CreatedRoom() override;
    void JoinedRoom() override;
    void JoinFailed(int code) override;
    void RandomJoinFailed(int code) override;
    void CreateFailed(int code) override;
    void LeftRoom() override;
    void PlayerEntered(const RelayMember& member) override;
    void PlayerLeft(const RelayMember& member) override;
    void HostChanged(const RelayMember& host) override;
    void RoomPropertiesChanged(const Json& changes) override;
    void PlayerPropertiesChanged(const RelayMember& member) override;
    void Called(const RelayCall& call) override;

private:
    static void TakeOver(); // of a running match, as its new host
};
