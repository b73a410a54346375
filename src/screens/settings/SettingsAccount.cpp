/*
 * Shows the account on a settings page and offers what fits it: adding or changing the login
 * details, revealing the address, logging out. Init finds the elements and connects the events.
 * Open fills the player's plate and then calls Refresh; later changes of the account run Refresh
 * alone. Refresh draws from the current account, so the page keeps no copy that could grow old.
 * The click on the update button asks for age and details anew to choose the overlay.
 */
#include "screens/settings/SettingsAccount.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "core/device/Platform.h"
#include "data/DCountry.h"
#include "data/TranslationData.h"
#include "engine/base/Utf8.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "engine/text/Literal.h"
#include "screens/account/OverlayEnterEmail.h"
#include "screens/account/OverlayEnterPassword.h"
#include "screens/account/OverlayResetPassword.h"
#include "screens/account/OverlayUpdateDetails.h"
#include "screens/account/SettingsSocialUtilities.h"
#include "screens/account/SocialButton.h"
#include "ui/elements/NotificationBouncer.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/Tooltip.h"

// An address without an ending is hidden whole: else nearly all of it would stay.
std::string SettingsAccount::ObfuscateEmail(const std::string& email)
{
    // The first @ and the last dot count. A dot that stands only before the @ is no ending, so
    // such an address is hidden whole too.
    const std::size_t at = email.find('@'), ending = email.rfind('.');
    if (at == email.npos || ending == email.npos || ending < at) return "********";
    std::string hidden;
    // Next moves on by a whole UTF-8 character, so a letter of several bytes becomes a single
    // asterisk and isn't cut apart.
    for (uint32_t next = 0; next < email.size();) {
        const uint32_t sign = next;
        Utf8::Next(email, next);
        // With the @ at 4 and the last dot at 9, the bytes 0, 4, 5 and those from 9 on stay, and
        // the six others become asterisks.
        const bool stays = sign == 0 || email[sign] == '@' || sign == at + 1 || sign >= ending;
        hidden += stays ? email.substr(sign, next - sign) : "*";
    }
    return hidden;
}

void SettingsAccount::Init()
{
    const std::string details = "all/details/";
    _userID = Get<Label>(details + "id/value");
    _username = Get<Label>(details + "username/value");
    _email = {Get(details + "email"), Get<Label>(details + "email/value")};
    _password = {Get(details + "password"), Get<Label>(details + "password/value")};
    _revealDetailsButton = Get<GenericButton>(details + "email/reveal");
    _hideDetailsButton = Get<GenericButton>(details + "email/hide");
    _secureYourAccount = Get<Label>(details + "secure");
    _updateDetailsButton = Get<GenericButton>(details + "main/update");
    _logoutButton = Get<GenericButton>("all/logout");
    _avatar = Get<Avatar>("all/player/avatar");
    _country = Get<CountryFlag>("all/player/plate/row/country");
    _name = Get<Label>("all/player/plate/row/name");
    _revealDetailsButton->OnClick.Add(*this, [this] { ShowEmail(true); });
    _hideDetailsButton->OnClick.Add(*this, [this] { ShowEmail(false); });
    _updateDetailsButton->OnClick.Add(*this, [this] { OnUpdateDetailsButtonPressed(); });
    _logoutButton->OnClick.Add(*this, SettingsSocialUtilities::AttemptLogout);
    // Either the account's details or the whole user can change, and both lead to the same
    // refresh. A page that isn't active skips it, since Open refreshes anyway.
    for (Event<>* changed : {&ZorvUserAccount::OnAccountUpdated, &Zorv::OnZorvUserChanged})
        changed->Add(*this, [this] {
            if (Self().IsActiveInTree()) Refresh();
        });
}

void SettingsAccount::Open()
{
    // Has to come before Refresh: it lets each warning bounce once per opening, while the
    // refreshes after that find the flag set and leave the mark still.
    _email.hasBounced = _password.hasBounced = false;
    ShowPlayer();
    SocialButton::ShowAll(*Get("all/player/links"));
    _logoutButton->Self().SetActive(!Platform::isFacebookCloud()); // which would sign in again at once
    Refresh();
}

void SettingsAccount::ShowPlayer()
{
    const AvatarData& looks = Zorv::User().Customization().Looks();
    _avatar->Initialize(looks, Avatar::AnimationType::idle);
    // Without a country code the flag gets null, and no lookup is made.
    _country->Initialize(Zorv::Country().empty() ? nullptr : DCountry::GetCountry(Zorv::Country()));
    _name->SetText(Literal(Zorv::DisplayName()));
    _userID->SetText(std::to_string(Zorv::UserID()));
    _username->SetText(Zorv::User().Account().Username());
}

