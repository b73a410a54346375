#include "screens/account/OverlaySecureAccountShopPurchase.h"
#include "backend/ZorvAlerts.h"
#include "engine/canvas/Group.h"
#include "engine/scene/Tween.h"
#include "engine/text/Literal.h"
#include "screens/account/OverlayEnterEmail.h"
#include "screens/account/OverlayEnterPassword.h"
#include "screens/account/OverlayResetPassword.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"

namespace {
constexpr std::string_view freezeKey = "OverlaySecureAccountShopPurchase", neededKey = "postPurchasePopupNeeded";
}

bool OverlaySecureAccountShopPurchase::CurrentScreenAllowsPopup()
{
    using enum BaseScreen::eState;
    const BaseScreen* screen = UIManager::current.Get();
    return screen && (screen->State() == store || screen->State() == premium || screen->State() == mapPreview);
}

bool OverlaySecureAccountShopPurchase::ShouldBeDisplayed()
{
    return CurrentScreenAllowsPopup() && ZorvAlerts::HasAccountSecurityAlert() && CachedPrefs::Get(neededKey, true);
}

void OverlaySecureAccountShopPurchase::Init()
{
    OverlayModule::Init();
    _bodyTranslation = Get<TranslationComponent>("all/panel/about");
    _addDetailsButton = Get<GenericButton>("all/panel/contents/main/next");
    _dontAskMeAgainButton = Get<GenericButton>("all/panel/contents/never");
    _addDetailsButton->OnClick.Add(*this, [this] { OnAddDetailsClicked(); });
    _dontAskMeAgainButton->OnClick.Add(*this, [this] { OnDontAskMeAgainClicked(); });
    Get<HoverButton>("all/panel/close")->Clicked.Add(*this, [this] { Close(); });
}

void OverlaySecureAccountShopPurchase::OnOpenModule()
{
    _bodyTranslation->SetParam(0, Literal(Zorv::DisplayName()));
    CanvasGroup()->SetAlpha(0);
    Tween::Alpha(*CanvasGroup(), 1, 0.25).SetDelay(0.5);
    HoverManager& focus = *UIManager::current->hoverManager;
    focus.EnableFreeze(freezeKey, &Self());
    focus.SetFocus(_addDetailsButton.Get());
}

void OverlaySecureAccountShopPurchase::OnCloseModule()
{
    UIManager::current->hoverManager->DisableFreeze(freezeKey);
}

// Only for what is missing: a password that is there is asked for before an address can be added.
void OverlaySecureAccountShopPurchase::OnAddDetailsClicked()
{
    Close();
    using enum ZorvUserAccount::UserFlow;
    ZorvUserAccount& account = Zorv::User().Account();
    OverlayScreen& overlay = *UIManager::overlay();
    if (!Zorv::IsAdult() || account.HasEmail()) {
        account.SetFlow(AddPassword);
        overlay.Module<OverlayResetPassword>()->Open();
    } else if (account.HasPassword()) {
        account.SetFlow(AddEmail);
        overlay.Module<OverlayEnterPassword>()->Open();
    } else {
        account.SetFlow(AddEmailPassword);
        overlay.Module<OverlayEnterEmail>()->Open();
    }
}

void OverlaySecureAccountShopPurchase::OnDontAskMeAgainClicked()
{
    Close();
    CachedPrefs::Set(neededKey, false);
}
