/*
 * Fills the player's own profile on entering and tells once, by a tooltip, that it can be
 * scrolled. Enter takes the data from the settings and from Zorv, hands it to the four sections
 * that Init has found, and then counts the visit. One stored counter links CheckHelp and Exit: it
 * counts visits until the tip is shown, and its end value means that no tip is needed any more.
 */
#include "screens/profile/ProfileScreen.h"
#include "backend/account/ZorvUser.h"
#include "backend/matches/ZorvStats.h"
#include "core/device/Platform.h"
#include "data/TranslationData.h"
#include "engine/controls/ScrollView.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/profile/ProfileAchievements.h"
#include "screens/profile/ProfileCustomization.h"
#include "screens/profile/ProfileDetails.h"
#include "screens/profile/ProfileStatistics.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

namespace {
constexpr int tipDue = 3, tipSeen = 10; // of the visits
constexpr float farDown = 1000, almostAll = 0.8f;
} // namespace

void ProfileScreen::Init()
{
    BaseScreen::Init();
    _scrollPanel = Get<ScrollView>("all/scroller");
    _scrollAnchor = Get<Rectangle>("all/tip");
    _statistics = Get<ProfileStatistics>("all/scroller/content");
    _detailsSection = Get<ProfileDetails>("all/scroller/content/details");
    _customizationSection = Get<ProfileCustomization>("all/scroller/content/details/facts/chosen");
    _achievementsSection = Get<ProfileAchievements>("all/scroller/content/details/facts/ways");
    _detailsSection->Initialize();
    _customizationSection->Initialize();
    _achievementsSection->Initialize();
}

void ProfileScreen::Enter()
{
    BaseScreen::Enter();
    const ZorvUserCustomization& customization = Zorv::User().Customization();
    _detailsSection->Enter(customization, ::Settings::name(), ::Settings::leaderboardPos(), ::Settings::rank(), true);
    _achievementsSection->Enter();
    _customizationSection->Enter(customization, Zorv::IsLoggedIn());
    _statistics->Enter(Zorv::Stats().Game(), customization.Looks());
    SetBackButtonVisibility(true);
    SetNextButtonVisibility(false);
    UIManager::overlay()->Module<OverlayFriendsButton>()->ShowAbove(*_scrollPanel);
    // Coming from another state keeps the place where the list was left. The scroller is stopped
    // first, so that leftover motion doesn't carry the content away from the top.
    if (UIManager::last == eState::home || UIManager::last == eState::settings) {
        _scrollPanel->Stop();
        _scrollPanel->Content()->SetAnchoredPosition({0, 0});
    }
    if (Platform::isTvOS()) hoverManager->AddAutoScroll(_scrollPanel.Get(), 0, 0, 0, 0);
    CheckHelp();
}

// Once, to whoever hasn't looked for more by then.
void ProfileScreen::CheckHelp()
{
    // A stored 0 or 1 becomes 1 or 2. A stored 2 makes this the third visit, which stores 10 and
    // opens the tip; after that the visit is 11 and the method returns at once.
    const int visit = ::Settings::profileScrollingTipCounter() + 1;
    if (visit >= tipSeen) return;
    ::Settings::SetProfileScrollingTipCounter(visit == tipDue ? tipSeen : visit);
    if (visit != tipDue) return;
    UIManager::overlay()->Tooltip()->Open(TranslationData::tooltip().tip_scrollProfile(), *_scrollAnchor, 0.5,
                                          OverlayTooltip::eEdge::top);
}

void ProfileScreen::Exit(eState stateNext, bool isCloseTray)
{
    _detailsSection->UnloadAvatar();
    _customizationSection->Exit();
    const Rectangle& content = *_scrollPanel->Content();
    // How far the content can move: a height of 3000 in a view of 1000 leaves 2000.
    const float end = content.Height() - _scrollPanel->Place().Height();
    // Whoever got this far has found the scrolling without help. With an end of 2000 the bound is
    // 1000, with an end of 800 it is 640.
    if (::Settings::profileScrollingTipCounter() < tipSeen &&
        content.AnchoredPosition().y > std::min(farDown, end * almostAll))
        ::Settings::SetProfileScrollingTipCounter(tipSeen);
    UIManager::overlay()->Module<OverlayFriendsButton>()->Hide();
    BaseScreen::Exit(stateNext, isCloseTray);
}
