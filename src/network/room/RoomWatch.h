#pragma once
#include "network/RelayClient.h"
#include <functional>

// Hears what happens at the relay, whichever screen is shown: tells the player what went wrong, leads them out of rooms
// that are gone, and takes the match over when this device becomes the host.
class RoomWatch final : public RelayListener {
public:
    // The backend refused this device as a guest, or as a host.
    static void OnErrorCreateServerSessionJoin(int error);
    static void OnErrorCreateServerSessionCreate(int error);

    static std::function<void()> openGames; // goes to the list of matches; its screen sets this
    // Tells the end of the match once more, when its host left while the results were counted. The match sets it.
    static std::function<void()> repeatEnd;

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

    // Why a room can't be joined.
    static constexpr int GameDoesNotExist = 32758, GameClosed = 32764, GameFull = 32765,
                         OperationNotAllowedInCurrentState = -3;

private:
    static void TakeOver(); // of a running match, as its new host
};
