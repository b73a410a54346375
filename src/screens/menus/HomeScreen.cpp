#include "screens/menus/HomeScreen.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/matches/ZorvStats.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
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
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/menus/BackgroundScreen.h"
#include "screens/menus/HomeReviewPopup.h"
#include "screens/menus/ResumeQuestion.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/looks/Avatar.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/VerifiedBadge.h"
#include "ui/widgets/WebLink.h"

void HomeScreen::Init()
{
    BaseScreen::Init();
    _reviewPopup = CreateModule<HomeReviewPopup>("review");
    _logo = Get<Image>("all/logo/picture");
    _avatar = Get<Avatar>("all/player/avatar");
    _profilePanelInfo = Get("all/player/plate");
    const std::string info = "all/player/plate/Column/";
    _country = Get<CountryFlag>(info + "name/country");
    _profileNameText = Get<Label>(info + "name/name");
    _verifiedBadge = Get<VerifiedBadge>(info + "name/badge");
    _profileRankMedal = Get<Image>(info + "tier/medal");
    _profileRankText = Get<Label>(info + "tier/rank");
    BindButtons();
}

void HomeScreen::BindButtons()
{
    const auto bind = [this](const char* path, std::function<void()> call) {
        Button* button = Get<Button>(path);
        _tokens.push_back(button->Clicked.Add(std::move(call)));
        return button;
    };
    bind("all/logo", [this] { OnLogoClick(); });
    _singleplayerButton = bind("all/modes/single", [this] { OnSinglePlayerClick(); });
    _passAndPlayButton = bind("all/modes/pass", [this] { OnPassAndPlayClick(); });
    for (const auto& card : {_singleplayerButton, _passAndPlayButton}) // too large to swing while they have the focus
        static_cast<HoverButton&>(*card).hover().isRotateEffect = false;
    _newSettingsButton = bind("all/modes/places/settings", [] { UIManager::Goto(eState::settings); });
    _privacyPolicyButton = bind("all/modes/places/privacy", [] { WebLink::OpenPrivacyPolicy(); });
    _quitButton = bind("all/modes/places/quit", [this] { QuitApp(); });
    _quitButton->Self().SetActive(Platform::isStandalone() && !Platform::isFacebookCloud());
    _tokens.push_back(Zorv::OnZorvUserChanged.Add([this] {
        if (!IsCurrentState()) return;
        const AvatarData &looks = Zorv::User().Customization().Looks(), &shown = _avatar->Data();
        if (std::tie(looks.AvatarID(), looks.ColorID(), looks.FrameID()) !=
            std::tie(shown.AvatarID(), shown.ColorID(), shown.FrameID()))
            ShowAvatar();
        ShowProfile();
        if (!UIManager::overlay()->Popup()->IsOpen()) CheckForMaintenance();
    }));
    if (Platform::isTvOS()) Get<TranslationComponent>("all/modes/pass/about")->SetID("ui_home_btnSubPassPlay_tvOS");
}

// Home only refreshes what it shows: without a network that can wait.
void HomeScreen::HandleError(int errorCode)
{
    if (errorCode == CALL_ERROR_NORESPONSE || errorCode == CALL_ERROR_TIMEOUT) return;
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
    ShowLogo();
    _privacyPolicyButton->Self().SetActive(!Zorv::IsAdult());

    GameManager::ClearGame();
    GameManager::SetIsPaused(false);
    GameManager::SetSeats({});
    MapDisplay::Hide();
    UIManager::background()->SetDefaultBackgroundColor(0);
    UIManager::background()->SetSpinnerPosition(_avatar->Place().CenterIn(UIManager::background()->Place()));
    MatchSettings::LoadGameSettings();
    hoverManager->SetFocus(_singleplayerButton.Get());
    if (Platform::isTvOS()) Delay(*this, 0.25, [this] { hoverManager->Glow().Update(true); });
    ShowAvatar();
    ShowProfile();
    OnEnterChecks();
}

void HomeScreen::EnterAnim()
{
    UIManager::background()->AnimatePopin();
    const DAnimationCurve& curve = *GameData::ani().homePopin();
    const auto popIn = [&curve](Object& object, double delay) {
        Tween::KillAll(object);
        object.SetLocalScale({0, 0, 1});
        TweenerExtentions::SetCurve(Tween::ScaleX(object, 1, curve.duration), curve, "scaleX", delay);
        TweenerExtentions::SetCurve(Tween::ScaleY(object, 1, curve.duration), curve, "scaleY", delay);
    };
    popIn(_avatar->Self(), 0.1);
    popIn(*_profilePanelInfo, 0);
}

