/*
 * Tests when ads may be shown and what the player gets for them, with a fake kit in place of the
 * ad network. The fake notes what it is told and reports ads as ready by plain flags, while the
 * test raises the kit's events itself, in the order it wants to try. ShowAd answers through a
 * callback, which Ask collects in answers, and Loop::RunFor lets the timeouts between events run
 * out. User, age, preferences and platform are global, so the fixture sets them before each test.
 */
#include "backend/Zorv.h"
#include "backend/matches/ZorvStats.h"
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "engine/scene/Loop.h"
#include "store/ads/ZorvIronSourceAds.h"
#include <gmock/gmock.h>
#include <map>

using testing::ElementsAre;

namespace {
using Placement = ZorvAds::AdPlacement;

// Shows ads as a test tells it.
struct Kit : IronSource {
    void init(std::string_view, std::initializer_list<AdUnits>) override { ++starts; }
    void setConsent(bool value) override { consent = value; }
    void setUserId(std::string_view id) override { user = id; }
    void setMetaData(std::string_view key, std::string_view value) override { data[std::string(key)] = value; }
    void setSegment(const Segment& value) override { segment = value; }
    // Just counts. An ad becomes ready when the test sets hasInterstitial and raises the ready
    // event, two separate steps.
    void loadInterstitial() override { ++loads; }
    bool isInterstitialReady() override { return hasInterstitial; }
    void showInterstitial(std::string_view name) override { shown.push_back("interstitial " + std::string(name)); }
    bool isRewardedVideoAvailable() override { return hasVideo; }
    void showRewardedVideo(std::string_view name) override { shown.push_back("video " + std::string(name)); }

    int starts = 0, loads = 0;
    bool consent = false, hasInterstitial = false, hasVideo = false;
    std::string user;
    std::map<std::string, std::string> data;
    Segment segment;
    std::vector<std::string> shown;
};

class AdsTest : public testing::Test {
protected:
    // The members are built before this body runs, so ads exists before user, age and platform are
    // set. The tests therefore rely on ads reading them at the time of a call.
    AdsTest()
    {
        Loop::Reset();
        CachedPrefs::DeleteAll();
        GameData::FindReferences();
        Platform::Init(*Platform::Profile("android"));
        Zorv::SetUserID(12);
        Zorv::SetAge(22);
    }
    ~AdsTest() override
    {
        // Platform and preferences outlive the fixture and would reach the next test in this
        // process.
        Platform::Init(*Platform::Profile(""));
        CachedPrefs::DeleteAll();
    }
    void Ask(Placement placement)
    {
        ads.ShowAd(placement, [this](const ZorvAds::AdWatchInfo& info) { answers.push_back(info); });
    }
    // The last answer, once there are so many.
    const ZorvAds::AdWatchInfo& Answer(std::size_t count)
    {
        EXPECT_EQ(answers.size(), count);
        // EXPECT_EQ doesn't end the function, so with no answers this is returned instead of
        // calling back() on an empty vector.
        static const ZorvAds::AdWatchInfo none(Placement::None, ZorvAds::AdType::None, "");
        return answers.empty() ? none : answers.back();
    }

    // Has to stand before ads, which is built with it and so is also destroyed first.
    Kit kit;
    ZorvIronSourceAds ads{kit};
    std::vector<ZorvAds::AdWatchInfo> answers;
};
} // namespace

TEST_F(AdsTest, TheKitKnowsWhoMayBeTracked)
{
    struct Case {
        int64_t user;
        int age;
        bool wantsPersonal;
        const char *isChild, *isRestricted;
    };
    // Refusing personal ads restricts an adult without making them a child. Age 13 sets both, and
    // so does a missing user, even at age 22.
    for (const Case& one : {Case{12, 22, true, "false", "false"},
                            {12, 22, false, "false", "true"},
                            {12, 13, true, "true", "true"},
                            {0, 22, true, "true", "true"}}) {
        Zorv::SetUserID(one.user);
        Zorv::SetAge(one.age);
        Settings::SetPersonalizedAds(one.wantsPersonal);
        ads.CheckEnabled();
        // One side has to be a std::string, as two const char* would compare addresses.
        const bool hasConsented = one.isRestricted == std::string("false");
        EXPECT_EQ(kit.consent, hasConsented);
        EXPECT_EQ(kit.segment.age.has_value(), hasConsented);
        EXPECT_EQ(kit.user, one.user ? "12" : "");
        EXPECT_EQ(kit.data["do_not_sell"], "true");
        EXPECT_EQ(kit.data["is_child_directed"], one.isChild);
        for (const char* key : {"AdMob_TFCD", "AdMob_TFUA", "AppLovin_AgeRestrictedUser", "AdColony_COPPA"})
            EXPECT_EQ(kit.data[key], one.isRestricted) << key;
        EXPECT_EQ(kit.data["Facebook_IS_CacheFlag"], hasConsented ? "ALL" : "NONE");
        EXPECT_EQ(ads.IsEnabled(), one.user != 0);
    }
    // Four rounds with changing users and ages start the kit once; later rounds just update what
    // it knows.
    EXPECT_EQ(kit.starts, 1);
}

