#pragma once
#include "network/RelayClient.h"
#include "ui/screens/BaseScreen.h"

class DTranslation;

// A list of matches to join: what leads from there, or from an invitation, to the seats of one.
class MultiplayerScreen : public BaseScreen {
public:
    using BaseScreen::BaseScreen;

    void JoinGame(bool isFriends, const std::string& roomId);
    // The reason why not, or none.
    const DTranslation* JoinByShareKey(const std::string& shareKey);
    bool JoinBySteamLobbyID(uint64_t steamLobbyID);

    // As soon as the lobby is reached; the screen needn't be shown yet.
    void JoinAfterInvite(const std::string& gameID);
    void JoinAfterInviteByShareKey(const std::string& shareKey);
    void JoinAfterInviteBySteamLobbyID(uint64_t steamLobbyID);

    virtual void OnRoomsChanged(); // the list is read again

    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void OnJoinedLobby() override;
    void Paused(bool paused) override;

private:
    void OnMapReady(bool success);
    void JoinListed(const RelayListing& room, bool fromSharedKey);
    EventToken _mapReady;
};
