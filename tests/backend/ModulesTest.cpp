/*
 * Feeds the services with JSON as the backend would send it, and checks what they store, what they
 * allow and what they send. CachedPrefs is the state that the objects share: a test often parses
 * with one object and reads with another, or writes a pref itself to move time. Where calls
 * matter, a carrier answers at once and notes what was sent. The fixture wipes the prefs around
 * each test, but carriers, the push token source and the signed-in user are static, so the tests
 * that set them clean up themselves.
 */
#include "backend/ZorvAlerts.h"
#include "backend/ZorvNotification.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/inventory/ZorvMaps.h"
#include "backend/matches/ZorvGame.h"
#include "backend/social/ZorvFriends.h"
#include "backend/social/ZorvInvites.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "data/GameData.h"
#include "engine/scene/Loop.h"
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
// The services of the hub, each alone and without a server.
class ModulesTest : public testing::Test {
protected:
    ModulesTest() { CachedPrefs::DeleteAll(); }
    ~ModulesTest() override { CachedPrefs::DeleteAll(); }
};
} // namespace

// Other versions of the game read them on the same device.
TEST_F(ModulesTest, WhatTheyStoreKeepsItsForm)
{
    ZorvUser user;
    // The stored account takes ID 7 and the name Annie from the external username, not 12 and Ann
    // from the top level.
    user.Parse(Json::Read(R"({"userID": 12, "displayName": "Ann", "email": "a@b", "hasUserPass": 1, "gems": 5, "xp": 9,
        "external": {"username": {"ID": 7, "display": "Annie"}}, "xpLevel": 2, "canChangeUsername": true,
        "vip": {"flagID": "vip", "platformID": "qel", "vipID": "x", "isPublic": 1}, "canPlayStrangers": 0,
        "custom": {"avatar": "", "frame": "frame_of_tomorrow"}})"));
    // A frame this version doesn't know is shown as the classic one, but the stored text keeps
    // frame_of_tomorrow, so nothing is lost for a version that knows it.
    EXPECT_EQ(user.Customization().Frame().id, "frame_classic") << "shown, but never repaired";
    // Only the texts inside lists become items: the number 3 and the entry x, which is no list,
    // leave no trace.
    ZorvInventory().Parse(Json::Read(R"({"trades": {"avatar": ["a1", 3], "mappack": ["m1"], "x": 5}})"));
    ZorvMaps().Parse(Json::Read(R"({"maps": {"europe": 1}, "mapsFree": ["europe", "mars"]})"));
    ZorvInvites invites;
    // Only an ID and a key are given, so the sender is stored as a complete unknown player, the
    // text below. A notice without a sender stores null instead.
    invites.SetGameInvites({{3, "room"}});
    const std::string nobody =
        R"({"_userID":-1,"_userRef":"UNKNOWN","_displayName":"Unknown","_customization":{"_avatarID":"AVATAR 22-MYSTERY",)"
        R"("_colorID":"color_red","_frameID":"frame_classic","_diceID":"dice_classicDefault_base_red",)"
        R"("_troopID":"troop_classic_stance_idle"},"_language":0,"_rank":0.0,"_online":false,"_lastOnline":0,)"
        R"("_hasPremium":false,"_platforms":[],"_country":"XX",)"
        R"("_vip":{"_flag":0,"_platform":0,"_id":"","_isPublic":false}})";
    ZorvNotification notices;
    // The ID and time come as text and are stored as the numbers 8 and 5.
    notices.ParseNotification(Json::Read(R"({"message_id": "8", "time": "5", "message": "Hi", "type": "invite",
        "gameKey": "room"})"));
    notices.SavePrefs();

    // The comparison is by exact text, so a renamed member, another order or another way to write
    // a number breaks it.
    for (
        const auto& [key, text] : std::initializer_list<std::pair<const char*, std::string>>{
            {"ZorvUser_Info", R"({"_canChangeUsername":true,"_gems":5,"_xp":9,"_xpLevel":2})"},
            {"ZorvUser_Account", R"({"_ID":7,"_username":"Annie","_email":"a@b","_hasPassword":true})"},
            {"ZorvUser_VIP", R"({"_flag":5,"_platform":1,"_id":"Qel Studio","_isPublic":true})"},
            {"ZorvUser_Ban", R"({"_type":2,"_canPlayStrangers":false,"_timestamp":0})"},
            {"ZorvUser_Customization",
             R"({"_avatarID":"AVATAR 22-MYSTERY","_colorID":"color_red","_frameID":"frame_of_tomorrow",)"
             R"("_diceID":"dice_classicDefault_base_red","_troopID":"troop_classic_stance_idle"})"},
            {"ZorvInventory_Items", R"({"items":[{"_id":"a1"},{"_id":"m1"}]})"},
            {"ZorvMaps_Available", R"({"items":[{"_isAvailable":true,"_isFree":true,"_mapID":"europe","_time":1}]})"},
            {"ZorvNotification_cachedGameInvites", R"({"items":[{"_ID":3,"_key":"room","_fromUser":)" + nobody + "}]}"},
            {"ZorvNotification_cachedNotifications",
             R"({"items":[{"_ID":8,"_time":5,"_timeSince":0,"_message":"Hi","_type":3,"_gameKey":"room","_fromUser":null}]})"},
        })
        EXPECT_EQ(CachedPrefs::Get(key, ""), text) << key;
}

