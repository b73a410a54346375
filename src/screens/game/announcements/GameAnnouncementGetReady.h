#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Tween.h"
#include "screens/game/announcements/GameAnnouncementBase.h"

class GenericButton;
class Label;
class Ticker;

// The greeting at the start of a match: who plays here, in which colour, and when it is their turn. Before a match on
// several devices everybody also has to press a button while a countdown runs.
class GameAnnouncementGetReady final : public GameAnnouncementBase {
public:
    void StartGetReadyCountdown(int seconds); // the host's word; once
    void ReadyForGame();                      // the match has begun for this device
    bool IsConfirmationStage() const { return _isConfirmationStage; }
    int ConfirmationCountdown() const { return _confirmationCountdown; } // seconds left, 0 when none runs
    bool GameStarted() const { return _gameStarted; }

    void Initialize() override;
    void Open(const GameAnnouncementCall& call) override;
    void Close() override;
    double Duration() const override { return waits; }

private:
    void ShowPlayer(const Player& player);
    void WaitForOthers();
    void OnHostReady();
    void OnHostSilent();
    void CountDown();
    void OnCounted();
    void OnConfirmationClick();
    void ShowButton(bool isActive);
    static void Leave(std::string_view message, bool isQuestion);

    bool _isConfirmationStage = false, _confirmationCountdownStarted = false, _gameStarted = false;
    bool _confirmedInGame = false; // the player has pressed, or hosts the match
    int _confirmationCountdown = 0;
    Tween _flight; // to the player's place beside the board
    Tween _waiting, _counting, _pulse, _closing;
    Ref<Object> _confirmation;
    Ref<GenericButton> _confirmationButton;
    Ref<Label> _confirmationButtonLabel;
    Ref<Ticker> _countdownTimerTicker;
    EventToken _clicked;
};
