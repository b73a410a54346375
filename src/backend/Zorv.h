#pragma once
#include "core/settings/Settings.h"
#include "engine/base/Event.h"
#include <functional>
#include <string>
#include <vector>

class DServerApi;
class Json;
class ZorvAds;
class ZorvAlerts;
class ZorvAnalytics;
class ZorvChat;
class ZorvCustomization;
class ZorvDirectMessage;
class ZorvFriends;
class ZorvGame;
class ZorvInventory;
class ZorvInvites;
class ZorvLeaderboard;
class ZorvMaps;
class ZorvMilestones;
class ZorvModule;
class ZorvNotification;
class ZorvSocial;
class ZorvStats;
class ZorvStore;
class ZorvSupport;
class ZorvUser;

// The hub: one of each service, and what the program remembers about the player of this device.
class Zorv {
public:
    // The services. Each is there from InitializeModules to the end of the program.
    static void InitializeModules(); // once; one that fails is logged and doesn't stop the others
    static void UpdateModules();     // in every frame
    static bool ModulesInitialized();
    static ZorvUser& User();
    static ZorvStats& Stats();
    static ZorvCustomization& Customization();
    static ZorvChat& Chat();
    static ZorvGame& Game();
    static ZorvSupport& Support();
    static ZorvFriends& Friends();
    static ZorvNotification& Notification();
    static ZorvInvites& Invites();
    static ZorvLeaderboard& Leaderboard();
    static ZorvInventory& Inventory();
    static ZorvMaps& Maps();
    static ZorvMilestones& Milestones();
    static ZorvAlerts& Alerts();
    static ZorvDirectMessage& DirectMessage();
    // Those of the modules above this one. store/ and platform/ define these and hand theirs in before
    // InitializeModules; who has no ads has none.
    static ZorvSocial& Social();
    static ZorvStore& Store();
    static ZorvAnalytics& Analytics();
    static ZorvAds* Ads();
    enum class Place { Social, Store, Analytics, Ads };
    static void HandIn(Place place, ZorvModule& module); // it gets its turn among the others

    // The session with the backend. Each answer that tells about the player goes through OnUserDataReturned, so that
    // the program always knows the same, whatever was asked.
    using Completion = std::function<void(const DServerApi& item, int error)>;
    static Event<> OnZorvUserChanged;
    static Event<> LanguageCame; // with the account: another one than was set here
    static Event<> AgeMissing;   // of the account that has signed in
    static Event<> SessionEnded; // from elsewhere, as by a new password: nobody is signed in here any more
    static bool isAgeBeingAsked; // by a screen: answers leave the age alone meanwhile
    static bool NewUser();       // the account has just been made
    static void SetRegistrationComplete();
    static void InitUserAndServer(Completion callback); // the first question of a run
    static void SecurityReInit(Completion callback);    // the same again, before the session ends
    static void LoginZorv(const std::string& name, const std::string& pass, Completion callback);
    static void CreateZorvAccountFast(Completion callback); // a name, an account and its things at one press
    static void SetZorvName(int firstNameID, int secondNameID, int versionID, Completion callback);
    static void RedeemCode(const std::string& code, Completion callback);
    static void RefreshUserInfo(Completion callback);
    static void UpdateUserSettings(Completion callback, bool alsoIncludeName); // how the player wants things
    static void Logout(Completion callback);                                   // holds without a network, too
    static void OnUserDataReturned(const DServerApi& item, int error);
    static void ResetUserAndProgress();

    // Where the player's name came from.
    enum class SocialNetworkID {
        None = 0,
        ZorvNoPassword = 1,
        Zorv = 2,
        Facebook = 3,
        Google = 4,
        Twitter = 5,
        GameCenter = 6,
        Steam = 7,
        AppleID = 8,
    };
    using GameRequestSettingType = ::GameRequestSettingType;
    using FriendRequestSettingType = ::FriendRequestSettingType;
    using ReviewStateType = ::ReviewStateType;

