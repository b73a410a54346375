/*
 * Leads from the profile to the platform's achievements and to the leaderboard screen. Initialize
 * binds the two buttons and the choice of direction once, and Enter decides at each visit which
 * buttons show. HasAchievementsView and OnAchievementsClick both pick among Google Play, Game
 * Center and Steam, so a change to the platforms in one must be matched in the other.
 */
#include "screens/profile/ProfileAchievements.h"
#include "backend/calls/Server.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "platform/links/ZorvGameCenter.h"
#include "platform/links/ZorvGooglePlay.h"
#include "platform/links/ZorvSocial.h"
#include "platform/links/ZorvSteam.h"
#include "platform/services/SteamSocial.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/UIExtension.h"
#include "ui/focus/AutoSelectOther.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void ProfileAchievements::Initialize()
{
    _achievementsButton = PartFinder::Get<HoverButton>(Self(), "achievements");
    _leaderboardButton = PartFinder::Get<HoverButton>(Self(), "leaderboard");
    for (const auto& button : {_achievementsButton, _leaderboardButton}) button->hover().isRotateEffect = false;
    _achievements = _achievementsButton->Clicked.Add(OnAchievementsClick);
    _leaderboard = _leaderboardButton->Clicked.Add([this] { OnLeaderboardClick(); });
    PartFinder::Get<AutoSelectOther>(Self(), "selection")->ProcessDirectionCallback =
        [this](AutoSelectOther& sender, Direction direction) { return AutoSelectAchievements(sender, direction); };
}

void ProfileAchievements::Enter()
{
    // The leaderboard is offered only once the server connection is initialized.
    UIExtension::SetVisible(*_leaderboardButton, Server::IsInitialized());
    _achievementsButton->Self().SetActive(HasAchievementsView());
}

// The first platform that fits decides alone: where Google Play is supported but the player isn't
// logged in, the answer is no and the others aren't tried. Game Center is left out on tvOS. Below
// the required age there is no view on any platform.
bool ProfileAchievements::HasAchievementsView()
{
    const ZorvSocial& social = Zorv::Social();
    if (!social.IsRequiredAge()) return false;
    if (Platform::SupportsGooglePlay())
        return social.GooglePlay().IsActive() && social.GooglePlay().Client().IsLoggedIn();
    if (Platform::SupportsGameCenter() && !Platform::isTvOS())
        return social.GameCenter().IsActive() && social.GameCenter().Client().IsLoggedIn();
    return Platform::isSteam() && social.Steam().IsActive() && SteamSocial::Get().IsInitialized();
}

void ProfileAchievements::OnAchievementsClick()
{
    GameData::audio().sfx_UiHomeBlueButtons()->Play();
    if (Platform::isSteam()) return SteamSocial::Get().OpenAchievementsUI();
    if (Platform::SupportsGooglePlay()) {
        // If the view can't be shown, a popup says so and gives the error's number.
        if (!Zorv::Social().GooglePlay().Client().ShowAchievementsUI())
            UIManager::overlay()->Popup()->Open(
                OverlayPopup::Type::Error, TranslationData::alert().socials_googlePlay_achievementsNotAuthenticated(),
                {std::to_string(GOOGLEPLAY_AUTH_ERROR)});
        return;
    }
    // What remains is Game Center. Its view lies over the game, so hovering and the back button
    // are held until it reports back.
    const Ref<BaseScreen> screen = UIManager::current;
    screen->hoverManager->EnableFreeze("cheevos");
    UIManager::backButtonEnabled = false;
    Zorv::Social().GameCenter().Client().ShowAchievementsUI([screen] {
        // The freeze is lifted on the screen that was current at the press, if it still exists,
        // even when another is current by now. The back button comes back in either case, or it
        // would stay dead.
        if (screen) screen->hoverManager->DisableFreeze("cheevos");
        UIManager::backButtonEnabled = true;
    });
}

void ProfileAchievements::OnLeaderboardClick()
{
    UIManager::Goto(BaseScreen::eState::leaderboard);
    GameData::audio().sfx_UiHomeBlueButtons()->Play();
}

// Down goes to the first button that is seen, achievements before leaderboard, because either may
// be hidden. With neither seen, and for the other directions, the usual search decides. None
// selects nothing.
Selectable* ProfileAchievements::AutoSelectAchievements(AutoSelectOther& autoSelector, Direction direction) const
{
    if (direction == Direction::None) return nullptr;
    if (direction == Direction::Down)
        for (const auto& button : {_achievementsButton, _leaderboardButton})
            if (UIExtension::IsVisible(*button)) return button.Get();
    return autoSelector.FindInDirection(direction);
}
