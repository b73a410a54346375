/*
 * Shows the menu that leads to each way of playing and to the account, store and settings, and
 * keeps it up to date while it is open. Init looks up the parts in the layout and binds the
 * clicks; Enter drops what is left of a match and fills the parts from account and settings. A
 * change of the user fills most of them again, and Step polls for the end of a suspension.
 * ShowWaysOn decides which buttons are there and ends by refreshing lock and marks. Exit gives
 * back what Enter took, so the two have to change together.
 */
#include "screens/menus/HomeScreen.h"
#include "backend/Zorv.h"
#include "backend/ZorvAlerts.h"
#include "backend/ZorvNotification.h"
#include "backend/account/ZorvUser.h"
#include "backend/calls/Server.h"
#include "backend/matches/ZorvStats.h"
#include "backend/social/ZorvInvites.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "core/values/ColorUtil.h"
#include "data/DPlayerColor.h"
#include "data/DPlayerRating.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "data/TweenerExtentions.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/text/Literal.h"
#include "map/MapDisplay.h"
#include "match/GameManager.h"
#include "match/MatchSettings.h"
#include "network/room/NetworkManager.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/menus/BackgroundScreen.h"
#include "screens/menus/HomeChecks.h"
#include "screens/menus/HomeReviewPopup.h"
#include "screens/store/AdScreen.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/dialogs/OverlayGems.h"
#include "screens/store/widgets/HomeSaleBanner.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/FloatingTextManager.h"
#include "ui/widgets/VerifiedBadge.h"
#include "ui/widgets/WebLink.h"

HomeScreen::HomeScreen() : BaseScreen(eState::home, true) {}
// Defined here and not in the header, which only declares HomeChecks: the unique_ptr needs the
// whole class to delete it.
HomeScreen::~HomeScreen() = default;

void HomeScreen::Init()
{
    BaseScreen::Init();
    // Until this line _checks is null. Focused tests for that, while Enter and Step rely on Init
    // having run.
    _checks = std::make_unique<HomeChecks>(*this, CreateModule<HomeReviewPopup>("review"));
    _saleBanner = Get<HomeSaleBanner>("edge/sale");
    _avatar = Get<Avatar>("all/player/avatar");
    _profilePanelInfo = Get("all/player/plate");
    // Shared by the five lookups below; if the column moves in the layout, only this prefix
    // changes.
    const std::string info = "all/player/plate/Column/";
    _country = Get<CountryFlag>(info + "name/country");
    _profileNameText = Get<Label>(info + "name/name");
    _verifiedBadge = Get<VerifiedBadge>(info + "name/badge");
    _profileRankMedal = Get<Image>(info + "tier/medal");
    _profileRankText = Get<Label>(info + "tier/rank");
    _specialEventContainer = Get("edge/event/container");
    BindButtons();
}

