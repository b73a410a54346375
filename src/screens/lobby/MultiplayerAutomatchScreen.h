#pragma once
#include "ui/screens/BaseScreen.h"
#include <array>

class Avatar;

// Seats the player with whoever else looks for a match. The host starts it as soon as six are there, or four after a
// while.
class MultiplayerAutomatchScreen final : public BaseScreen {
public:
    MultiplayerAutomatchScreen() : BaseScreen(eState::multiplayerAutomatch, false) {}

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void Step() override;
    void OnJoinedLobby() override;
    void OnBackButtonPressed() override;
    void OnBackKeyPressed() override { OnBackButtonPressed(); }

private:
    void OnJoinFailed();    // nobody waits: others shall find this device
    void OnJoinSucceeded(); // or it found others
    void OnPlayersChanged();
    bool isStartGame() const;
    void StartGame();
    void ShowPlayers();
    void UpdateSpinnerCopy();

    static constexpr int places = 6;
    std::array<Ref<Avatar>, places> _faces;
    std::array<std::string, places> _shown; // devices
    double _timeSinceStarting = 0, _timeNextCheck = 0;
    double _patience = 0; // alone in its own room
    bool _isJoined = false, _isStartedGameAlready = false;
};
