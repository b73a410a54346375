#pragma once
#include "ui/screens/BaseScreen.h"

// The screens where one can buy. They tell why a trade failed.
class StoreBaseScreen : public BaseScreen {
public:
    using BaseScreen::BaseScreen;
    void HandleError(int errorCode) override;
    static void AskToSecureAccount(); // after a purchase, if the account could get lost
};
