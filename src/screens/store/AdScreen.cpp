/*
 * Counts down three seconds before an ad, shows it and moves on to the next screen. Lead asks for
 * an ad only if one can be shown, else it goes straight to the target. SetAd has to store
 * placement and target before the countdown ends, as ShowAd and OnAdWatched read them.
 */
#include "screens/store/AdScreen.h"
#include "backend/Zorv.h"
#include "data/DTranslation.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Loop.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <fmt/format.h>

static constexpr int secondsBefore = 3;

void AdScreen::Init()
{
    BaseScreen::Init();
    _titleLabel = Get<Label>("title");
    _bar = Get<Rectangle>("track/bar");
}

void AdScreen::Lead(ZorvAds::AdPlacement placement, eState nextScreen)
{
    ZorvAds* ads = Zorv::Ads();
    ads && ads->CanShowAd(placement) ? ads->GotoAdScreen(placement, nextScreen) : UIManager::Goto(nextScreen);
}

void AdScreen::SetAd(ZorvAds::AdPlacement placement, eState nextScreen)
{
    _placement = placement;
    _nextScreen = nextScreen;
}

void AdScreen::Enter()
{
    BaseScreen::Enter();
    Clock::SetScale(1); // a match may have been paused
    SetBackButtonVisibility(false);
    SetNextButtonVisibility(false);
    UpdateTitle(secondsBefore);
    // Stops a countdown left from an earlier visit, so that two can't run and show the ad twice.
    _countdownRoutine.Stop();
    _countdownRoutine.Start(Loop::Host(), Countdown());
    AnimateBar();
    UIManager::overlay()->Module<OverlayFriendsButton>()->Hide();
}

void AdScreen::UpdateTitle(int seconds)
{
    _titleLabel->SetText(fmt::format("{} <color=#FECB00>{}</color>", UICopy::Row("ui_ad_title")->copy(), seconds));
}

Routine AdScreen::Countdown()
{
    // Enter has already shown 3, so the loop shows 2, 1 and 0, each after a second.
    for (int left = secondsBefore - 1; left >= 0; --left) {
        co_await Wait::RealSeconds(1);
        UpdateTitle(left);
    }
    Tween::KillAll(*_bar);
    _bar->SetUpperAnchor({1, 1});
    ShowAd();
}

void AdScreen::AnimateBar()
{
    Tween::KillAll(*_bar);
    _bar->SetUpperAnchor({0, 1});
    Tween::UpperAnchor(*_bar, {1, 1}, secondsBefore).SetEase(Ease::Linear).OnGameTime();
}

void AdScreen::ShowAd()
{
    UIManager::overlay()->Spinner()->Open(true, true, UICopy::Row("ui_home_rewardAdLoading"));
    if (!Zorv::Ads()) return OnAdWatched();
    Zorv::Ads()->ShowAd(_placement, [this](const ZorvAds::AdWatchInfo&) { OnAdWatched(); });
}

void AdScreen::OnAdWatched()
{
    UIManager::overlay()->Spinner()->Close();
    // The target is cleared before the check on the current state, so a call after the player has
    // left can't keep an old one for the next visit.
    const eState next = std::exchange(_nextScreen, eState::unkown);
    if (!IsCurrentState()) return;
    next == eState::unkown ? UIManager::Back() : UIManager::Goto(next, false, true);
}
