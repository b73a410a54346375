/*
 * Runs the analytics, remote configuration and push message code against fake services that record
 * what reaches them. The fixture resets the loop and the stored preferences, sets up the modules,
 * picks the android profile and hands in its fakes; its destructor takes them out again. A test
 * starts with SignIn, which sets player and age, answers the open dependency check and lets
 * analytics decide anew. It then calls the managers and compares the fields of the fakes.
 */
#include "backend/Zorv.h"
#include "backend/ZorvNotification.h"
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "engine/scene/Loop.h"
#include "platform/PlatformModules.h"
#include "platform/analytics/AppsFlyerManager.h"
#include "platform/analytics/FirebaseManager.h"
#include "platform/analytics/FirebaseRemoteConfigManager.h"
#include "platform/analytics/ZorvAnalytics.h"
#include "platform/notices/FirebaseCloudMessagingManager.h"
#include "platform/services/AppsFlyer.h"
#include <gtest/gtest.h>

namespace {
// Keeps the callback instead of running it, so the dependency check stays open until SignIn
// answers it.
struct App : FirebaseApp {
    std::function<void(DependencyStatus)> waiting;
    void CheckAndFixDependencies(bool, std::function<void(DependencyStatus)> done) override { waiting = done; }
};
struct Analytics : FirebaseAnalytics {
    bool isOn = false, isPersonal = false;
    std::string last;
    void SetCollectionEnabled(bool value) override { isOn = value; }
    void SetPersonalizesAds(bool value) override { isPersonal = value; }
    void LogEvent(std::string_view name, const Json::Object& parameters) override
    {
        last = std::string(name) + " " + Json(parameters).Write();
    }
};
struct Crashes : FirebaseCrashlytics {
    bool isOn = false;
    void SetCollectionEnabled(bool value) override { isOn = value; }
};
struct Remote : FirebaseRemoteConfig {
    Texts values{{"a", "1"}, {"b", "1, two,3"}};
    DateTime fetched;
    int count = 0;
    // The time is stamped before done runs, so a caller that reads LastFetchTime in its callback
    // already gets the new one.
    void Fetch(Answer done) override { ++count, fetched = NetworkTime::UtcNow(), done(true); }
    Texts Values() const override { return values; }
    DateTime LastFetchTime() const override { return fetched; }
};
struct Messaging : FirebaseMessaging {
    std::function<void(const std::string&)> onToken;
    std::function<void(const Json&)> onMessage;
    // Both callbacks are kept so that a test can play the service and deliver a token or a message
    // itself.
    void Subscribe(std::function<void(const std::string&)> token, std::function<void(const Json&)> message) override
    {
        onToken = token, onMessage = message;
    }
};
struct Flyer : AppsFlyer {
    int starts = 0;
    bool isStopped = false;
    Texts last;
    void Start(const std::string&, const std::string&, Callback) override { ++starts; }
    void SetStopped(bool value) override { isStopped = value; }
    void SendEvent(const std::string&, const Texts& parameters) override { last = parameters; }
};

// A phone whose services are all there.
class AnalyticsTest : public testing::Test {
protected:
    AnalyticsTest()
    {
        Loop::Reset();
        CachedPrefs::DeleteAll();
        GameData::FindReferences();
        HandInPlatformModules();
        Zorv::InitializeModules();
        Platform::Init(*Platform::Profile("android"));
        FirebaseApp::Set(&app), FirebaseAnalytics::Set(&analytics), FirebaseCrashlytics::Set(&crashes);
        FirebaseRemoteConfig::Set(&remote), FirebaseMessaging::Set(&messaging), AppsFlyer::Set(&flyer);
    }
    // The managers go first, while the services are still set. The setters then need null because
    // the fakes are members of this fixture and die with it.
    ~AnalyticsTest() override
    {
        FirebaseManager::Dispose(), FirebaseRemoteConfigManager::Reset(), FirebaseCloudMessagingManager::Reset();
        AppsFlyerManager::Dispose();
        FirebaseApp::Set(nullptr), FirebaseAnalytics::Set(nullptr), FirebaseCrashlytics::Set(nullptr);
        FirebaseRemoteConfig::Set(nullptr), FirebaseMessaging::Set(nullptr), AppsFlyer::Set(nullptr);
        Zorv::ResetUserAndProgress();
        Platform::Init({});
    }
    void SignIn(int age)
    {
        Zorv::SetUserID(5), Zorv::SetAge(age);
        FirebaseManager::Init({});
        // The exchange empties waiting before the call, so each check is answered once, and a
        // later SignIn in the same test skips this when nobody has asked again.
        if (app.waiting) std::exchange(app.waiting, nullptr)(FirebaseApp::DependencyStatus::Available);
        Zorv::Analytics().CheckEnabled();
    }

