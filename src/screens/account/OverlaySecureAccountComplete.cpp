#include "screens/account/OverlaySecureAccountComplete.h"
#include "core/device/Telemetry.h"
#include "core/values/StringUtil.h"
#include "engine/canvas/Label.h"
#include "screens/account/SettingsSocialUtilities.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"

static constexpr std::string_view freezeKey = "OverlaySecureAccountComplete";

void OverlaySecureAccountComplete::Init()
{
    OverlayBaseAccount::Init();
    const std::string card = "all/panel/contents/card/";
    _usernameLabel = Get<Label>(card + "username");
    _passwordLabel = Get<Label>(card + "password");
    _showPasswordButton = Get<GenericButton>(card + "show");
    _hidePasswordButton = Get<GenericButton>(card + "hide");
    _logoutButton = Get<GenericButton>("all/panel/contents/main/next");
    _showPasswordButton->OnClick.Add(*this, [this] { ShowPassword(true); });
    _hidePasswordButton->OnClick.Add(*this, [this] { ShowPassword(false); });
    _logoutButton->OnClick.Add(*this, [this] {
        Close();
        SettingsSocialUtilities::Logout();
    });
}

void OverlaySecureAccountComplete::Open(const std::string& password)
{
    _password = password;
    OpenModule();
}

void OverlaySecureAccountComplete::OnOpenModule()
{
    _usernameLabel->SetText(Account().Username());
    ShowPassword(false);
    HoverManager& focus = *UIManager::current->hoverManager;
    focus.EnableFreeze(freezeKey, &Self());
    focus.SetFocus(_logoutButton.Get());
    Telemetry::Get().SendEvent("ModuleView", "Name", "secureAccountComplete");
}

void OverlaySecureAccountComplete::OnCloseModule()
{
    _password.clear();
    _passwordLabel->SetText("");
    UIManager::current->hoverManager->DisableFreeze(freezeKey);
}

void OverlaySecureAccountComplete::ShowPassword(bool isShown)
{
    isShown ? _hidePasswordButton->TakePlaceOf(*_showPasswordButton)
            : _showPasswordButton->TakePlaceOf(*_hidePasswordButton);
    _passwordLabel->SetText(isShown ? _password : std::string(std::size_t(StringUtil::Length(_password)), '*'));
}
