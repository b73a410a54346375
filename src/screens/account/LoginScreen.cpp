/*
 * Checks the form, signs in and takes the player home. Return in a field and the button both lead
 * to OnSignInClick, whose answer goes through OnUserConfirmed: errors end in HandleError, a
 * success goes home, in some editions only after the account has been linked to the store's
 * service. The other services report to this screen too: LoginServices calls its GotoHome and
 * HandleError, so both must work for either way of signing in.
 */
#include "screens/account/LoginScreen.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "data/TranslationData.h"
#include "engine/controls/Button.h"
#include "engine/controls/TextField.h"
#include "screens/account/OverlayForgotPassword.h"
#include "screens/account/SettingsSocialUtilities.h"
#include "screens/menus/BackgroundScreen.h"
#include "store/ads/ZorvAds.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/WebLink.h"

void LoginScreen::Init()
{
    BaseScreen::Init();
    _emailField = Get<TextField>("all/account/fields/email");
    _passwordField = Get<TextField>("all/account/fields/password");
    _forgotButton = Get<Button>("all/account/forgot");
    _signInButton = Get<GenericButton>("all/account/signIn");
    _form.SetUp({_emailField.Get(), _passwordField.Get()}, [this] { OnSignInClick(); });
    _forgotButton->Clicked.Add(*this, [this] { OnForgotClick(); });
    _signInButton->OnClick.Add(*this, [this] { OnSignInClick(); });
    _services.Init();
}

void LoginScreen::Enter()
{
    BaseScreen::Enter();
    const auto& copy = TranslationData::copy();
    const bool isAdult = Zorv::IsAdult();
    _emailField->SetPlaceholder(
        (isAdult ? copy.ui_login_emailPlaceholder() : copy.ui_login_emailUnderagePlaceholder())->copy());
    _passwordField->SetPlaceholder(copy.ui_login_passwordPlaceholder()->copy());
    _passwordField->SetValue("");
    _form.ShowError(false);
    // Shown just when OnForgotClick has somewhere to lead: the dialog for adults, the web page for
    // others if an address for it is set.
    _forgotButton->Self().SetActive(isAdult || !::Config::lostPasswordUrl().empty());
    SetBackButtonVisibility(!_services.LinksAfterwards());
    SetNextButtonVisibility(false);
    UIManager::background()->ToggleGlow(false);
    if (ZorvAds* ads = Zorv::Ads(); ads && Platform::isIOS()) ads->CheckEnabled();
    _services.Enter();
}

void LoginScreen::Step()
{
    BaseScreen::Step();
    _form.Step();
}

void LoginScreen::OnBackKeyPressed()
{
    Platform::isStandalone() ? QuitApp() : BaseScreen::OnBackKeyPressed();
}

void LoginScreen::OnSignInClick()
{
    if (!_services.CheckSteam()) return;
    // Catches incomplete input before the server is asked; the marks on the fields are set or
    // cleared by the same result.
    const bool isComplete =
        !_emailField->Value().empty() && ZorvUserAccount::ValidateOldPassword(_passwordField->Value());
    _form.ShowError(!isComplete);
    OverlayScreen& overlay = *UIManager::overlay();
    if (!isComplete)
        return overlay.Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_loginIncorrectNoErrror"));
    overlay.Spinner()->Open(true, true, TranslationData::copy().ui_createProfile_spinner_logIn());
    Zorv::LoginZorv(_emailField->Value(), _passwordField->Value(),
                    [self = Ref<LoginScreen>(this)](const DServerApi&, int error) {
                        // The spinner is closed even when the screen is gone; only the rest needs
                        // the screen.
                        UIManager::overlay()->Spinner()->Close();
                        if (self) self->OnUserConfirmed(error);
                    });
}

void LoginScreen::OnUserConfirmed(int error)
{
    // Emptied after a failure too, while the address stays for the next try.
    _passwordField->SetValue("");
    if (error != SUCCESS) return HandleError(error);
    _emailField->SetValue(""); // the next one to sign in here may be somebody else
    // A new user starts without push notifications and with friend requests set to All; game
    // requests are All for adults and FriendsOnly for others.
    if (Zorv::NewUser()) {
        Zorv::SetPushNotifications(false);
        Zorv::SetGameRequestSettings(Zorv::IsAdult() ? GameRequestSettingType::All
                                                     : GameRequestSettingType::FriendsOnly);
        Zorv::SetFriendRequestSettings(FriendRequestSettingType::All);
        Zorv::UpdateUserSettings({}, false);
    }
    // Link calls GotoHome only when it succeeds; after a failure its popup shows and this screen
    // stays.
    _services.LinksAfterwards() ? _services.Link([this] { GotoHome(); }) : GotoHome();
}

void LoginScreen::GotoHome()
{
    Zorv::SetRegistrationComplete();
    UIManager::Goto(eState::home);
}

void LoginScreen::HandleError(int errorCode)
{
    // The four codes listed here concern what was typed, so the fields are marked; other codes go
    // on below the switch.
    switch (errorCode) {
    case USERNAME_NOT_PROVIDED_1:
    case USERNAME_NOT_PROVIDED_2:
    case PASSWORD_NOT_PROVIDED:
    case FAILED_TO_LOGIN:
        _form.ShowError(true);
        return UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_loginIncorrect"),
                                                   {ZorvErrorCodeUtil::AsIntString(errorCode)});
    }
    // Logs out and tries the last service again, with no message of its own here.
    if (ZorvErrorCodeUtil::IsLogInRequired(errorCode)) return _services.RetryAfterLogout();
    if (!SettingsSocialUtilities::TellConnectionError(errorCode)) BaseScreen::HandleError(errorCode);
}

// Only players of 16 and older have addresses to which a code can be sent.
void LoginScreen::OnForgotClick()
{
    if (!Zorv::IsAdult()) return WebLink::OpenUrl(::Config::lostPasswordUrl());
    // Set first, so that the flow is already in place when the dialog opens.
    Zorv::User().Account().SetFlow(ZorvUserAccount::UserFlow::ForgotPassword);
    UIManager::overlay()->Module<OverlayForgotPassword>()->Open();
}
