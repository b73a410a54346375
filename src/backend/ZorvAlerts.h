#pragma once
#include "backend/Zorv.h"
#include "backend/ZorvModule.h"
#include "backend/account/ZorvUser.h"

// The marks on buttons that ask the player for something.
class ZorvAlerts final : public ZorvModule {
public:
    static bool HasAvatarAlert() { return CachedPrefs::Get("ZorvAlerts_Avatar", true); } // no face chosen yet
    static void SetHasAvatarAlert(bool value) { CachedPrefs::Set("ZorvAlerts_Avatar", value); }
    static bool HasAccountSecurityAlert() // the account could get lost
    {
        const ZorvUserAccount& account = Zorv::User().Account();
        return !account.HasPassword() || (Zorv::IsAdult() && !account.HasEmail());
    }
    static bool HasSettingsAlert() { return HasAccountSecurityAlert() || HasAvatarAlert(); }

    void ClearPrefs() override { CachedPrefs::Delete("ZorvAlerts_Avatar"); } // the next player may have no face yet
};
