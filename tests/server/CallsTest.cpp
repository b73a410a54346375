#include "RunningServer.h"
#include "data/GameData.h"
#include "server/Database.h"
#include <chrono>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <set>

namespace {
int64_t Now()
{
    using namespace std::chrono;
    return duration_cast<seconds>(system_clock::now().time_since_epoch()).count();
}

// Whether the reply has all that is expected; null stands for any value, a list for its first items.
bool Holds(const Json& reply, const Json& expected)
{
    if (expected.IsObject()) {
        for (const auto& [key, value] : expected.Members())
            if (!reply.Find(key) || !Holds(reply[key], value)) return false;
        return reply.IsObject();
    }
    if (expected.IsList()) {
        if (reply.Items().size() < expected.Items().size()) return false;
        for (std::size_t i = 0; i < expected.Items().size(); ++i)
            if (!Holds(reply.Items()[i], expected.Items()[i])) return false;
        return reply.IsList();
    }
    return expected.IsNull() || reply == expected;
}

// All that the books hold, without what each call touches.
std::string Books(const RunningServer& server)
{
    Database books(server.folder + "/server/server.db");
    std::string text;
    for (const Json& table : books.All("SELECT name FROM sqlite_master WHERE type = 'table' ORDER BY name"))
        for (Json row : books.All("SELECT * FROM " + Text(table["name"]))) {
            for (const char* key : {"lastOnline", "lastUsed"})
                if (row.Find(key)) row[key] = 0;
            text += Text(table["name"]) + " " + row.Write() + "\n";
        }
    return text;
}
} // namespace

