#pragma once
#include "match/turns/GameControl.h"

// Speedy: in every fifth round everybody places reinforcements, unseen by the others; in the four rounds between, all
// seats are played automatically, people's in the way that they chose.
class SpeedyGameControl : public GameControl {
public:
    static constexpr int AutomatedRounds = 5; // the cycle, of which the first round is by hand
    using GameControl::GameControl;

    static bool IsManualRound();
    bool IsManualDeploy() const { return _mode == eMode::deploy && IsManualRound(); }
    AI::Persona AutomatedPersona() const; // how people's seats are played
    void SwapAutomatedPersona(int value); // so many choices on

    UnitHandoutInfo GetHandoutUnitInfo(::Player& player) override;
    void StartTurn() override;
    void GoOn() override;
    void EndTurn(bool isAutoSetup) override;

protected:
    bool ExecuteDeploy(Territory& country, int countUnits) override;
    bool NextDeploy(bool isAutoSetup) override;

private:
    void StartTurnManual();
    void StartTurnAutomated();
    void UpdatePendingUnits(); // what was placed by hand shows now
    void AutomatePlayer(bool value);

    int _automatedPersona = 0; // its place among the choices
};
