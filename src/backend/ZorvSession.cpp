// The player's session with the backend: signing in and out, and what each answer tells about the player.
#include "backend/Zorv.h"
#include "backend/ZorvNotification.h"
#include "backend/account/ZorvUser.h"
#include "backend/calls/Server.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/inventory/ZorvMaps.h"
#include "backend/matches/ZorvGame.h"
#include "backend/matches/ZorvMilestones.h"
#include "backend/social/ZorvDirectMessage.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "core/values/DictionaryUtil.h"
#include "data/DPlayerRating.h"
#include "data/GameData.h"
#include "match/MatchHost.h"
#include "match/host/MatchRelay.h"

Event<> Zorv::OnZorvUserChanged;
Event<> Zorv::LanguageCame;
Event<> Zorv::AgeMissing;
Event<> Zorv::SessionEnded;
bool Zorv::isAgeBeingAsked = false;

namespace {
bool isNewUser = false;

// User data first, then whoever asked.
DServerApi::delegateLoaded WithUserData(Zorv::Completion callback)
{
    return [callback = std::move(callback)](const DServerApi& item, int error) {
        Zorv::OnUserDataReturned(item, error);
        if (callback) callback(item, error);
    };
}

// Calls a setter with a whole number, when the answer has one.
void IfNumber(const DServerApi& item, std::string_view key, const std::function<void(int)>& set)
{
    if (item.HasItem<int64_t>(key)) set(int(item.GetItem<int64_t>(key)));
}
} // namespace

bool Zorv::NewUser()
{
    return isNewUser;
}

void Zorv::SetRegistrationComplete()
{
    isNewUser = false;
}

void Zorv::InitUserAndServer(Completion callback)
{
    Settings::SetIsMaintenanceMode(false);
    InitializeModules();
    SecurityReInit(std::move(callback));
}

void Zorv::SecurityReInit(Completion callback)
{
    GameData::serverApi().SessionInit()->Call(WithUserData(std::move(callback)), Server::InitData());
}

void Zorv::LoginZorv(const std::string& name, const std::string& pass, Completion callback)
{
    GameData::serverApi().SessionLogin()->Call(WithUserData(std::move(callback)), Json::List{Age(), name, pass});
}

void Zorv::CreateZorvAccountFast(Completion callback)
{
    GameData::serverApi().SessionNewUserFast()->Call(WithUserData(std::move(callback)), Json::List{Age()});
}

void Zorv::SetZorvName(int firstNameID, int secondNameID, int versionID, Completion callback)
{
    GameData::serverApi().ProfileSetName()->Call(WithUserData(std::move(callback)),
                                                 Json::List{firstNameID, secondNameID, versionID});
}

void Zorv::RedeemCode(const std::string& code, Completion callback)
{
    GameData::serverApi().SessionRedeemCode()->Call(WithUserData(std::move(callback)), Json::List{code});
}

// The notices ask, too, at any moment: all who wait hear the first answer, unless the line broke under it and another
// call is still to be sent.
void Zorv::RefreshUserInfo(Completion callback)
{
    static auto& waiting = *new std::vector<Completion>;
    static const Completion& answer = *new Completion(WithUserData([](const DServerApi& item, int error) {
        const bool isAskedAgain = Server::IsAwaited(item);
        if (isAskedAgain) item.HearNext(answer);
        if (error != SUCCESS && isAskedAgain) return;
        for (const Completion& one : std::exchange(waiting, {})) one(item, error);
    }));
    if (callback) waiting.push_back(std::move(callback));
    GameData::serverApi().SessionWhoAmI()->Call(answer, Json::List());
}

