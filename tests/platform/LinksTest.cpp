/*
 * Signs a player in to five social networks through fake services and a scripted backend, and
 * checks the codes, names, achievements and friends that result. Begin starts anew with fresh
 * fakes and a script in which all goes well. A test then spoils one answer, through starts,
 * signsIn or one of the fixture's fields, and Connect runs the sign-in and returns its code. The
 * fakes and the backend answer inside the call, so results can be read as soon as it returns.
 */
#include "backend/account/ZorvUser.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "engine/scene/Loop.h"
#include "platform/PlatformModules.h"
#include "platform/links/ZorvGooglePlay.h"
#include "platform/links/ZorvSocial.h"
#include "platform/services/AppleIDBridge.h"
#include "platform/services/FacebookServices.h"
#include "platform/services/GameCenterBridge.h"
#include "platform/services/SteamSocial.h"
#include <algorithm>
#include <gtest/gtest.h>

namespace {
using Network = Zorv::SocialNetworkID;

// All services at once, which start and know the player as the test wants it.
bool starts, signsIn;

// Hands out "first" as the code at hand and "next" when a new one is requested, so the parameters
// sent to the backend tell which of the two was used.
struct Google : GooglePlayServices {
    GoogleAPIAvailabilityState CheckAvailability() const override
    {
        return starts ? GoogleAPIAvailabilityState::Success : GoogleAPIAvailabilityState::ServiceInvalid;
    }
    void Authenticate(bool, Answer done) override { done(signsIn); }
    std::string ServerAuthCode() const override { return "first"; }
    void RequestServerAuthCode(std::function<void(const std::string&)> done) override { done("next"); }
};
struct Facebook : FacebookSdk {
    bool isStarted = false, isLoggedIn = false;
    bool IsInitialized() const override { return isStarted; }
    // The callback carries no result, so the state has to be set before it runs: the caller can
    // learn the outcome from IsInitialized alone. LogIn works the same way with IsLoggedIn.
    void Init(std::function<void()> answered) override { isStarted = starts, answered(); }
    bool IsLoggedIn() const override { return isLoggedIn; }
    void LogIn(const std::vector<std::string_view>&, std::function<void()> answered) override
    {
        isLoggedIn = signsIn, answered();
    }
};
struct GameCenter : GameCenterBridge {
    void Initialize(Answer done) override { done(starts); }
    void Authenticate(std::function<void(bool, const UserInfo&)> done) override { done(signsIn, {}); }
};
struct Apple : AppleIDBridge {
    // One callback serves both outcomes, with 0 when the player signs in. The identity stays empty
    // even then, so a sign-in has to succeed without a name from the service.
    void SignIn(std::function<void(const AppleIDResultInfo&, const Identity&)> done) override
    {
        done(AppleIDResultInfo(signsIn ? 0 : 3), {});
    }
};
struct Steam : SteamSocial {
    bool isStarted = false, isSignedIn = false;
    bool IsInitialized() const override { return isStarted; }
    void Init(Answer done) override { isStarted = starts, done(starts); }
    bool IsAuthenticated() const override { return isSignedIn; }
    void Authenticate(Answer done) override { isSignedIn = signsIn, done(signsIn); }
};

// The links of a player beside a backend that answers by a script.
class LinksTest : public testing::Test {
protected:
    LinksTest()
    {
        Loop::Reset();
        CachedPrefs::DeleteAll();
        GameData::FindReferences();
        HandInPlatformModules();
        Zorv::InitializeModules();
        // The answer is chosen by the end of the call's id, so the script needn't know the name of
        // each network's calls. What ends neither in Exists nor in Logout is answered as a
        // connection. All ids are collected in asked, but values holds the parameters of the
        // latest call alone.
        DServerApi::SetCarrier([this](const DServerApi& call, Json::Object parameters, DServerApi::Result result) {
            asked.push_back(std::string(call.id));
            values = parameters;
            if (call.id.ends_with("Exists")) return Answer(result, existsError, Json::Object{{"status", exists}});
            // The player comes back without links, which is how the game sees that the
            // disconnection worked.
            if (call.id.ends_with("Logout")) return Answer(result, SUCCESS, User(""));
            Answer(result, connectError, User(linked));
        });
    }
    // The carrier holds this, and the services are pointers to members, so both are taken out
    // before the fixture is gone.
    ~LinksTest() override
    {
        DServerApi::SetCarrier({});
        Use(nullptr, nullptr, nullptr, nullptr, nullptr);
        Zorv::ResetUserAndProgress();
        Platform::Init({});
    }
    // A new start of the game on that kind of device, signed in or not.
    ZorvSocialNetwork& Begin(const char* profile, Network type, bool isLoggedIn = true)
    {
        Platform::Init(*Platform::Profile(profile));
        Zorv::ResetUserAndProgress();
        Zorv::SetUserID(isLoggedIn ? 5 : 0);
        // Assigning clears what the last case left in the fakes, such as isLoggedIn, while the
        // objects stay at the same addresses.
        google = {}, facebook = {}, gameCenter = {}, apple = {}, steam = {};
        Use(&google, &facebook, &gameCenter, &apple, &steam);
        Zorv::Social().Initialize();
        // Whatever a test may spoil is set back here, so a test has to change it after Begin, not
        // before.
        starts = signsIn = true;
        exists = "NO", existsError = connectError = SUCCESS, linked = "there";
        asked.clear();
        return *Zorv::Social().GetSocialNetwork(type);
    }
    static void Use(Google* google, Facebook* facebook, GameCenter* gameCenter, Apple* apple, Steam* steam)
    {
        GooglePlayServices::Set(google), FacebookSdk::Set(facebook), GameCenterBridge::Set(gameCenter);
        AppleIDBridge::Set(apple), SteamSocial::Set(steam);
    }
    // A failed call hands over no reply, just null and the code. The reply is borrowed for the
    // length of the call, so result can't keep the pointer.
    static void Answer(const DServerApi::Result& result, int error, const Json& reply)
    {
        result(error == SUCCESS ? &reply : nullptr, error);
    }
    // As the backend tells of the player: with this id at every service.
    static Json User(const std::string& id)
    {
        // An empty id leaves external empty, as for a player without links. Otherwise each key
        // gets the same id and name, so one reply serves whichever network is being tested.
        Json::Object external;
        for (const char* key : {"google", "facebook", "apple", "appleid", "steam"})
            if (!id.empty()) external.emplace_back(key, Json::Object{{"ID", id}, {"display", "Heron"}});
        return Json::Object{{"userID", 5}, {"external", external}};
    }
    // How a sign-in from the settings ends; -1000 when it never does.
    static int Connect(ZorvSocialNetwork& link)
    {
        // The lambda writes to a local variable, which works because the answer comes before Login
        // returns.
        int code = -1000;
        link.Login([&](int error) { code = error; }, true, false, true);
        return code;
    }