void HomeScreen::BindButtons()
{
    // Looks up a button, adds the call to its clicks and hands the button back to be kept in a
    // field. The result is used at once, so every path given here must exist in the layout with a
    // Button on it.
    const auto bind = [this](const char* path, std::function<void()> call) {
        Button* button = Get<Button>(path);
        button->Clicked.Add(*this, std::move(call));
        return button;
    };
    // Holds bind by reference, since both end with this method. The stored click call outlives
    // them and therefore takes its target by value.
    const auto lead = [&bind](const char* path, eState target) {
        return bind(path, [target] { UIManager::Goto(target); });
    };
    bind("all/logo", [this] { OnLogoClick(); });
    // Plate and avatar both open the profile, but only the plate is kept: ShowWaysOn can make it
    // inert and tips point to it. The press on the avatar stays live, so OnProfileClick tests for
    // itself whether there is a profile screen.
    _profileButton = bind("all/player/plate", [this] { OnProfileClick(); });
    bind("all/player/avatar/press", [this] { OnProfileClick(); });
    _singleplayerButton = bind("all/modes/single", [this] { OnSinglePlayerClick(); });
    _passAndPlayButton = bind("all/modes/others/pass", [this] { OnPassAndPlayClick(); });
    _onlineButton = bind("all/modes/others/online", [this] { OnPlayOnlineClick(); });
    _playFriendsButton = bind("all/modes/others/friends", [this] { OnPlayFriendsClick(); });
    // The cast is unchecked: these four have to be HoverButtons in the layout.
    for (const auto& card : {_singleplayerButton, _passAndPlayButton, _onlineButton, _playFriendsButton})
        static_cast<HoverButton&>(*card).hover().isRotateEffect = false; // too large to swing while it has the focus
    _shopButton = bind("all/modes/places/store", [] { UIManager::Store()->Open(StoreCategoryType::Offer); });
    // Shown to players without an account too; CanGoOnline sends them to sign in first.
    _leaderboardButton = bind("all/modes/places/ranks", [this] {
        if (CanGoOnline()) UIManager::Goto(eState::leaderboard);
    });
    // Needs no account, so unlike the leaderboard it asks only about maintenance.
    _newsButton = bind("all/modes/places/news", [this] {
        if (::Settings::isMaintenanceMode()) return ShowMaintenanceModeError(SERVER_UNDER_MAINTENANCE);
        UIManager::Goto(eState::news);
    });
    _helpButton = lead("all/modes/places/help", eState::helpCenter);
    _newSettingsButton = lead("all/modes/places/settings", eState::settings);
    // The event counts those who confirm the question about leaving, not every click.
    _discordButton = bind("all/modes/places/discord", [] {
        WebLink::OpenUrl(::Config::discordUrl(), [](OverlayPopup::Response response) {
            if (response == OverlayPopup::Response::Confirm) Telemetry::Get().SendEvent("HomeDiscordView");
        });
    });
    _privacyPolicyButton = bind("all/modes/places/privacy", [] { WebLink::OpenPrivacyPolicy(); });
    _quitButton = bind("all/corner/quit", [this] { QuitApp(); });
    bind("edge/event/container/card", [this] { OnSpecialEventClick(); });
    // Set once, as the platform cannot change while the program runs. The second test is for a
    // build that counts as standalone and as Facebook cloud at once.
    _quitButton->Self().SetActive(Platform::isStandalone() && !Platform::isFacebookCloud());
    // The delay of 0 puts the placing off until the new screen has had its turn, because the
    // position is worked out from where other elements stand.
    UIManager::instance->OnScreenChanged.Add(*this, [this] { Delay(*this, 0, [this] { PlaceQuitButton(); }); });
    // Changes that come while another screen is current are dropped, since Enter reads everything
    // anew.
    Zorv::OnZorvUserChanged.Add(*this, [this] {
        if (!IsCurrentState()) return;
        // ShowAvatar replays the popup animation and its sound, so it runs only if avatar, colour
        // or frame differ from those on show. A change of the name alone leaves the figure in
        // peace.
        const AvatarData &looks = Zorv::User().Customization().Looks(), &shown = _avatar->Data();
        if (std::tie(looks.AvatarID(), looks.ColorID(), looks.FrameID()) !=
            std::tie(shown.AvatarID(), shown.ColorID(), shown.FrameID()))
            ShowAvatar();
        ShowProfile();
        ShowWaysOn();
        ShowGems();
        // The || is used for its order: the startup notifications are looked at only if the
        // maintenance check returned false. Neither runs over a popup that is already open.
        if (!UIManager::overlay()->Popup()->IsOpen())
            _checks->CheckForMaintenance() || _checks->CheckForStartupNotifications();
    });
    if (Platform::isTvOS())
        Get<TranslationComponent>("all/modes/others/pass/about")->SetID("ui_home_btnSubPassPlay_tvOS");
}

// Looks at the whole tree, so a button that is on but sits under a parent that is off gives null
// as well. Callers have to expect that.
Button* HomeScreen::IfShown(const Ref<Button>& button)
{
    return button->Self().IsActiveInTree() ? button.Get() : nullptr;
}