void Zorv::OnUserDataReturned(const DServerApi& item, int error)
{
    if (error == SUCCESS && item.LoadedData()) {
        const Json& reply = *item.LoadedData();
        const bool wasLoggedIn = IsLoggedIn();
        if (reply.Find("userID") && DictionaryUtil::Get<int64_t>(reply, "userID") != UserID()) {
            if (UserID() > 0) ResetUserAndProgress();
            Settings::SetNewsUnreadCount(0); // what another player hasn't read
            Server::ClearCacheAndQueue();
        }
        if (DictionaryUtil::Get<int>(reply, "newUser") == 1) {
            isNewUser = true;
            SetHasRequestedNotifications(false);
            Settings::SetHasSeenStrangersModeMessage(true);
        }
        int64_t left = -1; // seconds until the next maintenance
        if (reply.Find("maintenanceStarts") && reply.Find("time")) {
            const int64_t starts = DictionaryUtil::Get<int64_t>(reply, "maintenanceStarts"),
                          now = DictionaryUtil::Get<int64_t>(reply, "time");
            static int64_t announced = 0; // every answer names it, the player hears of it once
            if (std::exchange(announced, starts) != starts) Settings::SetShowedMaintenanceModeAlert(false);
            if (now < starts) left = starts - now;
        }
        Settings::SetMaintenanceStarts(left);
        DirectMessage().Parse(reply);
        if (reply.Find("userID")) UpdateUserInfo(item);
        if (wasLoggedIn && !IsLoggedIn()) SessionEnded.Raise();
        if (IsLoggedIn() && !Platform::isSteam() && !Platform::isFacebookCloud() && Age() < 0) AgeMissing.Raise();
    }
    OnZorvUserChanged.Raise();
}

// What the player has changed since holds: the answer doesn't know of calls that are still to be sent.
void Zorv::UpdateUserInfo(const DServerApi& item)
{
    const Json& reply = *item.LoadedData();
    User().Parse(reply);
    SetUserID(item.GetItem<int64_t>("userID"));
    SetUserRef(item.GetItem<std::string>("userRef"));
    const auto& calls = GameData::serverApi();
    if (!Server::IsUnsent(*calls.SessionSetCountry())) SetCountry(item.GetItem<std::string>("country"));
    SetDisplayName(item.GetItem<std::string>("displayName"));
    if (IsLoggedIn() && !isAgeBeingAsked && !Server::IsUnsent(*calls.ProfileSetAge()))
        SetAge(int(item.GetItem<int64_t>("age")));
    if (float rank = 0; DPlayerRating::GetRank(reply["rank"], rank)) SetRank(rank);
    if (!Server::IsUnsent(*calls.ProfileSettings())) UpdateSettings(item);
    IfNumber(item, "newsUnread", [](int value) {
        if (value > 0) Settings::SetNewsUnreadCount(value);
    });
    IfNumber(item, "hasCriticalNews", [](int value) { Settings::SetNewsHasCritical(value == 1); });
    SetWonLastGame(false);
    Notification().ParseUpdateInterval(reply);

    Settings::SetIp(item.GetItem<std::string>("ip"));
    DPlayerRating::SetThresholds(DictionaryUtil::GetArray<int>(reply, "rankLevels"));
    Settings::SetCanPlayStrangers(item.GetItem<int64_t>("canPlayStrangers") == 1);
    Settings::SetGamesRequiredForStrangers(int(item.GetItem<int64_t>("gamesRequiredForStrangers")));
    Settings::SetAdFrequencyGames(int(item.GetItem<int64_t>("adFrequencyGames")));
    Settings::SetAdInterstitialCooldown(int(item.GetItem<int64_t>("adCooldown")));

    Game().ParseGamesList(reply);
    Game().ParseBlockedUserList(reply);
    Inventory().Parse(reply);
    Maps().Parse(reply);
    Milestones().Parse(reply);
    TellModules(reply);
    for (const DAvatar* avatar : GameData::avatars()) avatar->SetIsServerUnlocked(false);
}

