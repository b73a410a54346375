/*
 * Runs the settings screen: a home view with cards, and one page behind each card. Init builds the
 * pages in the order of Entries(), and Enter has them read the stored settings. OpenSubScreen and
 * ShowHome switch between page and cards, with _currentSubScreen null while the cards are shown.
 * Edits stay staged in the pages until Exit applies them and sends them to the server in one go.
 * _stagedFor ties them to the account that was present on entering, so they are not applied to
 * another.
 */
#include "screens/settings/SettingsScreen.h"
#include "backend/Zorv.h"
#include "backend/ZorvAlerts.h"
#include "backend/ZorvNotification.h"
#include "backend/calls/Server.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/DPlayerColor.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/Literal.h"
#include "platform/links/ZorvSocial.h"
#include "platform/notices/FirebaseCloudMessagingManager.h"
#include "screens/account/SettingsSocialUtilities.h"
#include "screens/account/SocialButton.h"
#include "screens/settings/SettingsCountries.h"
#include "screens/settings/SettingsMisc.h"
#include "screens/settings/SettingsProfile.h"
#include "screens/settings/SettingsProfileUpdateName.h"
#include "screens/settings/SettingsResolutionUtilities.h"
#include "store/ZorvStore.h"
#include "store/ads/ZorvAds.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/AvatarCharacter.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/GenericButton.h"

struct SettingsScreen::Entry {
    std::string_view name;   // of the card, and of the layout behind it
    std::string_view button; // where the card stands
    std::string_view title;
};

// The order matters: _pages is filled in the same order and Page() uses the position found here as
// its index. The table is static, so the references held by the click handlers stay valid.
std::span<const SettingsScreen::Entry> SettingsScreen::Entries()
{
    static constexpr Entry entries[] = {
        {"profile", "home/all/profile", "ui_settings_sub_screen_profile"},
        {"gameplay", "home/all/entries/gameplay", "ui_settings_sub_screen_gameplay"},
        {"misc", "home/all/entries/misc", "ui_settings_sub_screen_misc"},
        {"account", "home/all/entries/account", "ui_login_accountTitle"},
        {"help", "home/all/entries/help", "ui_settings_sub_screen_help"},
    };
    return entries;
}

void SettingsScreen::Init()
{
    // Comes before the pages are built, so the list of display modes is ready for them.
    SettingsResolutionUtilities::Init();
    BaseScreen::Init();
    _homeScreen = Get("home");
    _figure = Get<AvatarCharacter>("home/all/profile/room/figure");
    for (const Entry& entry : Entries()) {
        SettingsPage& page = *Layout::Build("settings/" + std::string(entry.name), Get("pages")).Get<SettingsPage>();
        page.Self().SetActive(false);
        page.Init();
        _pages.emplace_back(page);
        GenericButton& button = *Get<GenericButton>(entry.button);
        button.OnClick.Add(*this, [this, &entry, &button] {
            _lastSelectedButton = &button;
            OpenSubScreen(entry);
        });
    }
    Zorv::OnZorvUserChanged.Add(*this, [this] { TakeNewSettings(); });
    // The dialogs are taken from the profile page, so its Init must have run.
    AddModule(ProfileScreen()->ChangeZorvNameModule());
    AddModule(ProfileScreen()->CountryModule());
}

// Null for a name that is not in the table.
SettingsPage* SettingsScreen::Page(std::string_view name) const
{
    const auto entries = Entries();
    const auto found = std::ranges::find(entries, name, &Entry::name);
    return found == entries.end() ? nullptr : _pages[std::size_t(found - entries.begin())].Get();
}

SettingsProfile* SettingsScreen::ProfileScreen() const
{
    return static_cast<SettingsProfile*>(Page("profile"));
}

SettingsMisc& SettingsScreen::MiscScreen() const
{
    return static_cast<SettingsMisc&>(*Page("misc"));
}

