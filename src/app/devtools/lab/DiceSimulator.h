#pragma once
#include "ui/elements/PartFinder.h"
#include <array>
#include <span>

class Territory;
class TextField;

namespace Lab {
// A form for series of battles between two territories: --scene dice-simulator. The series themselves are gone.
class DiceSimulator final : public PartFinder {
public:
    static Ref<DiceSimulator> instance; // the one that is shown
    void Started() override;

    void OnLogResultsClick(bool value) { _logResults = value; }
    void OnSimulateClick() { Simulate(); }
    void IncrementWonButLossOutcome() { ++_wonButLossOutcome; }
    void ClearLog();
    void Log(std::string_view line);

private:
    void SetProperties();
    void SetupGame();
    void Simulate(); // always fails

    int _attackerTroops = 20, _defenderTroops = 5, _battles = 500, _attackerLimit = 0, _defenderLimit = 0;
    int _wonButLossOutcome = 0;
    bool _logResults = true;
    std::string _log;
};
} // namespace Lab