TEST_F(ModulesTest, AMapIsFreeForAWeek)
{
    // This object only stores; the one below reads it back in Initialize. A time of 1 is past and
    // makes a map available, 0 doesn't, and neither does one far in the future.
    ZorvMaps().Parse(Json::Read(R"({"maps": {"europe": 1, "asia": 0, "africa": 99999999999}, "mapsFree": ["asia"]})"));
    ZorvMaps maps;
    maps.Initialize();
    EXPECT_TRUE(maps.IsMapAvailable("europe"));
    for (const char* map : {"asia", "africa", "mars"}) EXPECT_FALSE(maps.IsMapAvailable(map)) << map;
    // Free and available are separate questions: asia is free with a time of 0, and europe is
    // available without being free.
    EXPECT_TRUE(maps.IsFreeMap("asia"));
    EXPECT_FALSE(maps.IsFreeMap("europe"));
    const int64_t week = 7 * 24 * 3600 * TimeSpan::ticksPerSecond;
    // Puts the start of the free week back by exactly 7 days, which already counts as over.
    CachedPrefs::Set("ZorvMaps_FreeMapTimestamp", NetworkTime::UtcNow().Ticks() - week);
    EXPECT_FALSE(maps.IsFreeMap("asia"));
    // A new list from the backend starts a new week.
    maps.Parse(Json::Read(R"({"mapsFree": ["europe"]})"));
    EXPECT_TRUE(maps.IsFreeMap("europe"));
}

TEST_F(ModulesTest, BlockedPlayersDontMeet)
{
    // These have to be constants: a braced vector of int takes an int64_t only if the compiler can
    // see that the value fits.
    constexpr int64_t me = 7, rude = 8, other = 9;
    Zorv::SetUserID(me);
    ZorvGame games;
    games.ParseGamesList(Json::Read(R"({"gamesUnlisted": ["", 5, "secret"]})"));
    // An entry that is no number becomes 0 instead of being dropped, so the list starts with 4 and
    // 0.
    games.ParseBlockedUserList(Json::Read(R"({"doNotPlayAgainst": [4, "x"]})"));
    games.AddBlockedUser(rude);
    // Blocking the same player twice leaves one entry.
    games.AddBlockedUser(rude);
    EXPECT_THAT(ZorvGamePrefs::UnlistedGames(), ElementsAre("secret"));
    EXPECT_THAT(ZorvGamePrefs::BlockedUsers(), ElementsAre(4, 0, rude));
    const std::vector<int> nobody, withMe = {me};
    EXPECT_FALSE(games.IsGameBlockedOrUnlisted("room", other, nobody));
    EXPECT_TRUE(games.IsGameBlockedOrUnlisted("secret", other, nobody));
    EXPECT_TRUE(games.IsGameBlockedOrUnlisted("room", rude, nobody));
    // It works both ways: here the other player's list holds our own id, though we haven't blocked
    // that player.
    EXPECT_TRUE(games.IsGameBlockedOrUnlisted("room", other, withMe));
    // Reset forgets the unlisted games but keeps the blocked players.
    games.Reset();
    EXPECT_FALSE(games.IsGameBlockedOrUnlisted("secret", other, nobody));
    EXPECT_TRUE(games.IsGameBlockedOrUnlisted("room", rude, nobody)) << "also for the next player of this device";
}