// Home only refreshes what it shows: without a network that can wait.
void HomeScreen::HandleError(int errorCode)
{
    if (errorCode == CALL_ERROR_NORESPONSE || errorCode == CALL_ERROR_TIMEOUT) return;
    // CURRENTLY_CHECKING_FRIENDS is dropped like the two above; all other codes go on to the base
    // class.
    if (errorCode != CURRENTLY_CHECKING_FRIENDS) BaseScreen::HandleError(errorCode);
}

void HomeScreen::Enter()
{
    BaseScreen::Enter();
    GameData::music().music_menu()->PlayMusic();
    SetBackButtonVisibility(false);
    SetNextButtonVisibility(false);
    UIManager::overlay()->SetHelpVisible(false);
    UIManager::overlay()->Module<OverlayFriendsButton>()->Show();
    // Comes before the focus is set and the invites are counted, so both find the buttons already
    // switched on or off.
    ShowWaysOn();

    // Runs on every entry, whichever screen the player comes from. The pause has to be lifted
    // explicitly, or a match left while paused would hand it on to the next one.
    NetworkManager::Disconnect();
    GameManager::ClearGame();
    GameManager::SetIsPaused(false);
    GameManager::SetSeats({});
    MapDisplay::Hide();
    UIManager::background()->SetDefaultBackgroundColor(0);
    // Avatar and background have coordinates of their own; CenterIn gives the middle of the first
    // in those of the second.
    UIManager::background()->SetSpinnerPosition(_avatar->Place().CenterIn(UIManager::background()->Place()));
    MatchSettings::LoadGameSettings();
    // ShowWaysOn never switches this card off, so the focus has a place with or without services.
    hoverManager->SetFocus(_singleplayerButton.Get());
    if (Platform::isTvOS()) Delay(*this, 0.25, [this] { hoverManager->Glow().Update(true); });
    // Needed on each entry, because Exit unloads the figure.
    ShowAvatar();
    ShowProfile();
    // Stays ahead of the checks below, so that a banner they may bring up is not switched off
    // again.
    _saleBanner->Self().SetActive(false);
    // The token keeps the subscription; Exit ends it by assigning an empty one. The event tells
    // only of changes, hence the direct call after it for invites that are already there.
    _gameInvites = Zorv::Invites().OnGameInvitesChanged.Add([this] { OnGameInvitesChanged(); });
    OnGameInvitesChanged();
    if (Platform::SupportsPushNotifications()) Zorv::Notification().AttemptToSendPushToken({});
    _checks->Enter();
    _checks->Run();
    ShowGems();
    if (ZorvAds* ads = Zorv::Ads()) ads->CheckEnabled();
}

void HomeScreen::ShowGems()
{
    // The quit button stands beside the gem counter, so it is placed again whenever the counter is
    // shown: at once, to avoid a frame in the old place, and again after the delay.
    OverlayGems::Get().ShowAt(OverlayGems::Position::Standard);
    PlaceQuitButton();
    Delay(*this, 0, [this] { PlaceQuitButton(); }); // once all is laid out for the window
}

// At the corner, or left of what stands there for players with an account.
void HomeScreen::PlaceQuitButton()
{
    constexpr float gap = 16;
    const OverlayGems& gems = OverlayGems::Get();
    Rectangle& quit = _quitButton->Place();
    const Rectangle& corner = *quit.Above();
    // Without the counter the button takes the corner itself, its resting place in the layout.
    if (!gems.IsVisible()) return quit.SetAnchoredPosition({0, 0});
    // The counter belongs to another screen, so its middle is first turned into the coordinates of
    // the quit button's parent.
    const glm::vec2 counter = gems.Counter().CenterIn(corner);
    const Rect place = corner.Inside();
    // Offsets count from the right edge and the middle of the parent. With that edge at 100, a
    // counter 80 wide centred at 40 begins at 0, so x is 40 - 40 - 100 - 16 = -116: the gap left
    // of the counter. Vertically the two are level.
    quit.SetAnchoredPosition(
        {counter.x - gems.Counter().Width() / 2 - place.high.x - gap, counter.y - place.Center().y});
}

