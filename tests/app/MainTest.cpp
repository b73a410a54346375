/*
 * Checks three decisions made around the start of the app: which splash a day gets, whether the
 * last run crashed, and when to ask for a review. The last two depend on stored preferences, so
 * their tests begin by deleting all of them.
 */
#include "app/Main.h"
#include "app/Preloader.h"
#include "backend/Zorv.h"
#include "core/device/Platform.h"
#include "data/DPreloaderTheme.h"
#include "engine/scene/Object.h"
#include "screens/menus/HomeReviewPopup.h"
#include <gtest/gtest.h>

TEST(PreloaderTest, SomeDaysHaveASplashOfTheirOwn)
{
    const std::pair<DateTime, std::string_view> cases[] = {
        {DateTime(2020, 10, 28), "Classic"}, {DateTime(2020, 10, 29), "Classic"}, // the first moment doesn't count
        {DateTime(2020, 10, 30), "Zombie"},  {DateTime(2020, 11, 3), "Classic"},  {DateTime(2026, 10, 30), "Classic"},
    };
    for (auto [day, theme] : cases) EXPECT_EQ(Preloader::ThemeOf(day).id, theme) << day.Ticks();
}

TEST(MainTest, KnowsAfterACrash)
{
    CachedPrefs::DeleteAll();
    Main::MarkRunning();
    EXPECT_FALSE(Settings::hasAppCrashedEver());
    {
        auto& main = Object::New("main").Add<Main>();
        main.Paused(true); // ending now would be no crash
        EXPECT_FALSE(Settings::appRunning());
        main.Paused(false);
        EXPECT_TRUE(Settings::appRunning());
        main.Quitting();
        main.Self().Destroy();
    }
    Main::MarkRunning();
    EXPECT_FALSE(Settings::hasAppCrashedEver());
    // Marking twice with no quitting in between means that the former run never ended properly.
    Main::MarkRunning();
    EXPECT_TRUE(Settings::hasAppCrashedEver());
}

TEST(HomeReviewPopupTest, AsksWinnersNowAndThen)
{
    CachedPrefs::DeleteAll();
    Platform::Init(*Platform::Profile("android"));
    EXPECT_FALSE(HomeReviewPopup::IsDue(3));
    Zorv::SetWonLastGame(true);
    EXPECT_FALSE(HomeReviewPopup::IsDue(2));
    EXPECT_TRUE(HomeReviewPopup::IsDue(3));
    Zorv::SetSeenInitialReviewPopup(true);
    // After the first request, 25 more games have to be played: 3 + 25 = 28, so 27 is too early.
    Zorv::SetLastReviewGamesPlayed(3);
    EXPECT_FALSE(HomeReviewPopup::IsDue(27));
    EXPECT_TRUE(HomeReviewPopup::IsDue(28));
    Zorv::SetReviewState(Zorv::ReviewStateType::NeverReview);
    EXPECT_FALSE(HomeReviewPopup::IsDue(28));
    // Platform and preferences are shared by the whole test program, so they are put back for the
    // tests that follow.
    Platform::Init(*Platform::Profile("desktop"));
    CachedPrefs::DeleteAll();
}
