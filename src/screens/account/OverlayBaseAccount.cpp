#include "screens/account/OverlayBaseAccount.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "data/DTranslation.h"
#include "data/GameData.h"
#include "engine/canvas/Label.h"
#include "screens/account/OverlayAccountBackground.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

void OverlayBaseAccount::Init()
{
    OverlayModule::Init();
    _titleLabel = Get<Label>("all/panel/title");
    _descriptionLabel = Get<Label>("all/panel/about");
    if (Has<Label>("all/panel/contents/error")) _errorLabel = Get<Label>("all/panel/contents/error");
    _closeButton = Get<HoverButton>("all/panel/close");
    _closeButton->Clicked.Add(*this, [this] {
        GameData::audio().sfx_UiRedCloseButton()->Play();
        OnCloseClick();
    });
}

void OverlayBaseAccount::Open()
{
    UIManager::overlay()->OpenTray(_id);
}

void OverlayBaseAccount::OnOpenTray()
{
    OverlayModule::OnOpenTray();
    UIManager::overlay()->Module<OverlayAccountBackground>()->FadeIn();
    SetError(ACCOUNT_SUCCESS);
    _form.Clear();
    SetProperties();
}

void OverlayBaseAccount::OnCloseTray()
{
    OverlayModule::OnCloseTray();
    UIManager::overlay()->Module<OverlayAccountBackground>()->FadeOut();
}

void OverlayBaseAccount::OnCloseClick()
{
    UIManager::overlay()->CloseTray(_id);
}

ZorvUserAccount& OverlayBaseAccount::Account()
{
    return Zorv::User().Account();
}

bool OverlayBaseAccount::IsAbout(std::initializer_list<UserFlow> flows)
{
    return std::ranges::find(flows, Flow()) != flows.end();
}

void OverlayBaseAccount::SetTitle(const DTranslation* text)
{
    _titleLabel->SetText(text->copy());
}

void OverlayBaseAccount::SetDescription(std::string_view text)
{
    _descriptionLabel->SetText(text);
}

void OverlayBaseAccount::SetError(int code)
{
    _form.ShowError(code != ACCOUNT_SUCCESS);
    if (_errorLabel) _errorLabel->SetText(ZorvUserAccount::GetErrorMessage(code));
    if (code != ACCOUNT_SUCCESS) _form.GoOn();
}

ZorvUserAccount::Callback OverlayBaseAccount::Then(std::function<void()> onSuccess)
{
    SetError(ACCOUNT_SUCCESS);
    return [self = Ref<OverlayBaseAccount>(this), onSuccess = std::move(onSuccess)](int code) {
        if (!self || code == ACCOUNT_SERVER_ERROR) return;
        if (code == ACCOUNT_SUCCESS) return onSuccess();
        self->SetError(code);
    };
}