TEST_F(AdsTest, MatchesHaveOneOnlyForThoseWhoPlayedAWhileAndNotAllTheTime)
{
    auto played = [](int matches) {
        Zorv::Stats().Game() = ZorvGameStatsData(Json(Json::Object{{"gamesCompleted", matches}}));
    };
    // The limit lies between 9 and 10 completed matches and holds for GameStart, while DailyDeal
    // is open before it.
    played(9);
    EXPECT_FALSE(ads.CanShowAd(Placement::GameStart));
    EXPECT_TRUE(ads.CanShowAd(Placement::DailyDeal));
    played(10);
    EXPECT_TRUE(ads.CanShowAd(Placement::GameStart));

    kit.hasInterstitial = true;
    Ask(Placement::GameStart);
    EXPECT_THAT(kit.shown, ElementsAre("interstitial Level_Start"));
    kit.onInterstitialAdClosedEvent.Raise();
    EXPECT_EQ(Answer(1).Error(), SUCCESS);
    // Closing the ad starts a wait of 60 seconds that placements share: it was shown at GameStart
    // and now blocks GameEnd. A request in that time is answered at once, with the seconds left as
    // its message.
    int seconds = 0;
    EXPECT_TRUE(ads.GetCooldown(Placement::GameEnd, seconds));
    EXPECT_EQ(seconds, 60);
    EXPECT_FALSE(ads.CanShowAd(Placement::GameEnd));
    Ask(Placement::GameEnd);
    EXPECT_EQ(Answer(2).Error(), ADS_LOAD_COOLDOWN);
    EXPECT_EQ(answers.back().ErrorMessage(), "60");
    // Moves the last ad 61 seconds back, one more than the wait, instead of letting the time pass.
    Settings::SetLastAdInterstitialTime(NetworkTime::UtcNow() - TimeSpan::FromSeconds(61));
    EXPECT_TRUE(ads.CanShowAd(Placement::GameEnd));
    // The fixture doesn't reset the statistics, so the count goes back to 0 here.
    played(0);

    Platform::Init(*Platform::Profile(""));
    EXPECT_FALSE(ads.CanShowAd(Placement::DailyDeal)) << "a desktop has none";
    Ask(Placement::DailyDeal);
    EXPECT_EQ(Answer(3).Error(), ADS_PLATFORM_NOT_SUPPORTED);
}

TEST_F(AdsTest, AVideoEarnsItsRewardAlsoALittleLate)
{
    kit.hasVideo = true;
    // The number is the time from the closing to the reward; 0 raises the reward first. A reward
    // one second after closing still counts, one after two seconds is too late and the answer is
    // ADS_CANCEL.
    for (auto [secondsLate, isRewarded] : {std::pair(0.0, true), {1.0, true}, {2.0, false}}) {
        answers.clear();
        Ask(Placement::DailyDeal);
        kit.onRewardedVideoAdOpenedEvent.Raise();
        kit.onInterstitialAdReadyEvent.Raise(); // one for later disturbs nothing
        if (secondsLate > 0) kit.onRewardedVideoAdClosedEvent.Raise();
        Loop::RunFor(secondsLate);
        kit.onRewardedVideoAdRewardedEvent.Raise({"gems", 25});
        if (secondsLate == 0) kit.onRewardedVideoAdClosedEvent.Raise();
        // Lets any waiting for a late reward end. In the last round the reward comes after the
        // answer, and Answer(1) shows that it neither changes that answer nor adds another.
        Loop::RunFor(2);
        EXPECT_EQ(Answer(1).Error(), isRewarded ? int(SUCCESS) : int(ADS_CANCEL)) << secondsLate;
        EXPECT_EQ(answers.back().AdRewarded, isRewarded) << secondsLate;
        EXPECT_FALSE(ads.HasCooldown(Placement::DailyDeal));
    }
    EXPECT_THAT(kit.shown, ElementsAre("video DailyDeal", "video DailyDeal", "video DailyDeal"));
}