// Marks come last, when the rest stands.
static void GrowMark(Object& mark, double delay)
{
    const DAnimationCurve& curve = *GameData::ani().homeAlerts();
    // Two tweens on one scale would work against each other when marks change in quick succession.
    // The scale to start from is left to the callers, which set it to zero where a mark should
    // grow from nothing.
    Tween::KillAll(mark);
    TweenerExtentions::SetCurve(Tween::Scale(mark, 1, curve.duration), curve, "scale", delay);
}

void HomeScreen::EnterAnim()
{
    UIManager::background()->AnimatePopin();
    const DAnimationCurve& curve = *GameData::ani().homePopin();
    // Stops older tweens before the scale is reset, or they would write over the zero. Width and
    // height follow curves of their own, so a part may stretch while it grows. The plate starts at
    // 0, the avatar at 0.1 and the store's marks at 0.2.
    const auto popIn = [&curve](Object& object, double delay) {
        Tween::KillAll(object);
        object.SetLocalScale({0, 0, 1});
        TweenerExtentions::SetCurve(Tween::ScaleX(object, 1, curve.duration), curve, "scaleX", delay);
        TweenerExtentions::SetCurve(Tween::ScaleY(object, 1, curve.duration), curve, "scaleY", delay);
    };
    popIn(_avatar->Self(), 0.1);
    popIn(*_profilePanelInfo, 0);
    // ShowStoreMark turns on one of these at most; both are prepared, so it need not be asked
    // which.
    for (const char* name : {"marks/new", "marks/sale"}) {
        Object& mark = *_shopButton->Self().Find(name);
        mark.SetLocalScale({0, 0, 1});
        GrowMark(mark, 0.2);
    }
}

void HomeScreen::ShowWaysOn()
{
    const auto show = [](const Ref<Button>& button, bool isThere) { button->Self().SetActive(isThere); };
    // UIManager::Get gives null for a screen that is not there, and below that is enough to hide
    // the button leading to it.
    const bool hasServices = Server::IsInitialized(), isAdult = Zorv::IsAdult();
    const bool hasRooms = hasServices && UIManager::Get(eState::multiplayerGames);
    show(_onlineButton, hasRooms);
    show(_playFriendsButton, hasRooms);
    // Passing the device around shares its row with the two online cards if there are rooms; the
    // picture changes with the space.
    _passAndPlayButton->Self().Find("picture/two")->SetActive(hasRooms);
    _passAndPlayButton->Self().Find("picture/many")->SetActive(!hasRooms);
    // Needs an account, unlike the leaderboard below, whose click can still send the player to
    // sign in.
    show(_shopButton, Zorv::IsLoggedIn() && UIManager::Get(eState::store));
    if (!Zorv::IsLoggedIn()) _saleBanner->Self().SetActive(false); // it was for whoever has just been signed out
    show(_leaderboardButton, hasServices && UIManager::Get(eState::leaderboard));
    show(_newsButton, hasServices && UIManager::Get(eState::news));
    show(_helpButton, UIManager::Get(eState::helpCenter));
    show(_newSettingsButton, UIManager::Get(eState::settings));
    // Depends on isAdult as the privacy policy does on its opposite, so the two are never there
    // together.
    show(_discordButton,
         isAdult && !Platform::isTvOS() && !Platform::isFacebookCloud() && !::Config::discordUrl().empty());
    show(_privacyPolicyButton, !isAdult);
    // The plate also shows who plays, so it stays visible and merely stops reacting.
    static_cast<HoverButton&>(*_profileButton).SetInteractable(UIManager::Get(eState::profile));
    CheckOnlineLock();
    ShowMarks();
}

// Any of three reasons is enough: a ban or suspension, the setting for strangers, or games still
// to be played. With 2 games required the card is locked; at 0 that reason falls away. It is
// static so that others can ask without holding the screen.
bool HomeScreen::IsOnlineLocked()
{
    return Zorv::User().Ban().Type() != ZorvUserBan::BanType::None || !::Settings::canPlayStrangers() ||
           ::Settings::gamesRequiredForStrangers() > 0;
}

