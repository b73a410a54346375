/*
 * Runs the profile page: the player's figure, the name and its source, the verified badge and the
 * country. The badge and the name source are staged until ApplySettings, while the country is sent
 * or stored as soon as its dialog closes. The dialogs for country and name take the place of the
 * page's content, which is hidden when one opens and comes back in its OnClosed handler. Init
 * builds and connects everything, and Open refreshes each part from the user's data and _staged.
 */
#include "screens/settings/SettingsProfile.h"
#include "backend/ZorvAlerts.h"
#include "data/DCountry.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "engine/text/Literal.h"
#include "platform/links/ZorvSocial.h"
#include "screens/account/SettingsSocialUtilities.h"
#include "screens/settings/SettingsCountries.h"
#include "screens/settings/SettingsProfileUpdateName.h"
#include "screens/store/looks/CustomizationScreen.h"
#include "ui/elements/UICopy.h"
#include "ui/looks/AvatarCharacter.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/GenericToggle.h"
#include "ui/widgets/MultiSelect.h"

namespace {
const std::string content = "content/all/", facts = content + "facts/";
}

SettingsProfile::Staged SettingsProfile::Stored()
{
    // Filled by position: the badge first, then the source of the name.
    return {::Settings::showVerified(), Zorv::NameSource()};
}

// Who changes nothing about the name keeps it: one who plays without an account has a name, but no source of it.
void SettingsProfile::ApplySettings()
{
    ::Settings::SetShowVerified(_staged.showVerifiedBadge);
    if (_staged.nameSource != Zorv::NameSource()) Zorv::Social().ChangeNameSource(_staged.nameSource);
}

void SettingsProfile::Init()
{
    _screenContent = Get("content");
    _avatar = Get<AvatarCharacter>(content + "player/room/avatar");
    _changeNameSourceMultiSelect = Get<MultiSelect>(facts + "name");
    _currentNameSource = Get<Label>(facts + "name/source");
    _changeZorvNameButton = Get<GenericButton>(facts + "name/buttons/change");
    _hideVerifiedBadgeToggle = Get<GenericToggle>(facts + "badge/switch");
    // Both dialogs are built under the page itself and not under "content", so hiding the content
    // doesn't hide them.
    _countryModule = Layout::Build("settings/countries", &Self()).Get<SettingsCountries>();
    _changeZorvNameModule = Layout::Build("settings/names", &Self()).Get<SettingsProfileUpdateName>();

    const auto bind = [this](const std::string& path, std::function<void()> call) {
        Get<GenericButton>(path)->OnClick.Add(*this, std::move(call));
    };
    // The layout has two sets of these buttons, and both are connected alike.
    for (const char* buttons : {"player/buttons/", "tall-buttons/"}) {
        bind(content + buttons + "edit", [this] { OnEditAvatarButtonPressed(); });
        bind(content + buttons + "view", [this] { OnViewProfileButtonPressed(); });
    }
    bind(facts + "country", [this] {
        // Every way of closing the dialog has to raise OnClosed, because the content is shown
        // again only there or in Open.
        _screenContent->SetActive(false);
        _countryModule->OpenModule();
    });
    bind(facts + "name/buttons/change", [this] {
        _screenContent->SetActive(false);
        _changeZorvNameModule->OpenModule();
    });
    _changeNameSourceMultiSelect->OnPressed.Add(*this, [this](int) { OnChangeNameSourceMultiSelectPressed(); });
    _hideVerifiedBadgeToggle->OnToggled.Add(*this, [this](bool on) {
        // The switch says "hide", the setting says "show", so the value is turned round here and
        // again in InitHideVerifiedBadgeToggle.
        _staged.showVerifiedBadge = !on;
        ShowBadge();
    });
    _countryModule->OnClosed.Add(*this, [this](const DCountry* country) { OnCountryModuleClosed(country); });
    _changeZorvNameModule->OnClosed.Add(*this, [this] { OnChangeZorvNameClosed(); });
    // Linking or unlinking an account can change the source by itself. Both copies take the new
    // value, so it doesn't count as a change by the player; a source staged before is dropped.
    SettingsSocialUtilities::NotifyConnectionStateChanged.Add(
        *this, [this] { _staged.nameSource = _known.nameSource = Zorv::NameSource(); });
}

