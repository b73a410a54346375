#pragma once
#include "screens/account/OverlayBaseAccount.h"

// Tells what has been changed, and ends the flow.
class OverlayAccountComplete final : public OverlayBaseAccount {
public:
    OverlayAccountComplete() : OverlayBaseAccount(eTray::accountComplete) {}
    void Init() override;

private:
    void SetProperties() override;
};