TEST_F(AdsTest, WhereThereIsNoVideoThePlayerDoesNotSufferForLong)
{
    Ask(Placement::DailyDeal);
    // Nothing has come after 19 seconds and the timeout has after 21, so the limit lies between
    // them.
    Loop::RunFor(19);
    EXPECT_TRUE(answers.empty());
    Loop::RunFor(2);
    EXPECT_EQ(Answer(1).Error(), ADS_LOAD_TIMEOUT);

    Ask(Placement::DailyDeal);
    kit.onRewardedVideoAvailabilityChangedEvent.Raise(false);
    EXPECT_EQ(Answer(2).Error(), ADS_FAILED_TO_LOAD);
    // After a timeout and a failed load, this further failure pays the reward although nothing was
    // shown.
    Ask(Placement::DailyDeal);
    kit.onRewardedVideoAvailabilityChangedEvent.Raise(false);
    EXPECT_TRUE(Answer(3).AdRewarded);

    // The request waits for a video, but an interstitial that becomes ready meanwhile is shown for
    // it, and closing that one pays the reward.
    Ask(Placement::DailyDeal);
    kit.hasInterstitial = true; // serves as well
    kit.onInterstitialAdReadyEvent.Raise();
    EXPECT_THAT(kit.shown, ElementsAre("interstitial "));
    kit.onInterstitialAdShowSucceededEvent.Raise();
    kit.onInterstitialAdClosedEvent.Raise();
    EXPECT_TRUE(Answer(4).AdRewarded);

    // A video that fails to show is answered by its code: 1023 counts as success and pays, 520
    // becomes ADS_FAILED_TO_LOAD, and 1 becomes ADS_UNKNOWN_ERROR with the code kept in the
    // message as IS:1.
    kit.hasVideo = true;
    for (auto [code, error] :
         {std::pair(1023, int(SUCCESS)), {520, int(ADS_FAILED_TO_LOAD)}, {1, int(ADS_UNKNOWN_ERROR)}}) {
        answers.clear();
        Ask(Placement::DailyDeal);
        kit.onRewardedVideoAdShowFailedEvent.Raise({code, "no"});
        EXPECT_EQ(Answer(1).Error(), error) << code;
        EXPECT_EQ(answers.back().AdRewarded, error == SUCCESS);
    }
    EXPECT_EQ(answers.back().ErrorMessage(), "IS:1");
    // A failed load with code 508 makes ads call init once more, so starts grows by one.
    const int starts = kit.starts;
    kit.onInterstitialAdLoadFailedEvent.Raise({508, "it didn't start"});
    EXPECT_EQ(kit.starts, starts + 1);
}

TEST_F(AdsTest, ANewRequestTakesThePlaceOfTheFormer)
{
    int former = 0;
    ads.ShowAd(Placement::DailyDeal, [&](const auto&) { ++former; });
    kit.hasVideo = true;
    // This callback asks again from within its own answer. ads must have let go of the finished
    // request by then, or clearing it afterwards would wipe out the new one.
    ads.ShowAd(Placement::DailyDeal, [&](const auto&) { Ask(Placement::DailyDeal); }); // and one right after it
    kit.onRewardedVideoAdRewardedEvent.Raise({});
    kit.onRewardedVideoAdClosedEvent.Raise();
    // The first reward and closing answered the second request; this pair answers the one made in
    // its callback.
    kit.onRewardedVideoAdRewardedEvent.Raise({});
    kit.onRewardedVideoAdClosedEvent.Raise();
    // Longer than the load timeout of about 20 seconds, so a request left over from before would
    // show itself as a further answer.
    Loop::RunFor(30);
    EXPECT_EQ(former, 0);
    EXPECT_TRUE(Answer(1).AdRewarded);
}
