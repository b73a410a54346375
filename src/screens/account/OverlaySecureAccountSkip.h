#pragma once
#include "ui/screens/OverlayModule.h"

class GenericButton;

// Asks once more who wants to log out without a way back.
class OverlaySecureAccountSkip final : public OverlayModule {
public:
    int BackKeyOrder() const override { return 80; }
    bool CoversScreens() const override { return true; }
    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

private:
    Ref<GenericButton> _logoutButton, _cancelButton;
};
