/*
 * Follows the ad screen from its countdown through the ad to the screen that was asked for, then
 * shows that a second request soon afterwards goes straight on. Kit takes the provider's place and
 * records the name of the ad it is told to show; the test raises the provider's events itself to
 * end that ad.
 */
#include "screens/store/AdScreen.h"
#include "RealScreensFixture.h"
#include "backend/Zorv.h"
#include "core/settings/Settings.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Loop.h"
#include "store/ads/IronSource.h"
#include "ui/screens/OverlayScreen.h"

namespace {
// Has an ad ready, and shows it until the test ends it. It is there before the game first asks for ads.
struct Kit : IronSource {
    Kit() { Set(*this); }
    bool isInterstitialReady() override { return true; }
    void showInterstitial(std::string_view name) override { shown = name; }
    std::string shown;
} kit;

struct AdScreenTest : RealScreensFixture {
    using eState = BaseScreen::eState;

    static std::string Title() { return UIManager::ad()->Get<Label>("title")->VisibleText(); }
};
} // namespace

TEST_F(AdScreenTest, CountsDownShowsTheAdAndGoesOn)
{
    Platform::Init(*Platform::Profile("android"));
    BuildScreens({"store/ad", "news/news", "home"}, {"friends/button", "friends/friends"});
    Zorv::SetUserID(12);
    Settings::SetAdFrequencyGames(0);
    UIManager::Goto(eState::home);
    Loop::RunFor(1);

    // Counted from here, the title says 3 after 0.9 seconds, no ad has been shown after 2.4, and
    // it has been after 4.4.
    AdScreen::Lead(ZorvAds::AdPlacement::GameStart, eState::news);
    Loop::RunFor(0.9);
    EXPECT_EQ(Title(), "A message from our sponsors in... 3");
    Loop::RunFor(1);
    UIManager::current->OnBackKeyPressed(); // nobody gets away
    Loop::RunFor(0.5);
    ASSERT_TRUE(UIManager::ad()->IsCurrentState());
    EXPECT_GT(UIManager::ad()->Get<Rectangle>("track/bar")->Width(), 200);
    EXPECT_EQ(kit.shown, "");
    Loop::RunFor(2);
    EXPECT_EQ(kit.shown, "Level_Start");

    kit.onInterstitialAdShowSucceededEvent.Raise();
    kit.onInterstitialAdClosedEvent.Raise();
    Loop::RunFor(1);
    EXPECT_EQ(UIManager::current->State(), eState::news);
    // Going back from the news has to reach home, not the ad screen that came before the news.
    UIManager::Back();
    Loop::RunFor(1);
    EXPECT_EQ(UIManager::current->State(), eState::home);

    // The next one comes a minute later
    AdScreen::Lead(ZorvAds::AdPlacement::GameStart, eState::news);
    // One second is too short for the countdown, so standing at the news already proves that it
    // was skipped.
    Loop::RunFor(1);
    EXPECT_EQ(UIManager::current->State(), eState::news);
}