    std::string exists, linked;
    int existsError = SUCCESS, connectError = SUCCESS;
    std::vector<std::string> asked;
    Json::Object values;
    Google google;
    Facebook facebook;
    GameCenter gameCenter;
    Apple apple;
    Steam steam;
};
} // namespace

TEST_F(LinksTest, EachSignInEndsWithWhatHappened)
{
    constexpr int serverError = 17;
    // Each row gives a device and a network, then the codes expected when the device lacks the
    // service, when it doesn't start, when the player isn't signed in there, and when the account
    // belongs to somebody else. Facebook has 923 for both of the first two.
    const struct {
        const char* profile;
        Network type;
        int unsupported, notStarted, notSignedIn, others;
    } links[] = {{"android", Network::Google, 910, 924, 956, 927},
                 {"android", Network::Facebook, 923, 923, 958, 926},
                 {"ios", Network::GameCenter, 911, 925, 957, 928},
                 {"ios", Network::AppleID, 987, SUCCESS, 989, 990}, // it has nothing to start
                 {"steam", Network::Steam, 951, 952, 953, 954}};
    for (const auto& one : links) {
        SCOPED_TRACE(EnumUtil::ToString(one.type));
        const auto begin = [&]() -> ZorvSocialNetwork& { return Begin(one.profile, one.type); };
        // A desktop has none of these services, and the sign-in has to end before the backend is
        // asked.
        EXPECT_EQ(Connect(Begin("desktop", one.type)), one.unsupported);
        EXPECT_TRUE(asked.empty());

        ZorvSocialNetwork& link = begin();
        EXPECT_EQ(Connect(link), SUCCESS);
        EXPECT_EQ(link.Name(), "Heron");
        // A full sign-in takes two calls: whether the account exists, and the connection itself.
        EXPECT_EQ(asked.size(), 2u);
        int disconnected = -1000;
        link.Disconnect([&](int error) { disconnected = error; });
        EXPECT_EQ(disconnected, SUCCESS);
        EXPECT_FALSE(link.IsActive());

        ZorvSocialNetwork& closed = begin();
        starts = false;
        EXPECT_EQ(Connect(closed), one.notStarted);
        ZorvSocialNetwork& stranger = begin();
        signsIn = false;
        EXPECT_EQ(Connect(stranger), one.notSignedIn);
        // The status is compared with its case: "YES" and "SAME" give the network's own code, but
        // "yes" counts as an unknown answer and gives 901 for every network.
        for (const auto& [answer, code] : {std::pair{"YES", one.others}, {"SAME", one.others}, {"yes", 901}}) {
            ZorvSocialNetwork& taken = begin();
            exists = answer;
            EXPECT_EQ(Connect(taken), code);
        }
        // An error of the backend comes through unchanged, 17 in and 17 out, instead of being
        // turned into one of the network's codes.
        ZorvSocialNetwork& unknown = begin();
        existsError = serverError;
        EXPECT_EQ(Connect(unknown), serverError);
        // Tried with a player signed in to the game and without one, as a refused connection must
        // leave the link inactive in both cases.
        for (bool isLoggedIn : {true, false}) {
            ZorvSocialNetwork& refused = Begin(one.profile, one.type, isLoggedIn);
            connectError = serverError;
            EXPECT_EQ(Connect(refused), serverError);
            EXPECT_FALSE(refused.IsActive());
        }
        // The call succeeds but its reply names no id for the network, so success alone isn't
        // enough to count as linked.
        ZorvSocialNetwork& lost = begin();
        linked = "";
        EXPECT_EQ(Connect(lost), CALL_ERROR_INVALID_RESPONSE);
    }
}