void SettingsScreen::Enter()
{
    BaseScreen::Enter();
    if (ZorvAds* ads = Zorv::Ads(); ads && Platform::isIOS()) ads->CheckEnabled();
    SetNextButtonVisibility(false);
    SetBackButtonVisibility(false);
    // TakeNewSettings and Exit compare this with the present user and leave the pages alone if it
    // differs.
    _stagedFor = Zorv::UserID();
    for (const auto& page : _pages) {
        page->Self().SetActive(false);
        page->InitSettings();
    }
    // A dialog may still be open from an earlier visit. The casts give both pointers the common
    // type the list needs.
    for (BaseModule* dialog : {static_cast<BaseModule*>(ProfileScreen()->ChangeZorvNameModule()),
                               static_cast<BaseModule*>(ProfileScreen()->CountryModule())})
        dialog->Hide();
    ShowHome(0.75f);
    GenericButton* account = Get<GenericButton>("home/all/entries/account");
    if (Platform::isTvOS() && account->Self().IsActive()) hoverManager->SetFocus(account);
    // With a tray open the button stays hidden until OnScreenTrayClosed shows it.
    if (CurrentTray() == eTray::none) SetBackButtonVisibility(true);
    // Coming back from an external screen leads straight to the page that opened it. The mark is
    // cleared first, so the next visit starts at the cards; if both pages are marked, help goes
    // first.
    for (std::string_view name : {"help", "profile"}) {
        if (!Page(name)->OpenedExternalScreen()) continue;
        Page(name)->SetOpenedExternalScreen(false);
        OpenSubScreen(name);
        break;
    }
    Zorv::Social().FetchSocialNames([this](int) {
        // The answer may come after the player has left, when the spinner and the back button
        // belong to another screen.
        if (!IsCurrentState()) return;
        UIManager::overlay()->Spinner()->Close();
        if (CurrentTray() == eTray::none) SetBackButtonVisibility(true);
    });
}

// The cards

void SettingsScreen::ShowHome(float markDelay)
{
    if (_currentSubScreen) _currentSubScreen->Self().SetActive(false);
    _currentSubScreen = nullptr;
    _homeScreen->SetActive(true);
    UIManager::overlay()->Title()->Open(true, UICopy::Row("ui_game_settings_title"));
    ShowPlayer();
    Get<GenericButton>("home/all/profile")
        ->SetNotificationIconVisible(ZorvAlerts::HasAvatarAlert() && Zorv::IsLoggedIn(), markDelay);
    ShowAccountCard(markDelay);
    SocialButton::ShowAll(*Get("home/all/links"));
}

// Who has no account has nothing to do there.
void SettingsScreen::ShowAccountCard(float markDelay)
{
    const bool hasAlert = ZorvAlerts::HasAccountSecurityAlert();
    GenericButton& card = *Get<GenericButton>("home/all/entries/account");
    card.Self().SetActive(Server::IsInitialized() && Zorv::IsLoggedIn());
    card.SetNotificationIconVisible(hasAlert, markDelay);
    Get("home/all/entries/account/inside/warning")->SetActive(hasAlert);
}

void SettingsScreen::ShowPlayer()
{
    const AvatarData& looks = Zorv::User().Customization().Looks();
    _figure->Initialize(&looks.Avatar(), AvatarCharacter::AnimationType::idle, looks.Color().ui);
    Get<Graphic>("home/all/profile")->SetColor(SettingsPage::PlayerGround());
    const std::string texts = "home/all/profile/texts/";
    const DCountry* country = DCountry::GetCountry(Zorv::Country());
    // The country XX is treated like none at all: no flag data and an empty name.
    if (country == TranslationData::country().country_XX()) country = nullptr;
    Get<CountryFlag>(texts + "row/country")->Initialize(country);
    Get<Label>(texts + "country-name")->SetText(country ? country->copy() : std::string_view());
    Get<Label>(texts + "row/name")->SetText(Literal(Zorv::DisplayName()));
    Get<Label>("home/all/version")->SetText(std::string(UICopy::Row("Ui_settings_version")->copy()) + " 3.5.1");
}

// The pages

void SettingsScreen::OpenMiscScreen()
{
    OpenSubScreen("misc");
}

// The name must be one of the table's, as the entry found is used without a check.
void SettingsScreen::OpenSubScreen(std::string_view name)
{
    const auto entries = Entries();
    OpenSubScreen(*std::ranges::find(entries, name, &Entry::name));
}

void SettingsScreen::OpenSubScreen(const Entry& entry)
{
    _homeScreen->SetActive(false);
    _currentSubScreen = Page(entry.name);
    _currentSubScreen->Self().SetActive(true);
    _currentSubScreen->Open();
    // Inactive scroll views are looked for too. The first one found goes back to its top, so a
    // page does not open where it was last scrolled to.
    const auto scrollers = _currentSubScreen->Self().GetBelow<ScrollView>(Inactive::Include);
    if (!scrollers.empty()) scrollers.front()->SetNormalizedPosition({0, 1});
    if (Platform::isTvOS()) {
        if (!scrollers.empty()) hoverManager->AddAutoScroll(*scrollers.front());
        hoverManager->SetFocus(UIManager::overlay()->BtnBack(), HoverManager::ScrollFocus::No);
    }
    UIManager::overlay()->Title()->Open(true, UICopy::Row(entry.title));
}