    App app;
    Analytics analytics;
    Crashes crashes;
    Remote remote;
    Messaging messaging;
    Flyer flyer;
};
} // namespace

TEST_F(AnalyticsTest, OnlyWhoIsOldEnoughIsCountedAndOnlyWhoAgreedSeesItInAds)
{
    // Crash reports have a flag of their own because they don't follow analytics in every case:
    // see age 0 below.
    const auto expect = [&](bool isCounted, bool isReported, bool isPersonal) {
        EXPECT_EQ(analytics.isOn, isCounted);
        EXPECT_EQ(Zorv::Analytics().IsAvailable(), isCounted);
        EXPECT_EQ(crashes.isOn, isReported);
        EXPECT_EQ(analytics.isPersonal, isPersonal);
    };
    SignIn(15);
    expect(false, false, false);
    SignIn(16);
    expect(true, true, true);
    Settings::SetPersonalizedAds(false);
    SignIn(16);
    expect(true, true, false);
    // Analytics stops as it does at 15, but crash reports stay on, so an unknown age is a case
    // apart from being too young.
    SignIn(0); // the age isn't known
    expect(false, true, false);
    SignIn(16);
    Zorv::Logout({}); // at once
    expect(false, false, false);
    EXPECT_TRUE(flyer.isStopped);
    SignIn(30);
    // Start ran once over all these sign-ins. After the logout the service is resumed by taking
    // back the stop, not by a second start.
    EXPECT_EQ(flyer.starts, 1); // it goes on
    EXPECT_FALSE(flyer.isStopped);
}

TEST_F(AnalyticsTest, EachServiceGetsItsKindOfValues)
{
    SignIn(30);
    Zorv::Analytics().SendEvent(
        "Test", Telemetry::Parameters{{"a", true}, {"b", nullptr}, {"c", 3}, {"d", "x"}, {"e", Json::List{1}}});
    // Firebase keeps 3 as a number, gets true as "Yes" and loses the list; AppsFlyer takes texts,
    // so true is "True" and the list is "[1]".
    EXPECT_EQ(analytics.last, R"(Test {"a":"Yes","b":"null","c":3,"d":"x"})");
    EXPECT_EQ(flyer.last, (AppsFlyer::Texts{{"a", "True"}, {"b", "null"}, {"c", "3"}, {"d", "x"}, {"e", "[1]"}}));
}

TEST_F(AnalyticsTest, ValuesFromAfarComeEveryTenMinutes)
{
    using Config = FirebaseRemoteConfigManager;
    SignIn(30);
    std::vector<std::string> answers;
    const auto fetch = [&] {
        Config::Fetch([&](bool success, bool changed) {
            answers.push_back(std::string(success ? "there" : "none") + (changed ? " new" : ""));
        });
    };
    fetch();
    fetch();
    EXPECT_EQ(remote.count, 1);
    // 660 seconds are eleven minutes, just past the ten for which the second fetch was answered
    // without asking the service.
    remote.fetched = remote.fetched - TimeSpan::FromSeconds(660);
    remote.values = {{"a", "2"}, {"b", "5"}};
    fetch();
    EXPECT_EQ(answers, (std::vector<std::string>{"there new", "there", "there new"}));
    EXPECT_FALSE(Config::HasChanged("a", "2"));
    EXPECT_FALSE(Config::HasChanged("b", "5")); // also after the first change
    EXPECT_EQ(Config::GetInt("a", 9), 2);
    EXPECT_EQ(Config::GetInt("missing", 9), 9);
    // Set without another fetch, so the array is read from the service's present values. Cut at
    // the commas, "1, two,3" gives 1, then 0 for the part that is no number, then 3.
    remote.values["b"] = "1, two,3";
    EXPECT_EQ(Config::GetIntArray("b"), (std::vector<int>{1, 0, 3}));
    EXPECT_TRUE(Config::GetIntArray("missing").empty());
}

TEST_F(AnalyticsTest, PushMessagesBecomeNotices)
{
    SignIn(30);
    Zorv::SetHasRequestedNotifications(true), Zorv::SetPushNotifications(true);
    bool isAvailable = false;
    FirebaseCloudMessagingManager::Init([&](bool value) { isAvailable = value; });
    EXPECT_TRUE(isAvailable);
    messaging.onToken("token");
    EXPECT_EQ(FirebaseCloudMessagingManager::PushToken(), "token");
    // The id arrives as the text "7" and has to become the number 7 in the notice.
    messaging.onMessage(Json::Object{{"message_id", "7"}, {"type", "friendAccept"}});
    ASSERT_EQ(Zorv::Notification().Notifications().size(), 1u);
    EXPECT_EQ(Zorv::Notification().Notifications()[0].ID, 7);
    // Switching push messages off also hides the token that was received before.
    Zorv::SetPushNotifications(false);
    EXPECT_EQ(FirebaseCloudMessagingManager::PushToken(), "");
}
