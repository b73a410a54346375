#pragma once
#include "ai/AIDeploy.h"

// Trades cards, then places a batch of units with every step.
class ClassicAIDeploy : public AIDeploy {
public:
    using AIDeploy::AIDeploy;
    Routine ExecuteAction() override;

private:
    bool WantsToTrade() const;
    void TradeCards();
    int ChooseAmount() const;
    Territory* ChooseCountry(int units) const;
};
