/*
 * Starts and stops the flight of gems and makes the counter rise as they arrive. The player's
 * total already includes them, so the counter is first set back and then follows the shower's
 * progress.
 */
#include "screens/store/dialogs/OverlayCurrencyShowers.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "screens/store/dialogs/OverlayGems.h"
#include "ui/effects/ShowerController.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

OverlayCurrencyShowers& OverlayCurrencyShowers::Get()
{
    return *UIManager::overlay()->Module<OverlayCurrencyShowers>();
}

void OverlayCurrencyShowers::Init()
{
    OverlayModule::Init();
    _gemShower = PartFinder::Get<ShowerController>("gems");
    // An interrupted shower never reaches progress 1, so the looping has to be ended here.
    _interrupted = _gemShower->OnInterrupted.Add([] { OverlayGems::Get().SetLooping(false); });
}

void OverlayCurrencyShowers::StartGemShower(int amount, const Rectangle& source, bool blockInput,
                                            std::function<void()> onComplete)
{
    OverlayGems& counter = OverlayGems::Get();
    if (amount < 1) {
        if (onComplete) onComplete();
        return;
    }
    const auto show = [amount, &counter](int arrived) { // something may be bought meanwhile
        // With 500 gems of which 120 are new it shows 380, then 440 halfway and 500 at the end; if
        // 100 are spent meanwhile, it ends at 400.
        counter.SetGemCount(Zorv::User().Info().Gems() - amount + arrived);
    };
    show(0);
    counter.SetLooping(true);
    _gemShower->StartShower(amount, source, counter.GemDestination(), blockInput,
                            [=, &counter, onComplete = std::move(onComplete)](float progress) {
                                counter.Bounce();
                                show(int(float(amount) * progress));
                                if (progress < 1) return;
                                counter.SetLooping(false);
                                if (onComplete) onComplete();
                            });
}

void OverlayCurrencyShowers::StopGemShower()
{
    _gemShower->InteruptShower();
}