void SettingsAccount::Refresh()
{
    const ZorvUserAccount& account = Zorv::User().Account();
    const auto& copy = TranslationData::copy();
    const bool isAdult = Zorv::IsAdult();
    // An adult needs both details, the others only a password. This one value picks the button's
    // look and decides whether the hint below is shown.
    const bool isSecure = account.HasPassword() && (account.HasEmail() || !isAdult); // the young have no address
    const DTranslation* update =
        isAdult ? (isSecure ? copy.ui_settings_update_account_details() : copy.ui_settings_add_account_details())
                : (account.HasPassword() ? copy.ui_accountResetPassword_titleUpdate()
                                         : copy.ui_accountEnterPassword_titleAdd());
    _updateDetailsButton->SetTextCenterCopy(update->copy());
    _updateDetailsButton->Self().Get<Shape>()->SetStyle(isSecure ? "button" : "gold");
    Label& caption = *_updateDetailsButton->Self().Get<Label>();
    caption.SetStyle(isSecure ? "button" : "gold-button");
    caption.SetFontSize(isSecure ? 30 : 38);
    ShowDetail(_password, account.HasPassword(),
               account.HasPassword() ? "********" : copy.ui_settings_zorv_no_password()->copy());
    Get<Tooltip>(*_password.row, "about/help")->id =
        account.HasPassword() ? "ui_settings_ZorvPassword" : "ui_settings_addPasswordHelp";
    // The text for a missing address is set in either case. ShowEmail below replaces it if there
    // is an address, so it has to run afterwards.
    ShowDetail(_email, account.HasEmail(), copy.ui_settings_zorv_no_email()->copy());
    _email.row->SetActive(isAdult);
    // Each refresh covers the address again, even if the player had just revealed it.
    ShowEmail(false);
    _secureYourAccount->SetText(
        (isAdult ? copy.ui_settings_secure_message() : copy.ui_settings_account_recovery_less_than_13yo())->copy());
    _secureYourAccount->Self().SetActive(!isSecure);
}

void SettingsAccount::ShowDetail(Detail& detail, bool isProvided, std::string_view text)
{
    detail.row->Get<Shape>()->SetStyle(isProvided ? "cell" : "cell-missing");
    detail.value->SetStyle(isProvided ? "detail" : "detail-missing");
    detail.value->SetText(text);
    Object& warning = *detail.row->Find("warning");
    warning.SetActive(!isProvided);
    // The exchange reads the old flag and sets it in one step. For a provided detail it isn't
    // reached, so a detail that goes missing while the page is open can still bounce.
    if (!isProvided && !std::exchange(detail.hasBounced, true))
        NotificationBouncer::Bounce(*warning.Get<Graphic>(), 0.25f);
}

void SettingsAccount::ShowEmail(bool isWhole)
{
    const ZorvUserAccount& account = Zorv::User().Account();
    // The two buttons take turns in one place, and the one for the opposite state is put there.
    isWhole ? _hideDetailsButton->TakePlaceOf(*_revealDetailsButton)
            : _revealDetailsButton->TakePlaceOf(*_hideDetailsButton);
    // Follows the swap so that it has the last word: without an address there is nothing to
    // reveal.
    if (!account.HasEmail()) _revealDetailsButton->Self().SetActive(false);
    if (account.HasEmail()) _email.value->SetText(isWhole ? account.Email() : ObfuscateEmail(account.Email()));
}

// Players under 16 have only a password to change. Nobody is asked for one that isn't there.
void SettingsAccount::OnUpdateDetailsButtonPressed()
{
    ZorvUserAccount& account = Zorv::User().Account();
    OverlayScreen& overlay = *UIManager::overlay();
    using enum ZorvUserAccount::UserFlow;
    // One of the two details is enough for the update overlay, although the caption speaks of
    // adding until both are there.
    if (Zorv::IsAdult() && (account.HasEmail() || account.HasPassword())) {
        overlay.Module<OverlayUpdateDetails>()->Open();
    } else if (Zorv::IsAdult()) {
        // In this and the following branches the flow is set before the overlay opens, so that it
        // is in place when the overlay starts.
        account.SetFlow(AddEmailPassword);
        overlay.Module<OverlayEnterEmail>()->Open();
    } else if (account.HasPassword()) {
        account.SetFlow(UpdatePassword);
        overlay.Module<OverlayEnterPassword>()->Open();
    } else {
        account.SetFlow(AddPassword);
        overlay.Module<OverlayResetPassword>()->Open();
    }
}