void Zorv::UpdateSettings(const DServerApi& item)
{
    IfNumber(item, "userSettingsRated", [](int value) { SetReviewState(ReviewStateType(value)); });
    if (!Server::IsUnsent(*GameData::serverApi().SessionSetLanguage())) {
        const eLanguage before = currentLanguage;
        SetLanguage(EnumUtil::Parse(item.GetItem<std::string>("language"), eLanguage::en));
        if (currentLanguage != before) LanguageCame.Raise();
    }
    SetNameSource(SocialNetworkID(item.GetItem<int64_t>("nameSource")));
    SetPushNotifications(item.GetItem<int64_t>("userSettingsPushNotifications") == 1);
    SetDiscoverGames(item.GetItem<int64_t>("userSettingsLocalSearch") == 1);
    SetGameRequestSettings(GameRequestSettingType(item.GetItem<int64_t>("userSettingsGameRequests")));
    SetFriendRequestSettings(FriendRequestSettingType(item.GetItem<int64_t>("userSettingsFriendRequests")));
    IfNumber(item, "endPhaseConfirmation", [](int value) { Settings::SetConfirmEndPhase(value == 1); });
    IfNumber(item, "showVIP", [](int value) { Settings::SetShowVerified(value == 1); });
    IfNumber(item, "territoryNames", [](int value) { Settings::SetTerritoryNames(value == 1); });
    IfNumber(item, "colorblindMode", [](int value) {
        if (value >= int(ColorblindMode::None) && value <= int(ColorblindMode::Tritanopia))
            SetColorblindMode(::ColorblindMode(value));
    });
    if (auto intensity = (*item.LoadedData())["colorblindIntensity"].To<float>()) SetColorblindIntensity(*intensity);
    IfNumber(item, "cameraAnimations", [](int value) { Settings::SetCameraAnimations(value == 1); });
}

void Zorv::UpdateUserSettings(Completion callback, bool alsoIncludeName)
{
    auto onOrOff = [](bool value) { return value ? 1 : 2; };
    if (PushNotifications()) SetHasRequestedNotifications(true);
    Json::Object parameters{
        {"push", onOrOff(PushNotifications())},
        {"gameRequests", int(GameRequestSettings())},
        {"friendRequests", int(FriendRequestSettings())},
        {"lang", EnumUtil::ToString(Language())},
        {"localSearch", onOrOff(DiscoverGames())},
        {"rated", int(ReviewState())},
        {"colorblindMode", int(ColorblindMode())},
        {"colorblindIntensity", ColorblindIntensity()},
        {"endPhaseConfirmation", int(Settings::confirmEndPhase())},
        {"territoryNames", int(Settings::territoryNames())},
        {"cameraAnimations", int(Settings::CameraAnimations())},
    };
    if (alsoIncludeName) parameters.emplace_back("nameType", int(NameSource()));
    if (User().VIP().HasPlatform()) parameters.emplace_back("showVIP", onOrOff(Settings::showVerified()));
    GameData::serverApi().ProfileSettings()->Call(std::move(callback), std::move(parameters));
}

// Whoever hears of the end finds nobody signed in, also when that comes before Call returns: without a session.
void Zorv::Logout(Completion callback)
{
    MatchHost::Relay().Leave(false, true); // a match that is being set up goes on without this player
    MatchHost::Relay().Disconnect();
    const bool isSent = Server::IsBusy() || !Server::SessionInitRequired();
    TellModulesOfLogout();
    ResetUserAndProgress();
    if (!isSent) Server::ClearCacheAndQueue();
    GameData::serverApi().SessionLogout()->Call(
        [callback](const DServerApi& item, int error) {
            if (IsLoggedIn()) ResetUserAndProgress(); // an earlier answer still told of the player
            if (ZorvErrorCodeUtil::IsOffline(error)) Server::ForgetSession();
            if (callback) callback(item, error);
            OnZorvUserChanged.Raise();
        },
        Json::List());
    if (isSent) Server::ClearCacheAndQueue();
}

void Zorv::ResetUserAndProgress()
{
    ResetModules();
    isNewUser = false;
    SetUserID(0);
    SetDisplayName("");
    SetAge(0);
    SetRank(0);
    User().Ban().Clear();
    SetNameSource(SocialNetworkID::None);
    SetPushNotifications(false);
    SetLeaderboardPos(0);
    SetGameRequestSettings(GameRequestSettingType::Off);
    SetFriendRequestSettings(FriendRequestSettingType::Off);
    SetDiscoverGames(false);
    Settings::ResetUserProgress();
    Telemetry::Get().CheckEnabled();
}