// Changes only how the card looks. It stays clickable, and OnPlayOnlineClick decides for itself
// what happens.
void HomeScreen::CheckOnlineLock()
{
    const ZorvUserBan& ban = Zorv::User().Ban();
    const bool isLocked = IsOnlineLocked();
    Object& card = _onlineButton->Self();
    card.Find("picture/lock")->SetActive(isLocked);
    for (const char* picture : {"picture/globe", "picture/medal"}) card.Find(picture)->SetActive(!isLocked);
    const glm::vec4 ink = ColorUtil::FromHexString(isLocked ? "#414141" : "#005788");
    card.Get<Graphic>()->SetColor(ColorUtil::FromHexString(isLocked ? "#A5A5A5" : "#46ACFF"));
    FontMaterial& title = card.Find("title")->Get<Label>()->OwnMaterial();
    // SetOutline takes width and colour together, so the present width is read and passed back to
    // change the colour alone.
    title.SetOutline(title.Get().outlineWidth, ink);
    card.Find("about")->Get<Label>()->SetColor(ink);
    Label& suspension = *card.Find("picture/suspension")->Get<Label>();
    // Kept as the text last shown: FollowSuspension compares against it to see when the card needs
    // drawing again.
    _suspension = ban.GetFormattedSuspensionRemaining();
    suspension.Self().SetActive(!_suspension.empty());
    suspension.SetText(UICopy::Row("ui_home_suspensionEnds")->Vars({_suspension}));
}

// Whoever waits here for its end need not leave and come back.
void HomeScreen::FollowSuspension()
{
    const ZorvUserBan& ban = Zorv::User().Ban();
    const bool isSuspended = ban.Type() == ZorvUserBan::BanType::Suspension;
    // True only in the step where a suspension stops: the old value is true and the new one false,
    // and the next step finds false for both. The exchange has to stay on the left of &&, or the
    // short circuit would skip it during a suspension and the true would never be stored. The
    // field starts as false, so arriving without a suspension does not count as an end.
    const bool hasEnded = std::exchange(_isSuspended, isSuspended) && !isSuspended;
    // Goes before CheckOnlineLock, which reads this setting through IsOnlineLocked and would
    // otherwise draw the lock again.
    if (hasEnded) ::Settings::SetCanPlayStrangers(true);
    // This runs in every step, so the card is touched only when the remaining time reads
    // differently.
    if (hasEnded || ban.GetFormattedSuspensionRemaining() != _suspension) CheckOnlineLock();
}

void HomeScreen::ShowMarks()
{
    // The mystery avatar stands for having chosen none.
    const bool hasNoFace = Zorv::User().Customization().Looks().AvatarID() == GameData::avatars().AVATAR22MYSTERY()->id;
    // Once a signed in player has a face the alert is settled, so going back to the mystery avatar
    // does not by itself raise it again.
    if (Zorv::IsLoggedIn() && !hasNoFace) ZorvAlerts::SetHasAvatarAlert(false);
    const int unread = ::Settings::newsUnreadCount();
    Object& news = *_newsButton->Self().Find("marks/new");
    news.SetActive(unread > 0);
    news.Get<Label>()->SetText(std::to_string(unread));
    _newSettingsButton->Self().Find("marks/alert")->SetActive(Zorv::IsLoggedIn() && ZorvAlerts::HasSettingsAlert());
    ShowStoreMark();
    _profilePanelInfo->Find("alert")->SetActive(Zorv::IsLoggedIn() && hasNoFace && ZorvAlerts::HasAvatarAlert());
}

void HomeScreen::ShowStoreMark()
{
    // New items go before a sale: if the store has both, only the mark for new ones shows and the
    // icon turns orange. A sale alone makes it red, and with neither it is white.
    const bool isNew = Zorv::Store().HasNew(), isSale = !isNew && Zorv::Store().HasSale();
    Object& store = _shopButton->Self();
    store.Find("marks/new")->SetActive(isNew);
    store.Find("marks/sale")->SetActive(isSale);
    const char* color = isNew ? "#FF6F0E" : isSale ? "#F32B2B" : "#FFFFFF";
    store.Find("icon")->Get<Image>()->SetColor(ColorUtil::FromHexString(color));
}