void SettingsProfile::Open()
{
    // A dialog may have hidden the content before the page was left.
    _screenContent->SetActive(true);
    InitZorvAvatar();
    InitChangeNameMultiSelect();
    InitChangeZorvNameButton();
    InitHideVerifiedBadgeToggle();
    InitLocation();
}

bool SettingsProfile::CloseModule()
{
    // Closes at most one dialog, the one for the name first, and returns true so the caller knows
    // that something was closed.
    for (BaseModule* module :
         {static_cast<BaseModule*>(_changeZorvNameModule.Get()), static_cast<BaseModule*>(_countryModule.Get())}) {
        if (!module->IsModuleOpen()) continue;
        module->CloseModule();
        return true;
    }
    return false;
}

// The figure

void SettingsProfile::InitZorvAvatar()
{
    const AvatarData& looks = Zorv::User().Customization().Looks();
    _avatar->Initialize(&looks.Avatar(), AvatarCharacter::AnimationType::idle, looks.Color().ui);
    Get<Graphic>(content + "player")->SetColor(PlayerGround());
    for (const char* buttons : {"player/buttons/", "tall-buttons/"}) {
        GenericButton& edit = *Get<GenericButton>(content + buttons + "edit");
        // Only a player who is logged in can edit the figure.
        edit.Self().SetActive(Zorv::IsLoggedIn());
        edit.SetNotificationIconVisible(ZorvAlerts::HasAvatarAlert(), 0.3f);
        Get(content + buttons + "view")->SetActive(UIManager::Get(BaseScreen::eState::profile));
    }
}

void SettingsProfile::OnEditAvatarButtonPressed()
{
    SetOpenedExternalScreen(true);
    UIManager::Customization()->Open();
}

void SettingsProfile::OnViewProfileButtonPressed()
{
    SetOpenedExternalScreen(true);
    UIManager::Goto(BaseScreen::eState::profile);
}

// The name

std::vector<ZorvSocialNetwork*> SettingsProfile::NamedLinks()
{
    // The pointers are borrowed from the social object, which keeps ownership, so the list is made
    // anew for each use and not stored.
    std::vector<ZorvSocialNetwork*> links;
    for (const auto& link : Zorv::Social().Socials())
        if (link->HasShownName()) links.push_back(link.get());
    return links;
}

void SettingsProfile::InitChangeNameMultiSelect()
{
    const std::vector<ZorvSocialNetwork*> links = NamedLinks();
    // Not found when the staged source is the player's own name, or a network that no longer has a
    // name to show.
    const auto shown =
        std::ranges::find_if(links, [this](const auto* link) { return link->Type() == _staged.nameSource; });
    const bool hasName = Zorv::User().Account().HasUsername(), isLink = shown != links.end();
    // The player's own name, if there is one, takes place 0 and moves the links up by one. With a
    // username and two links there are 3 names and the second link is at 2; without a username
    // there are 2 and it is at 1.
    const int names = int(links.size()) + hasName;
    const int place = isLink ? int(shown - links.begin()) + hasName : 0;
    _changeNameSourceMultiSelect->Setup(place, names, "");
    // With one name or none there is nothing to step through.
    for (GenericButton* arrow :
         {_changeNameSourceMultiSelect->LeftButton(), _changeNameSourceMultiSelect->RightButton()})
        arrow->Self().SetActive(names > 1);
    ShowName(isLink ? *shown : nullptr);
}

