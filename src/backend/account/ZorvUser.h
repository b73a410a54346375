#pragma once
#include "backend/ZorvModule.h"
#include "backend/account/ZorvUserAccount.h"
#include "backend/account/ZorvUserBan.h"
#include "backend/account/ZorvUserCustomization.h"
#include "backend/account/ZorvUserInfo.h"
#include "data/ZorvUserVip.h"

// The player of this device, as last known: the backend tells it with every sign-in.
class ZorvUser final : public ZorvModule {
public:
    ZorvUserInfo& Info() { return _info; }
    ZorvUserAccount& Account() { return _account; }
    ZorvUserVip& VIP() { return _vip; }
    ZorvUserBan& Ban() { return _ban; }
    ZorvUserCustomization& Customization() { return _customization; }

    void Parse(const Json& reply); // and saves it

    void Initialize() override { LoadPrefs(); } // also without an account
    void Reset() override;
    void LoadPrefs() override;
    void SavePrefs() override;

private:
    ZorvUserInfo _info;
    ZorvUserAccount _account;
    ZorvUserVip _vip;
    ZorvUserBan _ban;
    ZorvUserCustomization _customization;
};
