#include "screens/account/OverlaySecureAccountSkip.h"
#include "core/device/Telemetry.h"
#include "screens/account/SettingsSocialUtilities.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"

static constexpr std::string_view freezeKey = "OverlaySecureAccountSkip";

void OverlaySecureAccountSkip::Init()
{
    OverlayModule::Init();
    _logoutButton = Get<GenericButton>("all/panel/contents/logout");
    _cancelButton = Get<GenericButton>("all/panel/contents/main/next");
    _logoutButton->OnClick.Add(*this, [this] {
        Close();
        SettingsSocialUtilities::Logout();
    });
    _cancelButton->OnClick.Add(*this, [this] { Close(); });
    Get<HoverButton>("all/panel/close")->Clicked.Add(*this, [this] { Close(); });
}

void OverlaySecureAccountSkip::OnOpenModule()
{
    HoverManager& focus = *UIManager::current->hoverManager;
    focus.EnableFreeze(freezeKey, &Self());
    focus.SetFocus(_cancelButton.Get());
    Telemetry::Get().SendEvent("ModuleView", "Name", "secureAccountSkip");
}

void OverlaySecureAccountSkip::OnCloseModule()
{
    UIManager::current->hoverManager->DisableFreeze(freezeKey);
}
