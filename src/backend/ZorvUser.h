#pragma once
#include "backend/ZorvModule.h"
#include "backend/ZorvUserCustomization.h"
#include "data/ZorvUserVip.h"

// The player of this device, as last known.
class ZorvUser final : public ZorvModule {
public:
    ZorvUserCustomization& Customization() { return _customization; }
    const ZorvUserVip& VIP() const { return _vip; }

    void Initialize() override { LoadPrefs(); } // also without an account
    void Reset() override;
    void LoadPrefs() override;
    void SavePrefs() override;

private:
    ZorvUserCustomization _customization;
    ZorvUserVip _vip;
};