void SettingsProfile::ShowName(const ZorvSocialNetwork* link)
{
    const ZorvUserAccount& account = Zorv::User().Account();
    // Without a username the display name stands in.
    const std::string own = account.HasUsername() ? account.Username() : Zorv::DisplayName();
    _changeNameSourceMultiSelect->SetCurrentText(Literal(link ? link->Name() : own));
    _currentNameSource->SetText(link ? link->LocalisedNetworkName()
                                     : std::string(UICopy::Row("Ui_settings_nameSourceZorv")->copy()));
    // Only the player's own name can be changed here; a linked one comes from its network.
    _changeZorvNameButton->SetInteractable(!link);
}

void SettingsProfile::OnChangeNameSourceMultiSelectPressed()
{
    // Must list the links in the same way as InitChangeNameMultiSelect, or a step would mean
    // another network.
    const std::vector<ZorvSocialNetwork*> links = NamedLinks();
    // Takes off the place of the own name: with a username, step 0 becomes -1 and so no link, and
    // step 1 becomes 0, the first link.
    const int place = _changeNameSourceMultiSelect->CurrentValue() - Zorv::User().Account().HasUsername();
    const ZorvSocialNetwork* link = place >= 0 && place < int(links.size()) ? links[std::size_t(place)] : nullptr;
    _staged.nameSource = link ? link->Type() : Zorv::SocialNetworkID::Zorv;
    ShowName(link);
}

void SettingsProfile::InitChangeZorvNameButton()
{
    ZorvUser& user = Zorv::User();
    // Hides the parent, so whatever surrounds the button goes with it.
    _changeZorvNameButton->Self().Parent()->SetActive(user.Info().CanChangeUsername() && user.Account().HasUsername());
}

void SettingsProfile::OnChangeZorvNameClosed()
{
    _screenContent->SetActive(true);
    // The name may be new, so the stepper and its text are built again, from the staged source.
    InitChangeNameMultiSelect();
    InitChangeZorvNameButton();
}

// The badge

void SettingsProfile::InitHideVerifiedBadgeToggle()
{
    // Without a platform in the VIP data there is no badge to hide, so the whole line goes.
    Get(facts + "badge")->SetActive(Zorv::User().VIP().HasPlatform());
    _hideVerifiedBadgeToggle->SetOn(!_staged.showVerifiedBadge);
    ShowBadge();
}

void SettingsProfile::ShowBadge()
{
    // Made invisible instead of inactive, so the preview object itself stays active.
    Get<Image>(facts + "badge/preview")->SetAlpha(_staged.showVerifiedBadge ? 1 : 0);
}

// The country

void SettingsProfile::InitLocation()
{
    ShowCountry(*DCountry::GetCountry(Zorv::Country()));
}

void SettingsProfile::ShowCountry(const DCountry& country)
{
    Get<CountryFlag>(facts + "country/row/flag")->Initialize(&country);
    Get<Label>(facts + "country/row/texts/value")->SetText(country.copy());
}

// The server remembers it. Who has no account there is the only one to know.
void SettingsProfile::OnCountryModuleClosed(const DCountry* country)
{
    _screenContent->SetActive(true);
    // Null means that no country was chosen, so the old one stays.
    if (!country) return;
    // Shown at once, without waiting for the server's answer.
    ShowCountry(*country);
    Tween::PunchScale(Get<CountryFlag>(facts + "country/row/flag")->Self(), glm::vec3(0.12f), 0.3, 1);
    // A copy of its own, because the callback may run after this method has returned.
    const std::string code(country->ISO());
    // Without a login there is no call to the server, and the country is only kept here.
    if (!Zorv::IsLoggedIn()) return Zorv::SetCountry(code);
    GameData::serverApi().SessionSetCountry()->Call(
        [code, user = Zorv::UserID()](const DServerApi& item, int error) {
            // The user may have changed while the call was under way, and the answer must not set
            // the country of the next one. A call that is to be sent later counts like a success.
            if (user == Zorv::UserID() && (item.isOk() || item.IsSentLater(error))) Zorv::SetCountry(code);
        },
        Json::List{code});
}