void HomeScreen::ShowLogo()
{
    const bool isGerman = DTranslation::language == eLanguage::de;
    _logo->SetSprite(isGerman ? "logo_zorv_home_de" : "logo_zorv_home_en");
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
    _country->Initialize(Zorv::Country().empty() ? nullptr : DCountry::GetCountry(Zorv::Country()));
    _country->SetBorderColor(looks.Color().fontOutline);
    const bool isVerified = user.VIP().Flag() != ZorvUserVip::FlagType::None;
    _verifiedBadge->Initialize(isVerified ? &user.VIP() : nullptr);
    const DPlayerRating* tier = DPlayerRating::GetRatingFromRank(Zorv::Rank());
    _profileRankText->SetText(tier ? tier->GetDisplayNameCopy() : "");
    _profileRankMedal->SetSprite(tier ? tier->GetMedal(false) : "");
}

void HomeScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    UIManager::overlay()->Module<OverlayFriendsButton>()->Hide();
    _avatar->Unload();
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
    if (startMatch) return startMatch(type);
    ::Config::SetSetupGameType(type);
    UIManager::Goto(eState::mapSelect);
}

void HomeScreen::OnLogoClick()
{
    using enum Avatar::AnimationType;
    _avatar->SkeletonView()->PlayRandomAnimation(ZorvRandom::GetFloat() > 0.5f ? victory : lose, false);
    GameData::audio().sfx_horsy()->Play();
}

// One button after the other; the back key ends it.
void HomeScreen::OnHelpPressed()
{
    OverlayTooltip& tooltip = *UIManager::overlay()->Tooltip();
    tooltip.Open(TranslationData::tooltip().tip_homeHelp_O13_single(), _singleplayerButton->Place(), 0,
                 OverlayTooltip::eEdge::top);
    tooltip.SetTooltipClosedCallback(
        [this, &tooltip] {
            tooltip.Open(TranslationData::tooltip().tip_homeHelp_O13_passPlay(), _passAndPlayButton->Place(), 0,
                         OverlayTooltip::eEdge::top);
        },
        false);
}

// What waits for the player

void HomeScreen::OnEnterChecks()
{
    if (!CheckForMaintenance() && !CheckForExistingGame()) CheckForReviewPopup();
}

bool HomeScreen::CheckForMaintenance()
{
    const int64_t seconds = ::Settings::maintenanceStarts(); // from now
    if (!IsCurrentState() || seconds <= 0) return false;
    if (::Settings::isMaintenanceMode() || ::Settings::showedMaintenanceModeAlert()) return false;
    ::Settings::SetShowedMaintenanceModeAlert(true);
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, false,
                                        [this](OverlayPopup::Response) { OnEnterChecks(); },
                                        UICopy::Row("error_serverMaintenanceStarts"),
                                        {std::to_string(seconds / 3600 % 24), std::to_string(seconds / 60 % 60)});
    return true;
}

bool HomeScreen::CheckForExistingGame()
{
    if (!IsCurrentState() || !::Settings::hasOfflineGameSaved()) return false;
    ResumeQuestion::Ask([this](OverlayPopup::Response response) { OnResumeOfflineGame(response); });
    return true;
}

void HomeScreen::OnResumeOfflineGame(OverlayPopup::Response response)
{
    using enum OverlayPopup::Response;
    if (response == Reject) GameManager::ClearGameState();
    if (response != Confirm) return OnEnterChecks();
    if (GameManager::LoadGameState(::Settings::offlineGameSaveState(), GameManager::eGameStateType::OfflineRestore,
                                   false))
        return;
    // It can't go on: the player hears that, is asked again and can decline.
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, true, false,
                                        [this](OverlayPopup::Response) { OnEnterChecks(); },
                                        UICopy::Row("error_invalidGame"), {"1"});
}

bool HomeScreen::CheckForReviewPopup()
{
    const int completed = Zorv::Stats().Game().GamesCompleted();
    if (!IsCurrentState() || !HomeReviewPopup::IsDue(completed)) return false;
    Zorv::SetLastReviewGamesPlayed(completed);
    _reviewPopup->Open([this] { OnEnterChecks(); });
    return true;
}