// Plays through what two games ask, each operation at least once.
TEST(CallsTest, EveryOperationAnswersWhatTheGameReads)
{
    RunningServer server;
    TestGame ann(server.port, "tablet"), bob(server.port, "desktop");
    const Json annsData = ann.CreateAccount(), bobsData = bob.CreateAccount();
    auto text = [](const Json& data, std::string_view key) { return *data[key].To<std::string>(); };
    const int64_t today = Now() / 86400 * 86400;
    const std::string wrongHost = R"({"error":789})", done = R"({"status":"OK"})", loginFailed = R"({"error":113})";
    const std::string name = text(bobsData, "displayName");

    const struct {
        TestGame& game;
        std::string operation, data, expected;
    } rows[] = {
        {ann, "SessionWhoAmI", "{}",
         R"({"userID":null,"userRef":null,"displayName":null,"canChangeUsername":true,"nameSource":1,"email":"","hasUserPass":0,
             "age":22,"country":"XX","language":"en","ip":null,"vip":{"flagID":""},"external":{},"custom":{"colour":"color_red"},
             "trades":{"colour":["color_white"],"emoji":[null,null,null,null,null,null],"mappack":["mapPack_free"]},
             "tradesToConfirm":[],"maps":{"classic":1},"mapsFree":[null],"gems":0,"xp":null,"xpLevel":null,
             "userMilestones":{"gamesWon":{"milestone":[{"milestoneID":null,"milestoneName":null,"copy":{"title":null,
             "description":null,"banter":null}}]}},"shop":{"offers":[null]},"purchasable":{"avatar":{}},"rank":1000,
             "rankLevels":[1250,1150,1100,1050,1000,0],"canPlayStrangers":1,"suspensionTimeEnds":0,
             "gamesRequiredForStrangers":3,"gamesUnlisted":[],"doNotPlayAgainst":[],"userSettingsRated":0,
             "userSettingsPushNotifications":2,"userSettingsLocalSearch":null,"userSettingsGameRequests":1,
             "userSettingsFriendRequests":1,"newsUnread":3,"hasCriticalNews":0,"directMessages":[],"time":null,
             "pollInterval":30,"adFrequencyGames":10,"adCooldown":60})"},
        // Friends, both ways to name one.
        {ann, "FriendsAdd", R"({"userref":"ABCDEFGH"})", R"({"error":2061})"},
        {ann, "FriendsAdd", R"({"userref":")" + text(annsData, "userRef") + "\"}", R"({"error":1950})"},
        {ann, "FriendsAdd", R"({"userref":")" + text(bobsData, "userRef") + "\"}",
         R"({"statusID":7,"inFriendsList":0})"},
        {ann, "FriendsAdd", R"({"username":")" + name + "\"}", R"({"statusID":4})"},
        {bob, "SessionUpdateTimes", "{}",
         R"({"notifications":null,"friendsChanged":0,"invitesChanged":0,"messages":0})"},
        {bob, "SessionGetNotifications", "{}", R"({"results":[{"type":"friend","ID":null,"time":null,"timeSince":null,
                                                  "message":"would like to be friends","gameKey":"","fromUser":null}]})"},
        {bob, "FriendsRequests", "{}", R"({"results":[{"userID":)" + text(annsData, "userID") + "}]}"},
        {bob, "FriendsAdd", R"({"user":)" + text(annsData, "userID") + "}", R"({"statusID":6,"inFriendsList":1})"},
        {ann, "FriendsList", "{}",
         R"({"results":[{"displayName":")" + name +
             R"(","online":1,"rank":1000,"custom":{},"language":"en","lastOnline":null,"hasPremium":0,"country":"XX",
                "vip":{},"platforms":[1]}]})"},
        {ann, "FriendsUpdate", R"({"type":7,"users":["1"],"batch":0,"last":1})",
         R"({"batch":0,"added":0,"deleted":0})"},
        // A match with a friend, who comes by invitation.
        {ann, "GameInvite", R"({"username":")" + name + "\"}", R"({"error":665})"},
        {ann, "GameCreate", R"({"key":"room","gameConfig":"custom_classic","type":3,"map":0,"mode":1})",
         R"({"shareKey":null,"ip":null,"chatMessages":[]})"},
        {bob, "GameCreate", R"({"key":"room","type":3})", R"({"error":665})"},
        {bob, "GameStart", R"({"key":"room"})", wrongHost},
        {bob, "GameUpdate", R"({"key":"room"})", wrongHost},
        {ann, "GameUpdate", R"({"key":"room"})", done},
        {bob, "GameEnd", R"({"key":"room"})", wrongHost},
        {bob, "GameTakeControl", R"({"key":"room"})", R"({"error":665})"},
        {bob, "GameJoin", R"({"key":"nowhere"})", R"({"error":665})"},
        {bob, "GameJoin", R"({"key":"room"})", R"({"chatMessages":[]})"},
        {ann, "GameStatus", R"({"key":"room"})",
         R"({"started":0,"isInProgress":0,"completed":0,"longAbsence":null,"winner":{"userID":0,"userDisplayName":""},
             "chatMessages":[],"gameData":{"setup":[],"update":[]}})"},
        {ann, "GameLeave", R"({"key":"room"})", done},
        {bob, "GameJoin", R"({"key":"room"})", R"({"error":665})"},
        {bob, "GameGetInvites", "{}", R"({"results":[]})"},
        {bob, "GameInviteDecline", R"({"key":"room"})", done},
        // A match alone, won; told twice, counted once.
        {ann, "GameCreate", R"({"key":"alone","gameConfig":"custom_classic","type":1})", R"({"shareKey":null})"},
        {ann, "GameStart", R"({"key":"alone","playerID_1":)" + text(annsData, "userID") + "}", done},
        {ann, "GameEnd",
         R"({"key":"alone","position_1":1,"position_2":2,"timePlayed_1":"95","totalMoves_1":40,"troopsLost_1":12,
             "rolled_6_1":7,"playerID_1":)" +
             text(annsData, "userID") + "}",
         done},
        {ann, "GameEnd", R"({"key":"alone","position_1":1,"playerID_1":)" + text(annsData, "userID") + "}", done},
        {ann, "StatsUser", R"({"user":)" + text(annsData, "userID") + "}",
         R"({"points":1000,"posn":0,"winStreak":1,"lossStreak":0,"gamesCompleted":1,"gamesWon":1,"scenarios":{},"gametypes":
             {"Single Player":{"category":"Single Player","gamesWon":1,"fastestWinTime":95,"slowestWinMoves":40,
             "leastTroopsLostWin":12,"rolled_6":7}}})"},
        {ann, "StatsUserPosn", R"({"user":)" + text(annsData, "userID") + "}", R"({"posn":0})"},
        {ann, "StatsLeaderboard", R"({"page":1,"perPage":100})", R"({"results":[]})"},
        {ann, "GameReport",
         R"({"key":"room","user":)" + text(bobsData, "userID") + R"(,"reason":"1","details":"","gameStatus":""})",
         done},
        {ann, "SessionWhoAmI", "{}",
         R"({"doNotPlayAgainst":[)" + text(bobsData, "userID") +
             R"(],"gamesRequiredForStrangers":2,"tradesToConfirm":[{"type":"gem","amount":50,
                                         "sourceType":4,"sourceRef":1,"date":null,"name":"Gems"}]})"},
        {ann, "GameList", "{}", R"({"gamesUnlisted":[]})"},
        // Free gems of the day, once.
        {ann, "ShopClaim", fmt::format(R"({{"date":{},"slot":1,"cost":0}})", today - 86400), R"({"error":4512})"},
        {ann, "ShopClaim", fmt::format(R"({{"date":{},"slot":1,"cost":0}})", today),
         R"({"gems":25,"trades":{},"tradesToConfirm":[],"shop":{"daily":[{"claimed":true}]}})"},
        {ann, "ShopClaim", fmt::format(R"({{"date":{},"slot":1,"cost":0}})", today), R"({"error":4553})"},
        {ann, "ShopTrade", R"({"scheduleID":102,"cost":0,"source":1})", R"({"error":4510})"},
        {ann, "ShopTrade", R"({"scheduleID":102,"cost":350,"source":1})", R"({"error":4508})"},
        {ann, "ShopTrade", R"({"scheduleID":101,"cost":0,"source":1})",
         R"({"gems":125,"trades":{"frame":["frame_classic"]},"shop":{"offers":[{"id":101,"purchased":true}]}})"},
        {ann, "ShopGetItems", "{}",
         R"({"offers":[{"title":null,"contents":[{"name":null}],"price":{"currency":"gem"}}],
             "daily":[{"id":1},{"id":2,"price":{"currency":"gem"}},{"id":3},{"id":4},{"id":5},{"id":6}],
             "custom":[{"price":{"sales":[{"cost":null}]}}],"mapPacks":[{"content":{"type":"mappack"}}],
             "gems":[]})"},
        {ann, "SessionRedeemCode", R"({"code":"NONE"})", R"({"error":4552})"},
        // The account.
        {ann, "NameReserve", R"({"page":1})",
         R"({"results":[{"display":null,"firstID":null,"lastID":null,"versionID":0}]})"},
        {ann, "ProfileSetName", R"({"firstID":0,"lastID":1,"versionID":0})", R"({"error":1618})"},
        {ann, "ProfileSetName", R"({"firstID":1,"lastID":1,"versionID":77})",
         R"({"displayName":"Able Acorn 77","canChangeUsername":false})"},
        {ann, "ProfileSetName", R"({"firstID":1,"lastID":2,"versionID":77})", R"({"error":401})"},
        {ann, "ProfileSetAge", R"({"age":30})", done},
        {ann, "ProfileSettings",
         R"({"push":1,"gameRequests":4,"friendRequests":3,"lang":"de","colorblindIntensity":0.5})", done},
        {ann, "ProfileSetCustomisation", R"({"type":"colour","id":"color_lime"})", done},
        {ann, "ProfileSetCustomisation", R"({"type":"avatar","id":"AVATAR 26-ALIEN"})", R"({"error":4503})"},
        {ann, "ProfileSetAvatarConnection", R"({"type":"facebook"})", done},
        {ann, "SessionSetCountry", R"({"country":"FR"})", done},
        {ann, "SessionSetPushToken", R"({"token":""})", done},
        {ann, "DeviceSetFirebaseConfig", R"({"config":""})", done},
        {ann, "SessionWhoAmI", "{}",
         R"({"age":30,"language":"de","country":"FR","custom":{"colour":"color_lime"},"userSettingsGameRequests":4,
             "colorblindIntensity":0.5})"},
        {ann, "SessionSetLanguage", R"({"lang":"en"})", done},
        {bob, "FriendsRemove", R"({"user":)" + text(annsData, "userID") + "}", done},
        {bob, "FriendsAdd", R"({"user":)" + text(annsData, "userID") + "}", R"({"error":1951})"},
        {ann, "NewsGet", "{}",
         R"({"results":[{"id":3,"title":null,"body":null,"hideDate":false,"dateUTC":null,"buttonCaption":null,"buttonUrl":"",
             "buttonAction":2,"image":"","category":1,"alert":0,"viewed":0}]})"},
        {ann, "NewsRead", R"({"id":3})", done},
        {ann, "NewsUrl", R"({"id":3})", done},
        {ann, "NewsGet", "{}", R"({"results":[{"viewed":1},{"viewed":0}]})"},
        {ann, "SessionReadMessage", R"({"id":1})", R"({"error":0})"},
        {ann, "Support", R"({"data":"{}","message":"Help","user":"Ann"})", done},
        {ann, "SessionLogin", R"({"age":22,"name":"nobody","password":"12345678"})", loginFailed},
        {ann, "SessionAppleExists", "{}", loginFailed},
        {ann, "SessionAppleLogin", "{}", loginFailed},
        {ann, "SessionAppleLogout", "{}", R"({"userID":null})"},
        {ann, "SessionFacebookExists", "{}", loginFailed},
        {ann, "SessionFacebookLogin", "{}", loginFailed},
        {ann, "SessionFacebookLogout", "{}", R"({"userID":null})"},
        {ann, "SessionGooglePlayExists", "{}", R"({"error":3612})"},
        {ann, "SessionGooglePlayLogin", "{}", R"({"error":3612})"},
        {ann, "SessionGooglePlayLogout", "{}", R"({"userID":null})"},
        {ann, "SessionSteamExists", "{}", loginFailed},
        {ann, "SessionSteamLogin", "{}", loginFailed},
        {ann, "SessionSteamLogout", "{}", R"({"userID":null})"},
        {ann, "SessionAppleIDExists", "{}", loginFailed},
        {ann, "SessionAppleIDLogin", "{}", loginFailed},
        {ann, "SessionAppleIDLogout", "{}", R"({"userID":null})"},
        {ann, "SessionActive", "{}", done},
        {bob, "SessionLogout", "{}", done},
        {bob, "SessionWhoAmI", "{}", R"({"userID":0,"trades":{},"gems":0,"shop":{}})"},
        {bob, "FriendsList", "{}", R"({"error":2074})"},
    };
    std::set<std::string> asked = {"SessionInit",        "SessionNewUserFast",  "ShopConfirm", "ProfileSetEmail",
                                   "ProfileSetPassword", "ProfileResetPassword"}; // have tests of their own
    for (const auto& row : rows) {
        const Json reply = row.game.Ask(row.operation, Json::Read(row.data));
        EXPECT_TRUE(Holds(reply, Json::Read(row.expected)))
            << row.operation << " " << row.data << "\nanswers " << reply.Write() << "\ninstead of " << row.expected;
        asked.insert(row.operation);
    }

    // Whatever else comes changes nothing: calls that nobody makes, calls without a session, and nonsense.
    for (const char* list :
         {"FriendsList", "FriendsRequests", "GameGetInvites", "SessionGetNotifications", "SessionWhoAmI"})
        ann.Ask(list); // there is no news left
    const std::string books = Books(server);
    TestGame stranger(server.port, "tablet");
    for (const DServerApi* operation : GameData::serverApi()) {
        const std::string id(operation->id);
        if (!asked.contains(id)) {
            EXPECT_EQ(ann.Ask(id), Json::Read(done)) << id;
        }
        if (id != "SessionInit") {
            EXPECT_EQ(stranger.Ask(id)["error"], Json(32)) << id;
        }
        if (id == "SessionLogout") continue; // needs no more than the session
        for (const Json& nonsense :
             {Json(-1), Json(Json::List{1}), Json(Json::Object{{"a", 1}}), Json(std::string(9999, 'x'))}) {
            Json data;
            for (auto names : {operation->paramters, operation->optionalParamters})
                for (std::string_view name : names) data[name] = nonsense;
            for (const char* name : {"phase", "email", "nonce", "code", "source", "sourceRef", "playerID_1"})
                data[name] = nonsense;
            EXPECT_NO_THROW(ann.Ask(id, data)) << id;
        }
    }
    EXPECT_EQ(ann.Ask("NoSuchCall")["error"], Json(0));
    EXPECT_EQ(Json::Read(ann.Post("/call/SessionWhoAmI", "no cipher"))["error"], Json(32));
    EXPECT_EQ(Books(server), books);
}