    // The player.
    static bool IsLoggedIn() { return UserID() > 0; }
    static bool IsAdult() { return Age() > 15 || Age() < 1; } // also who wasn't asked yet
    static std::string GetRating();                           // the name of the player's tier
    static std::string DisplayName() { return Settings::name(); }
    static void SetDisplayName(const std::string& name) { Settings::SetName(name); }
    static int64_t UserID() { return Settings::userID(); }
    static void SetUserID(int64_t id) { Settings::SetUserID(id); }
    static std::string UserRef() { return Settings::userRef(); }
    static void SetUserRef(const std::string& reference) { Settings::SetUserRef(reference); }
    static std::string Country() { return Settings::country(); }
    static void SetCountry(const std::string& country) { Settings::SetCountry(country); }
    static int LeaderboardPos() { return Settings::leaderboardPos(); }
    static void SetLeaderboardPos(int place) { Settings::SetLeaderboardPos(place); }
    static float Rank() { return Settings::rank(); }
    static void SetRank(float rank) { Settings::SetRank(rank); }
    static int Age() { return Settings::age(); }
    static void SetAge(int age) { Settings::SetAge(age); }

    // How the player wants it.
    static eLanguage Language() { return Settings::Language(); }
    static void SetLanguage(eLanguage language); // all texts are in it from here on
    static void InitializeLanguage();            // the system's, until the player has chosen one
    static ::ColorblindMode ColorblindMode() { return Settings::colorblindMode(); }
    static void SetColorblindMode(::ColorblindMode mode) { Settings::SetColorblindMode(mode); }
    static bool DiscoverGames() { return Settings::discoverGames(); }
    static void SetDiscoverGames(bool value) { Settings::SetDiscoverGames(value); }
    static bool PushNotifications() { return Settings::pushNotifications(); }
    static void SetPushNotifications(bool value) { Settings::SetPushNotifications(value); }
    static GameRequestSettingType GameRequestSettings() { return Settings::gameRequests(); }
    static void SetGameRequestSettings(GameRequestSettingType type) { Settings::SetGameRequests(type); }
    static FriendRequestSettingType FriendRequestSettings() { return Settings::friendRequests(); }
    static void SetFriendRequestSettings(FriendRequestSettingType type) { Settings::SetFriendRequests(type); }

    // What has happened so far.
    static bool HasCompletedTutorial() { return Settings::hasCompletedTutorial(); }
    static void SetHasCompletedTutorial(bool value) { Settings::SetHasCompletedTutorial(value); }
    static int ChatUsageCount() { return Settings::chatUsageCount(); }
    static void SetChatUsageCount(int count) { Settings::SetChatUsageCount(count); }
    static ReviewStateType ReviewState() { return Settings::reviewState(); }
    static void SetReviewState(ReviewStateType state) { Settings::SetReviewState(state); }

    // clang-format off
#define PREFERENCE(type, name, key, otherwise) \
    static type name() { return CachedPrefs::Get(key, otherwise); } \
    static void Set##name(const type& value) { CachedPrefs::Set(key, value); }
    // clang-format on
    PREFERENCE(SocialNetworkID, NameSource, "nameSource", SocialNetworkID::None);
    PREFERENCE(float, ColorblindIntensity, "colorblindIntensity", 1.0f);
    PREFERENCE(bool, WonLastGame, "wonLastGame", false);
    PREFERENCE(bool, SeenInitialReviewPopup, "seenInitialReviewPopup", false);
    PREFERENCE(int64_t, LastReviewGamesPlayed, "lastReviewGamesPlayed", int64_t(0)); // completed matches at that time
    PREFERENCE(bool, HasRequestedNotifications, "canRequestNotifications", false);   // asked for the permission
    PREFERENCE(int, LastOfferCount, "lastOfferCount", -1);
    PREFERENCE(int64_t, LastOfferTimeStarted, "lastOfferTimeStarted", int64_t(0));
    PREFERENCE(bool, LastOfferRemind, "lastOfferRemind", false);
    PREFERENCE(std::vector<std::string>, OffensiveNames, "OffensiveNames", std::vector<std::string>()); // as reported
#undef PREFERENCE
    static void AddOffensiveName(const std::string& name);
    static bool IsOffensiveName(std::string_view name); // in any letter case

private:
    static void UpdateUserInfo(const DServerApi& item);
    static void UpdateSettings(const DServerApi& item);
    static void ResetModules();
    static void TellModulesOfLogout();
    static void TellModules(const Json& reply);
};

template <> inline constexpr auto EnumNames<Zorv::SocialNetworkID> = NamesInOrder<Zorv::SocialNetworkID>(
    {"None", "ZorvNoPassword", "Zorv", "Facebook", "Google", "Twitter", "GameCenter", "Steam", "AppleID"});
