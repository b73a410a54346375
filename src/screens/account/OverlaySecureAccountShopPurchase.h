#pragma once
#include "ui/screens/OverlayModule.h"

class GenericButton;
class TranslationComponent;

// After a purchase: whose account could get lost is invited to add what one signs in with.
class OverlaySecureAccountShopPurchase final : public OverlayModule {
public:
    static bool CurrentScreenAllowsPopup();
    static bool ShouldBeDisplayed();

    int BackKeyOrder() const override { return 25; } // it comes above the dialogs of the store
    bool CoversScreens() const override { return true; }
    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

private:
    void OnAddDetailsClicked();
    void OnDontAskMeAgainClicked();

    Ref<GenericButton> _addDetailsButton, _dontAskMeAgainButton;
    Ref<TranslationComponent> _bodyTranslation;
};
