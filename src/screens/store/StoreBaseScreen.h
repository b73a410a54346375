#pragma once
#include "ui/screens/BaseScreen.h"

class ZorvStoreItem;

// The screens where one can buy. They tell why a trade failed.
class StoreBaseScreen : public BaseScreen {
public:
    using BaseScreen::BaseScreen;
    void HandleError(int errorCode) override;
    static void AskToSecureAccount(); // after a purchase, if the account could get lost

protected:
    virtual const ZorvStoreItem* Offered() const { return nullptr; } // where the screen is for one thing
    static void ForgetWhatWasBought();                               // no way back leads to where it was offered
};