void SettingsScreen::OnBackKeyPressed()
{
    GameData::audio().sfx_UiBackButton()->Play();
    OnBackButtonPressed();
}

// A change of the display asks whether it may stay, and its answer goes back once more: out of the settings.
void SettingsScreen::OnBackButtonPressed()
{
    // From the cards, back leaves the settings.
    if (!_currentSubScreen) return UIManager::Back();
    if (Platform::isStandalone() && !Platform::isFacebookCloud() && SettingsResolutionUtilities::SettingChanged() &&
        _currentSubScreen == Page("gameplay"))
        SettingsResolutionUtilities::TryApplyNewResolution([this] {
            if (IsCurrentState()) OnBackButtonPressed();
        });
    // Comes before CloseModule, which may end the press early.
    ReportLanguage();
    if (_currentSubScreen->CloseModule()) return;
    ShowHome(0.3f);
    if (Platform::isTvOS() && _lastSelectedButton) hoverManager->SetFocus(_lastSelectedButton.Get());
}

void SettingsScreen::OnNextButtonPressed()
{
    SettingsProfileUpdateName* names = ProfileScreen()->ChangeZorvNameModule();
    // The next button serves the name dialog alone.
    if (names->IsModuleOpen()) names->OnNextButtonPressed();
}

// The store's texts depend on it.
void SettingsScreen::ReportLanguage() const
{
    // Signed out there is no session whose language could be set.
    if (!MiscScreen().LanguageChanged() || !Zorv::IsLoggedIn()) return;
    const auto onChanged = [](const DServerApi&, int error) {
        // The store is loaded again only once the server has taken the new language.
        if (error == SUCCESS) Zorv::Store().Refresh(nullptr);
    };
    GameData::serverApi().SessionSetLanguage()->Call(onChanged, Json::List{EnumUtil::ToString(Zorv::Language())});
}

// What the player has changed. Who is signed out here takes it along.

void SettingsScreen::TakeNewSettings()
{
    if (!IsCurrentState() || Zorv::UserID() != _stagedFor) return;
    for (const auto& page : _pages) {
        // A page with unsaved edits keeps them even if the stored values have changed; the others
        // are read again when outdated.
        if (!page->IsOutdated() || page->ServerSyncedSettingsChanged()) continue;
        page->InitSettings();
        // The visible page has to be opened again to show the new values.
        if (page == _currentSubScreen) page->Open();
    }
}

void SettingsScreen::Exit(eState stateNext, bool isCloseTray)
{
    bool hasChanged = false;
    for (const auto& page : _pages) {
        // Edits are dropped here if the screen is not active or the user has changed since Enter.
        if (!IsActive() || Zorv::UserID() != _stagedFor || !page->ServerSyncedSettingsChanged()) continue;
        page->ApplySettings();
        hasChanged = true;
    }
    // One call covers all pages. Signed out, the changes are applied but not sent.
    if (hasChanged && Zorv::IsLoggedIn()) SyncSettingsWithServer();
    BaseScreen::Exit(stateNext, isCloseTray);
}

// Where Firebase is supported the push token is tried first and the settings follow. Both results
// are ignored, so a missing service or a failed token does not hold the settings back.
void SettingsScreen::SyncSettingsWithServer()
{
    const auto send = [] { Zorv::UpdateUserSettings(nullptr, true); };
    if (!Platform::SupportsFirebase()) return send();
    FirebaseCloudMessagingManager::CheckAvailability(
        [send](bool) { Zorv::Notification().AttemptToSendPushToken([send](const DServerApi&, int) { send(); }); });
}

void SettingsScreen::OnScreenTrayClosed(eTray tray)
{
    BaseScreen::OnScreenTrayClosed(tray);
    // The account is reset when a tray closes, unless the account details are still open.
    if (!UIManager::overlay()->IsAccountDetailsModuleOpened()) Zorv::User().Account().Reset();
    SetBackButtonVisibility(true);
}

void SettingsScreen::HandleError(int errorCode)
{
    // The general handling follows only when the connection helper has not dealt with the code
    // itself.
    if (!SettingsSocialUtilities::TellConnectionError(errorCode)) BaseScreen::HandleError(errorCode);
}
