#pragma once
#include "engine/base/Event.h"
#include "ui/screens/OverlayModule.h"

class ShowerController;

// Lets gems fly from what brought them into the player's counter, which counts them.
class OverlayCurrencyShowers final : public OverlayModule {
public:
    static OverlayCurrencyShowers& Get();
    // For gems that the player has already: the counter goes back by so many, and ends where it should.
    void StartGemShower(int amount, const Rectangle& source, bool blockInput, std::function<void()> onComplete = {});
    void StopGemShower();

    bool StartsHidden() const override { return false; }
    void Init() override;

private:
    Ref<ShowerController> _gemShower;
    EventToken _interrupted;
};