TEST_F(ModulesTest, FriendsOfOtherPlacesGoInSlicesOnceADay)
{
    Loop::Reset();
    std::vector<std::string> sent;
    DServerApi::SetCarrier([&](const DServerApi&, Json::Object data, DServerApi::Result result) {
        const Json slice(std::move(data));
        sent.push_back(std::to_string(slice["users"].Items().size()) + " of " + slice["batch"].Write() + ", " +
                       slice["last"].Write());
        // The first slice goes out with batch 0; the backend answers with 6, and the later slices
        // must carry that number.
        const Json reply(Json::Object{{"batch", 6}, {"added", 0}, {"deleted", 0}});
        result(&reply, SUCCESS);
    });
    ZorvFriends friends;
    std::vector<int> answers;
    auto upload = [&] {
        // 1201 names make slices of 500, 500 and 201, and only the final one has last set to 1.
        // Equal names aren't merged.
        friends.UpdateSocialFriends(Zorv::SocialNetworkID::Steam, std::vector<std::string>(1201, "x"),
                                    [&](const DServerApi&, int error) { answers.push_back(error); });
    };
    upload();
    // Refused at once, as the first upload still has slices to send; that is why its error comes
    // first in answers.
    upload();
    // The remaining slices go out as the loop turns, even though the carrier answers immediately.
    for (int i = 0; i < 5; ++i) Loop::Step(0.01);
    upload();
    DServerApi::SetCarrier({});
    EXPECT_THAT(sent, ElementsAre("500 of 0, 0", "500 of 6, 0", "201 of 6, 1"));
    EXPECT_THAT(answers, ElementsAre(CALL_ERROR_CALL_IN_PROGRESS, SUCCESS, ZORV_FRIEND_UPDATE_LIMIT));
}

TEST_F(ModulesTest, ANewPlayersDeviceCanBeReachedByPushMessages)
{
    std::vector<std::string> sent;
    DServerApi::SetCarrier([&](const DServerApi&, Json::Object data, DServerApi::Result result) {
        const Json sending(std::move(data));
        sent.push_back(*sending["token"].As<std::string>());
        result(nullptr, SUCCESS);
    });
    std::string token;
    ZorvNotification::pushToken = [&] { return token; };
    ZorvNotification notices;
    // Returns the code directly, which works only because the carrier or the refusal answers
    // before the call returns.
    auto attempt = [&] {
        int answer = 0;
        notices.AttemptToSendPushToken([&](const DServerApi&, int error) { answer = error; });
        return answer;
    };
    const DServerApi& signUp = *GameData::serverApi().SessionWhoAmI();
    const Json reply(Json::Object{{"newUser", 1}});
    signUp.OnServerLoaded(&reply, SUCCESS);
    Zorv::OnUserDataReturned(signUp, SUCCESS);
    EXPECT_EQ(attempt(), CALL_ERROR_NOT_REQUIRED) << "there is none, and there was none";
    token = "abc";
    EXPECT_EQ(attempt(), SUCCESS);
    EXPECT_EQ(attempt(), CALL_ERROR_NOT_REQUIRED);
    token.clear();
    // An empty token is sent too if another was sent before, so the backend forgets the device.
    EXPECT_EQ(attempt(), SUCCESS) << "it is taken back";
    // This also forgets which token was sent last, so the same one goes out again.
    CachedPrefs::DeleteAll();
    token = "abc";
    EXPECT_EQ(attempt(), SUCCESS) << "the very first time";
    EXPECT_THAT(sent, ElementsAre("fcm-abc", "", "fcm-abc"));
    Zorv::SetRegistrationComplete();
    // The token source refers to a local variable and would outlive it.
    ZorvNotification::pushToken = {};
    DServerApi::SetCarrier({});
}

TEST_F(ModulesTest, MarksAreForWhoeverSignsIn)
{
    // Plays one sign-in with the given player and number of unread news, and returns the number
    // that is kept.
    const auto answer = [](int player, int unread) {
        const DServerApi& whoAmI = *GameData::serverApi().SessionWhoAmI();
        const Json reply(Json::Object{{"userID", player}, {"newsUnread", unread}});
        whoAmI.OnServerLoaded(&reply, SUCCESS);
        Zorv::OnUserDataReturned(whoAmI, SUCCESS);
        return Settings::newsUnreadCount();
    };
    Zorv::InitializeModules();
    EXPECT_EQ(answer(0, 5), 5) << "before anybody has signed in";
    EXPECT_EQ(answer(7, 0), 0);
    ZorvAlerts::SetHasAvatarAlert(false); // that player has chosen a face
    EXPECT_EQ(answer(8, 3), 3);
    // The alert that player 7 had switched off is on again for player 8.
    EXPECT_TRUE(ZorvAlerts::HasAvatarAlert());
    EXPECT_EQ(answer(7, 0), 0);
    // The user is static and would otherwise still be signed in for the next test.
    Zorv::ResetUserAndProgress();
}
