#pragma once
#include <string>

class Player;

// The game screen.
class MatchScreen {
public:
    virtual ~MatchScreen() = default;
    // Shows the match as it is now; GameManager::UpdateState asks for it. False when it isn't the moment to force a
    // card trade.
    virtual bool Refresh() { return true; }
    virtual bool IsCurrent() const { return true; }
    virtual bool InGameScreen() const { return IsCurrent(); } // or the screen of the end is
    virtual void Open() {}                                    // for a match that was loaded
    virtual void CloseForTimeOut() {} // whatever the player had open when the time ran out; the camera returns
    virtual void CloseAttackUI() {}
    virtual void HideTroopPieces() {}
    virtual bool IsAttackerLeft() const { return true; }
    virtual void OpenCardsTray(double delay) {} // unless it is open
    virtual void ClearCardSelection() {}        // and closes the trays
    virtual void CloseReport() {}
    virtual void SetTurn(Player& player) {}
    virtual void SetPlayerDefeated(Player& player) {}
    virtual void SetupWinner(Player& player) {}
    virtual void SetupLost(Player& player) {}
    virtual void SetPause(Player& player, bool isPaused) {}  // by that player, maybe on another device
    virtual Player* PausedPlayer() const { return nullptr; } // who did, while it is
    virtual void CloseForResults() {}                        // the match has ended, its results are still counted
    // Asks whether the player is still there, until something is pressed.
    virtual void OpenInactivityWarning(double seconds) {}
    virtual void CloseInactivityWarning() {}
    virtual void OpenHome() {}
    virtual std::string StateName() const { return {}; } // of the screen that is shown
    virtual void ReturnFocus() {}
};
