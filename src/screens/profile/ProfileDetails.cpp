/*
 * Shows who a player is: name, country, badge, class, place and avatar. The two Enter methods, one
 * for loaded data of any player and one for the own profile, gather a Person and leave the common
 * part to Show. What differs is set after Show, since Show hides the settings button each time.
 * Read must have linked the parts before any of this runs.
 */
#include "screens/profile/ProfileDetails.h"
#include "backend/account/ZorvUser.h"
#include "backend/social/ZorvPlayerData.h"
#include "data/DCountry.h"
#include "data/DPlayerRating.h"
#include "data/TranslationData.h"
#include "engine/base/Culture.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/text/FontMaterial.h"
#include "engine/text/Literal.h"
#include "screens/settings/SettingsProfile.h"
#include "screens/settings/SettingsScreen.h"
#include "ui/elements/PremiumUserNameUtilities.h"
#include "ui/focus/HoverButton.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/Tooltip.h"
#include "ui/widgets/VerifiedBadge.h"

// The help text depends on whether the player of this device is an adult, not on whose profile is
// shown. The leaderboard uses it for its tooltip too.
const DTranslation* ProfileDetails::RankHelp()
{
    const auto& texts = TranslationData::tooltip();
    return Zorv::IsAdult() ? texts.ui_profile_rankHelp_O13() : texts.ui_profile_rankHelp_U13();
}

void ProfileDetails::Initialize()
{
    // The settings button is optional, as a layout for others' profiles can do without it.
    if (_settingsButton) _settings = _settingsButton->Clicked.Add([this] { OnSettingsClick(); });
}

void ProfileDetails::Enter(const ZorvDetailedPlayerData& data, bool shouldDisplayRank)
{
    Show(data.Customization().Looks(), {data.DisplayName(), data.Country(), &data.VIP(), data.Position(), data.Rank()},
         shouldDisplayRank);
    // Both cases are needed, because the same label serves one player after another and would keep
    // the gold of the last.
    if (data.HasPremium())
        PremiumUserNameUtilities::MakeGolden(*_name);
    else
        PremiumUserNameUtilities::RevertToDefault(*_name, *FontMaterial::Find("shadow"));
}

// For the own profile. The country comes from the settings, and an empty code means none and is
// passed on as null. The badge is that of the signed-in user.
void ProfileDetails::Enter(const ZorvUserCustomization& customization, const std::string& name, int leaderboardPosition,
                           float rank, bool shouldDisplayRank)
{
    const std::string country = Settings::country();
    Show(customization.Looks(),
         {name, country.empty() ? nullptr : DCountry::GetCountry(country), &Zorv::User().VIP(), leaderboardPosition,
          rank},
         shouldDisplayRank);
    if (_rankHelp) _rankHelp->id = RankHelp()->id;
    // Show has just hidden the button; it comes back only where the standing is shown as well.
    UIManager::SetUIObjectActive(_settingsButton.Get(), shouldDisplayRank);
}

// The rating, person.rank, picks the class and its medal, while leaderboardPosition is only
// written out. Both are filled in even if the standing is hidden, so shouldDisplayRank changes
// nothing but whether it is seen.
void ProfileDetails::Show(const AvatarData& looks, const Person& person, bool shouldDisplayRank)
{
    UIManager::SetUIObjectActive(_settingsButton.Get(), false);
    _name->SetText(Literal(person.name));
    _country->Initialize(person.country);
    _verifiedBadge->Initialize(person.vip);
    const DPlayerRating& tier = *DPlayerRating::GetRatingFromRank(person.rank);
    _className->SetText(tier.GetDisplayNameCopy());
    _classIcon->SetSprite(tier.GetMedal(true));
    _position->SetText(Culture::Number(person.leaderboardPosition));
    _standing->SetActive(shouldDisplayRank);
    _avatar->Initialize(looks, Avatar::AnimationType::popup);
}

void ProfileDetails::UnloadAvatar()
{
    _avatar->Unload();
}

void ProfileDetails::OnSettingsClick()
{
    // The profile page of the settings is told that it was opened from outside before the screen
    // changes.
    UIManager::Settings<SettingsScreen>()->ProfileScreen()->SetOpenedExternalScreen(true);
    UIManager::Goto(BaseScreen::eState::settings);
}

// The names must match those in the layout. The code checks the settings button and the place help
// for null before use; the other parts are used unchecked and have to be there.
void ProfileDetails::Read(const LayoutNode& settings)
{
    settings.Link("avatar", _avatar);
    settings.Link("name-text", _name);
    settings.Link("country", _country);
    settings.Link("badge", _verifiedBadge);
    settings.Link("standing", _standing);
    settings.Link("class-name", _className);
    settings.Link("medal", _classIcon);
    settings.Link("place", _position);
    settings.Link("place-help", _rankHelp);
    settings.Link("settings", _settingsButton);
}