// How many friends wait in a match for the player.
void HomeScreen::OnGameInvitesChanged()
{
    const std::size_t count = Zorv::Invites().GameInvites().size();
    Object& mark = *_playFriendsButton->Self().Find("mark");
    // Has to be asked before SetActive below. From 0 to 2 invites the mark was off and grows from
    // nothing; from 2 to 3 it stays in view at its size while the curve plays again.
    if (!mark.IsActive()) mark.SetLocalScale({0, 0, 1});
    mark.SetActive(count > 0);
    mark.Get<Label>()->SetText(std::to_string(count));
    GrowMark(mark, 0);
}

void HomeScreen::ShowAvatar()
{
    _avatar->Initialize(Zorv::User().Customization().Looks(), Avatar::AnimationType::popup);
    GameData::audio().sfx_UiHomeAvatarAppear()->Play();
}

void HomeScreen::ShowProfile()
{
    ZorvUser& user = Zorv::User();
    const AvatarData& looks = Zorv::User().Customization().Looks();
    _profileNameText->SetText(Literal(Zorv::DisplayName()));
    // A player without a known country gets null here, not a lookup with an empty code.
    _country->Initialize(Zorv::Country().empty() ? nullptr : DCountry::GetCountry(Zorv::Country()));
    _country->SetBorderColor(looks.Color().fontOutline);
    const bool isVerified = user.VIP().Flag() != ZorvUserVip::FlagType::None;
    _verifiedBadge->Initialize(isVerified ? &user.VIP() : nullptr);
    // Null if no tier belongs to the rank; name and medal are then both emptied, so nothing stays
    // from the player shown before.
    const DPlayerRating* tier = DPlayerRating::GetRatingFromRank(Zorv::Rank());
    _profileRankText->SetText(tier ? tier->GetDisplayNameCopy() : "");
    _profileRankMedal->SetSprite(tier ? tier->GetMedal(false) : "");
}

void HomeScreen::Focused(bool focused)
{
    // The first test covers a focus that comes before Init, the second one that comes while
    // another screen is current.
    if (focused && _checks && IsCurrentState()) _checks->DoInitSecurityCheck();
}

void HomeScreen::Step()
{
    BaseScreen::Step();
    // The screen can be stepped without being current; checks and suspension then wait for the
    // return.
    if (!IsCurrentState()) return;
    _checks->Step();
    FollowSuspension();
}

void HomeScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    UIManager::background()->ToggleGlow(false);
    // Dropping the token ends the subscription, so invites that come later no longer touch the
    // hidden card. With the mark off as well, the next Enter lets it grow from zero.
    _gameInvites = {};
    _playFriendsButton->Self().Find("mark")->SetActive(false);
    UIManager::overlay()->Module<OverlayFriendsButton>()->Hide();
    OverlayGems::Get().Hide();
    _avatar->Unload();
    _saleBanner->Unload();
}

void HomeScreen::OnSinglePlayerClick()
{
    SetUpMatch(eGameSetupType::localSingle);
}

void HomeScreen::OnPassAndPlayClick()
{
    SetUpMatch(eGameSetupType::localGroup);
}

void HomeScreen::SetUpMatch(eGameSetupType type)
{
    // startMatch may be empty, so it is tested before the call. True means that it has taken over
    // and nothing more is to be done here; false goes on to the map.
    if (startMatch && startMatch(type)) return;
    ::Config::SetSetupGameType(type);
    AdScreen::Lead(ZorvAds::AdPlacement::GameStart, eState::mapSelect);
}