// Google's codes are good for one use, and the backend can't always check them.
TEST_F(LinksTest, GoogleGetsANewCodeForEachCall)
{
    ZorvSocialNetwork& link = Begin("android", Network::Google);
    // This one error of the Exists call doesn't end the sign-in: the connection is still tried,
    // with a fresh code.
    existsError = GOOGLEPLAY_TOKEN_FAILED;
    EXPECT_EQ(Connect(link), SUCCESS);
    // "next" shows that the connection didn't send "first" again.
    EXPECT_EQ(Json(values).Write(), R"({"age":0,"code":"next","updateOnly":0,"moveIfExists":1})");
    ZorvSocialNetwork& silent = Begin("android", Network::Google);
    existsError = GOOGLEPLAY_TOKEN_FAILED;
    // In a silent login the same error isn't passed over and becomes the result.
    Zorv::Social().GooglePlay().SetSilentLogin(true);
    EXPECT_EQ(Connect(silent), GOOGLEPLAY_TOKEN_FAILED);
}

TEST_F(LinksTest, WhateverTellsOfThePlayerTellsOfTheLinks)
{
    ZorvSocialNetwork& link = Begin("android", Network::Facebook);
    const struct {
        const char *reply, *id;
    } cases[] = {{R"({"external":{"facebook":{"ID":"7","display":"A"}}})", "7"},
                 {R"({"hasFacebook":"8"})", "8"},
                 {R"({"external":{"google":{"ID":"9"}},"hasFacebook":"8"})", ""},
                 {R"({})", ""}};
    // The cases share one link, so their order matters: the third has to take away the "8" left by
    // the second. Where external is there it decides alone, and hasFacebook is ignored even if
    // external lacks the network.
    for (const auto& [reply, id] : cases) {
        link.ParseUserDataResponse(Json::Read(reply));
        EXPECT_EQ(link.ID(), id) << reply;
    }
    // An id with an empty name means that the backend has held the name back.
    link.ParseUserDataResponse(Json::Read(R"({"external":{"facebook":{"ID":"7","display":""}}})"));
    EXPECT_TRUE(link.NameCensoredByServer());
    EXPECT_EQ(asked, std::vector<std::string>()); // a link that is there needs no call

    // The status may stand at the top, be the text of results, or lie inside results. Without any
    // of these it is empty, not an error.
    const std::pair<const char*, const char*> statuses[] = {{R"({"status":"NO"})", "NO"},
                                                            {R"({"results":"NO"})", "NO"},
                                                            {R"({"results":{"status":"YES"}})", "YES"},
                                                            {R"({"results":{}})", ""},
                                                            {R"({})", ""}};
    for (const auto& [reply, status] : statuses) {
        const Json data = Json::Read(reply);
        EXPECT_EQ(ZorvSocialNetwork::ParseExistsStatus(&data), status) << reply;
    }
}

