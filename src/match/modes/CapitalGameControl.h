#pragma once
#include "match/turns/GameControl.h"

// Capital conquest: before the first turn everybody picks a capital, which brings its holder units each turn.
class CapitalGameControl : public GameControl {
public:
    static constexpr int capitalUnitBonus = 2; // for each one held
    using GameControl::GameControl;

    bool SelectCapital(Territory* country); // one a player; going on is a Next of its own
    bool AllCapitalsSelected() const;       // by everybody who has land

    AI::Type GetAutomatedBotType() const override { return AI::Type::capital; }
    bool Next(bool isAutoSetup) override;
    void ForceNext() override;
    void OnAutoSetupComplete() override;
    UnitHandoutInfo GetHandoutUnitInfo(::Player& player) override;
    void StartTurn() override;

protected:
    virtual bool ExecuteCapitalSelect(Territory& country);
    virtual bool NextCapitalSelect(bool isAutoSetup);
    virtual void ForceNextCapitalSelect();
    virtual void EndCapitalSelect(bool isAutoSetup);
    void EndClaim(bool isAutoSetup) override;

private:
    void AskForCapital(); // the person on turn
};