// Whoever went to seats and options without a limit for turns gets one: nobody waits for ever.
void HomeScreen::SetUpOnlineMatch(eGameSetupType type)
{
    // Friends and strangers have turn times of their own, and only the one in use is changed:
    // hosting for friends with Unlimited writes 120 seconds there and leaves the online time
    // alone. It is the setting that is written, so the choice is also gone on the next visit.
    const bool isFriends = type == eGameSetupType::friendsHost;
    const eTurnTime time = isFriends ? ::Settings::FriendsTurnTime() : ::Settings::OnlineTurnTime();
    if (time == eTurnTime::Unlimited)
        isFriends ? ::Settings::SetFriendsTurnTime(eTurnTime::Seconds120)
                  : ::Settings::SetOnlineTurnTime(eTurnTime::Seconds120);
    ::Config::SetSetupGameType(type);
    AdScreen::Lead(ZorvAds::AdPlacement::GameStart, eState::multiplayerGames);
}

// Whoever came here without a line has no account yet.
bool HomeScreen::CanGoOnline()
{
    // The first obstacle found is the one the player hears of: maintenance, then the connection,
    // then the account. A missing account brings no message but the screen to sign in, and the
    // answer is still false, so callers have to stop there.
    if (::Settings::isMaintenanceMode()) {
        ShowMaintenanceModeError(SERVER_UNDER_MAINTENANCE);
        return false;
    }
    if (!NetworkManager::isOnline())
        UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("error_noConnection"),
                                            {std::to_string(CALL_ERROR_TIMEOUT)});
    else if (!Zorv::IsLoggedIn())
        UIManager::Goto(eState::initial, false);
    else
        return true;
    return false;
}

void HomeScreen::OnPlayOnlineClick()
{
    // Comes before CanGoOnline, so a banned player is told of the ban even without a connection.
    if (Zorv::User().Ban().Type() != ZorvUserBan::BanType::None) return TellOfBan();
    if (!CanGoOnline()) return;
    const int required = ::Settings::gamesRequiredForStrangers();
    // At 0 the way is free. With 3 games still to play no screen opens; a text with that number
    // floats up at the card.
    if (required < 1) return SetUpOnlineMatch(eGameSetupType::onlineHost);
    FloatingTextManager::Create(
        "Complete Single Player",
        TranslationData::floating().home_multiplayerRequirement()->Vars({std::to_string(required)}),
        _onlineButton->Self().Position(), Place(), {460, 90}, {0, 104});
}

void HomeScreen::OnPlayFriendsClick()
{
    // Asks neither about a ban nor about games played, which count for matches with strangers.
    if (CanGoOnline()) SetUpOnlineMatch(eGameSetupType::friendsHost);
}

// Expects a ban of some type. All that is not a full ban is told as a suspension, with date and
// time of its end, so a new type would need a branch of its own.
void HomeScreen::TellOfBan()
{
    const ZorvUserBan& ban = Zorv::User().Ban();
    OverlayPopup& popup = *UIManager::overlay()->Popup();
    if (ban.Type() == ZorvUserBan::BanType::Ban)
        return popup.Open(OverlayPopup::Type::Error, UICopy::Row("error_userBanned"), {"1336"});
    using enum OverlayPopup::HandleType;
    popup.Open(OverlayPopup::Type::Attention, false, false,
               [](OverlayPopup::Response response) {
                   if (response == OverlayPopup::Response::Confirm) WebLink::OpenUrl(::Config::fairPlayUrl());
               },
               OverlayPopup::ContentType::SuspensionMessage, No, No, UICopy::Row("popup_suspension"),
               {ban.GetFormattedSuspensionDate(), ban.GetFormattedSuspensionTime()});
}

// The profile shows fresh numbers where they can be had.
void HomeScreen::OnProfileClick()
{
    if (!UIManager::Get(eState::profile)) return;
    ::Settings::SetHomeProfileTipCounter(10);
    GameData::audio().sfx_UiHomeClickProfile()->Play();
    // Without an account there are no numbers to fetch, so the profile opens at once.
    if (!Zorv::IsLoggedIn()) return UIManager::Goto(eState::profile);
    UIManager::overlay()->Spinner()->Open(false, true, UICopy::Row("ui_spinner_multiplayer_connecting"));
    // The profile opens whether or not the call succeeds. Other errors go through HandleError
    // first, which keeps quiet about a lost connection; tooSoon is no error for the player, as the
    // numbers already held will do.
    Zorv::Stats().UpdateUserStats([this](const DServerApi&, int error) {
        constexpr int tooSoon = 950;
        UIManager::overlay()->Spinner()->Close();
        if (error != SUCCESS && error != tooSoon) HandleError(error);
        UIManager::Goto(eState::profile);
    });
}