TEST_F(LinksTest, AchievementsMeet)
{
    Begin("steam", Network::Steam);
    struct WithOne : Steam {

        bool HasUnlockedAchievement(std::string_view id) const override { return id == "card10"; }
    } withOne;
    // Begin has put in the plain fake, so this one has to be set after it.
    SteamSocial::Set(&withOne);
    EXPECT_EQ(Connect(*Zorv::Social().GetSocialNetwork(Network::Steam)), SUCCESS);
    // What Steam already knows as unlocked is taken over into the game, and is also marked as
    // known to the service.
    for (const DAchievements* row : GameData::achievements())
        if (row->idSteam == "card10") EXPECT_TRUE(row->IsUnlockedLocal() && row->IsUnlockedPlugin());
    EXPECT_TRUE(GameData::achievements().a_purchaseThemePack()->IsUnlockedLocal());
}

TEST_F(LinksTest, GameCenterIsToldOfAnAchievementByItsOwnName)
{
    Begin("ios", Network::GameCenter);
    struct WithNames : GameCenter {
        // The list arrives but is empty, so the service knows of no achievement yet and has to be
        // told of those the game has.
        void LoadAchievements(Loaded<AchievementInfo> done) override { done(true, {}); }
        void UnlockAchievement(std::string_view identifier, Answer done) override
        {
            unlocked.emplace_back(identifier), done(true);
        }
        std::vector<std::string> unlocked;
    } withNames;
    GameCenterBridge::Set(&withNames);
    EXPECT_EQ(Connect(*Zorv::Social().GetSocialNetwork(Network::GameCenter)), SUCCESS);
    const std::string gift(GameData::achievements().a_playChromecastGame()->idGameCenter);
    // Other achievements may be reported as well, so just this name is counted. One means that it
    // was sent under the Game Center id, and not twice.
    EXPECT_EQ(std::ranges::count(withNames.unlocked, gift), 1);
}

TEST_F(LinksTest, FriendsThereAreKnownAsLongAsThePlayerIsSignedIn)
{
    Begin("android", Network::Google);
    struct WithFriends : Google {
        // The friend's id is the number of the load, so the list shows which request it came from.
        void LoadFriends(Loaded<Friend> done) override { done(true, {{std::to_string(++count), "Heron"}}); }
        int count = 0;
    } withFriends;
    GooglePlayServices::Set(&withFriends);
    GooglePlaySocial& client = Zorv::Social().GooglePlay().Client();
    std::vector<bool> answers;
    const auto load = [&](bool isForced) {
        client.LoadFriends([&](bool isThere) { answers.push_back(isThere); }, isForced);
    };
    // Nobody is signed in yet, so this is answered with false and doesn't reach the service: the
    // first list that arrives later still has the id "1".
    load(false);
    EXPECT_EQ(Connect(*Zorv::Social().GetSocialNetwork(Network::Google)), SUCCESS);
    // Both are answered with true, but the second gets the list already loaded, as the id stays
    // "1". A forced load asks again and brings "2".
    load(false), load(false);
    EXPECT_EQ(client.FriendIds(), std::vector<std::string>{"1"});
    load(true);
    EXPECT_EQ(client.FriendIds(), std::vector<std::string>{"2"});
    client.LogOut();
    EXPECT_TRUE(client.Friends().empty());
    EXPECT_EQ(answers, (std::vector{false, true, true, true}));
}