void HomeScreen::ShowSales()
{
    const auto sales = Zorv::IsLoggedIn() ? Zorv::Store().GetSaleItems() : std::vector<ZorvStore::Item>();
    // An empty list leaves the banner as it is. Hiding it is up to Enter and, after signing out,
    // to ShowWaysOn.
    if (!sales.empty()) _saleBanner->SetData(sales);
}

void HomeScreen::AnimateSpecialEvent()
{
    constexpr double sway = 6;
    Object &container = *_specialEventContainer, &card = *container.Find("card");
    Rectangle& place = *container.OwnRectangle();
    // The swaying below repeats without end, so a second call would otherwise add to tweens that
    // are still running.
    Tween::KillAll(container);
    Tween::KillAll(card);
    container.SetActive(true);
    // Starts one full width to the right of its resting place at 0 and slides in after the delay.
    place.SetAnchoredX(place.Width());
    Tween::AnchoredX(place, 0, 0.45).SetDelay(2.75).SetEase(Ease::QuadOut);
    Tween::Rotation(container, {0, 0, -4}, sway).SetEase(Ease::QuadInOut).SetLoops(-1, Repeat::BackAndForth);
    // The card lies inside the container and turns with it; its own -2 comes on top of the
    // container's -4.
    Tween::Rotation(card, {0, 0, -2}, sway).SetEase(Ease::QuadInOut).SetLoops(-1, Repeat::BackAndForth);
}

void HomeScreen::OnSpecialEventClick()
{
    UIManager::overlay()->Tooltip()->Open(TranslationData::tooltip().ui_specialEvent_Xmas(),
                                          *_specialEventContainer->OwnRectangle(), 0, OverlayTooltip::eEdge::left);
}

void HomeScreen::OnLogoClick()
{
    using enum Avatar::AnimationType;
    // An even chance: 0.7 plays victory, 0.5 and below lose. Shaking the controller ends up here
    // too.
    _avatar->SkeletonView()->PlayRandomAnimation(ZorvRandom::GetFloat() > 0.5f ? victory : lose, false);
    GameData::audio().sfx_horsy()->Play();
}

// One way to play after the other, as many as there are; the back key ends it.
void HomeScreen::OnHelpPressed()
{
    ShowHelp(0);
}

void HomeScreen::ShowHelp(std::size_t number)
{
    const auto& tips = TranslationData::tooltip();
    // Built anew for each tip, so a button that has gone since the last one is null now and is
    // passed over.
    const std::pair<Button*, const DTranslation*> tour[] = {
        {IfShown(_singleplayerButton), tips.tip_homeHelp_O13_single()},
        {IfShown(_passAndPlayButton), tips.tip_homeHelp_O13_passPlay()},
        {IfShown(_onlineButton), tips.tip_homeHelp_O13_online()},
        {IfShown(_playFriendsButton), tips.tip_homeHelp_O13_friends()},
    };
    while (number < std::size(tour) && !tour[number].first) ++number;
    // Ends the tour. With both online cards hidden, tips 0 and 1 are shown, then the loop runs
    // from 2 to 4 and stops here.
    if (number == std::size(tour)) return;
    const auto& [button, text] = tour[number];
    OverlayTooltip& tooltip = *UIManager::overlay()->Tooltip();
    tooltip.Open(text, button->Place(), 0, OverlayTooltip::eEdge::top);
    // Closing one tip opens the next. The number captured is the one after skipping, so no tip
    // comes twice.
    tooltip.SetTooltipClosedCallback([this, number] { ShowHelp(number + 1); }, false);
}
