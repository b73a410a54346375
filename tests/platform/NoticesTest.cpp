/*
 * Sends friend requests, match invitations and links through the notification manager and checks
 * which question is seen, what the backend is asked and which match is joined. The carrier answers
 * nothing by itself: it keeps each call and its result, and a test runs that result when the
 * answer should come. Notify brings a notice and Invite the invitation it speaks of. Shown and
 * Answer let the loop run, so game time passes with each of them.
 */
#include "assets/AssetComponents.h"
#include "backend/social/ZorvInvites.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "engine/canvas/Label.h"
#include "platform/PlatformModules.h"
#include "platform/notices/NotificationManager.h"
#include "platform/services/AndroidPlugin.h"
#include "ui/ScreenFixture.h"
#include "ui/screens/PopupContentFriendsMessage.h"
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
// Somebody signed in on plain screens, beside a backend that answers when the test says so.
class NoticesTest : public ScreenFixture {
protected:
    void SetUp() override
    {
        ScreenFixture::SetUp();
        RegisterAssetComponents();
        GameData::FindReferences();
        HandInPlatformModules();
        Zorv::InitializeModules();
        Zorv::ResetUserAndProgress();
        Zorv::SetUserID(1);
        DServerApi::SetCarrier([this](const DServerApi& call, Json::Object parameters, DServerApi::Result result) {
            calls.push_back(std::string(call.id) + " " + Json(parameters).Write());
            // Calls and results grow together, so the last of each belong to the same call.
            results.push_back(std::move(result));
        });
        NotificationManager::joinMatch = [this](const std::string& key) { joined.push_back(key); };
        GoTo(eState::home);
        NotificationManager::Instance().CheckStartupNotifications();
    }
    void TearDown() override
    {
        // These hooks outlive the test, while their functions refer to the fixture or to local
        // variables of a test, so they are cleared here.
        NotificationManager::joinMatch = nullptr;
        NotificationManager::isJoining = nullptr;
        NotificationManager::countInOwnLobby = nullptr;
        DServerApi::SetCarrier({});
        ScreenFixture::TearDown();
    }

    // Gives the player as JSON text, not as an object, and fromUser carries it in that form.
    static std::string Player(int id)
    {
        return Json(Json::Object{{"userID", id}, {"displayName", "Player " + std::to_string(id)}}).Write();
    }
    static void Notify(int id, const char* type, const char* key = "")
    {
        Zorv::Notification().ParseNotification(
            Json::Object{{"ID", id}, {"type", type}, {"gameKey", key}, {"fromUser", Player(id)}});
    }
    static void Invite(int id, const char* key)
    {
        ZorvGameInviteData invite;
        invite.Parse(Json::Object{{"ID", id}, {"Key", key}, {"fromUser", Player(id)}});
        Zorv::Invites().SetGameInvites({invite});
    }
    // Who is seen after a moment, or nobody.
    static std::string Shown()
    {
        // Gives a waiting question time to appear and one that no longer fits time to close.
        // Another popup in front counts as nobody.
        Loop::RunFor(1.5);
        const bool isOpen =
            Popup().isOpen() && Popup().CurrentContentType() == OverlayPopup::ContentType::FriendMessage;
        return isOpen ? Popup().Self().Find("friendsMessage/txtName")->Get<Label>()->VisibleText() : "";
    }
    static void Answer(bool yes)
    {
        // Needs an open question, as the button that is found is used without a check.
        Click(*Popup().Self().Find(yes ? "friendsMessage/btnOk" : "friendsMessage/btnNo"));
        Loop::RunFor(1);
    }

    std::vector<std::string> calls, joined;
    std::vector<DServerApi::Result> results;
};
} // namespace

TEST_F(NoticesTest, MatchesAreInterruptedByInvitationsOnlyAndOnlineMatchesByNothing)
{
    Config::SetSetupGameType(eGameSetupType::friendsJoin);
    GoTo(eState::game);
    Notify(2, "friend");
    Notify(3, "invite", "G3");
    Invite(3, "G3");
    EXPECT_EQ(Shown(), "");
    // Nothing but the kind of match changes, and the invitation comes up ahead of the friend
    // request that arrived before it.
    Config::SetSetupGameType(eGameSetupType::localSingle);
    EXPECT_EQ(Shown(), "Player 3");
    Answer(false);
    EXPECT_EQ(calls.back(), R"(GameInviteDecline {"key":"G3"})");
    EXPECT_EQ(Shown(), ""); // the friend waits for the end of the match
    NotificationManager::isJoining = [] { return true; };
    GoTo(eState::home);
    EXPECT_EQ(Shown(), ""); // or of the one that comes next
    NotificationManager::isJoining = nullptr;
    EXPECT_EQ(Shown(), "Player 2");
    Answer(true);
    EXPECT_EQ(calls.back(), R"(FriendsAdd {"user":2})");
    // The call fails here, which must not bring the answered question back.
    results.back()(nullptr, UNKNOWN_ERROR); // the next one waits for it
    EXPECT_EQ(Shown(), "");
}

TEST_F(NoticesTest, AQuestionLeftOpenIsNotTakenAlongIntoAMatch)
{
    Notify(2, "friend");
    EXPECT_EQ(Shown(), "Player 2");
    Config::SetSetupGameType(eGameSetupType::localSingle);
    GoTo(eState::game);
    EXPECT_EQ(Shown(), "");
    Invite(3, "G3");
    Notify(3, "invite", "G3");
    EXPECT_EQ(Shown(), "Player 3");
    // The question is open when the match becomes one with others, and it has to close without an
    // answer.
    Config::SetSetupGameType(eGameSetupType::friendsJoin);
    EXPECT_EQ(Shown(), "");

    // After a match with others nobody is asked to one that is over.
    Invite(4, "G4");
    Notify(4, "invite", "G4");
    EXPECT_EQ(Shown(), "");
    Loop::RunFor(10);
    GoTo(eState::home);
    EXPECT_EQ(calls.back(), "GameGetInvites {}");
    const Json none = Json::Object{{"results", Json::List()}};
    // Invite has put G4 in the list, but coming home asks the backend again. Its empty answer
    // takes the invitation away, and the waiting notice goes with it.
    results.back()(&none, SUCCESS);
    EXPECT_EQ(Shown(), "");
}

// Else two friends who invite each other would wait for ever.
TEST_F(NoticesTest, WhoIsAloneInAMatchForFriendsHearsOfInvitations)
{
    int count = 1;
    NotificationManager::countInOwnLobby = [&] { return count; };
    NotificationManager::isJoining = [] { return true; };
    auto invite = [](int id, const char* key) {
        Invite(id, key);
        Notify(id, "invite", key);
    };
    invite(2, "G2");
    EXPECT_EQ(Shown(), "Player 2");
    // Somebody joining the lobby closes the open question, and the next invitation waits until the
    // player is alone again.
    count = 2;
    EXPECT_EQ(Shown(), "") << "the friend has come";
    invite(3, "G3");
    EXPECT_EQ(Shown(), "");
    count = 1;
    EXPECT_EQ(Shown(), "Player 3");
    // Joining waits a while after the yes. Four seconds pass here, one in Answer and three after
    // it, without a join; then the friend arrives and the plan is dropped. Below, seven
    // undisturbed seconds are enough for G4.
    Answer(true);
    Loop::RunFor(3);
    count = 2; // the friend has agreed, too, and was the one to go
    Loop::RunFor(5);
    EXPECT_THAT(joined, ElementsAre());
    count = 1;
    invite(4, "G4");
    EXPECT_EQ(Shown(), "Player 4");
    Answer(true);
    Loop::RunFor(6);
    EXPECT_THAT(joined, ElementsAre("G4"));
}

TEST_F(NoticesTest, AnInvitationLeadsOutOfAMatchWhenThePlayerAgreesTwice)
{
    struct Dialog : OverlayModule {
        int BackKeyOrder() const override { return 1; }
        void Close() override { wasClosed = true; }
        bool wasClosed = false;
    };
    Dialog* dialogs[2];
    for (Dialog*& dialog : dialogs) {
        dialog = &Object::New("dialog", &Overlay().Self()).Add<Dialog>();
        Overlay().AddModule(dialog);
        // The first dialog is open and the second isn't, to tell whether leaving the match closes
        // just what is open.
        dialog->Self().SetActive(dialog == dialogs[0]);
    }
    Config::SetSetupGameType(eGameSetupType::localSingle);
    GoTo(eState::game);
    // The first round cancels at the second question and the second agrees, so joined holds 0 and
    // then 1 entry. The ids differ so that the second notice is a new one.
    for (bool agrees : {false, true}) {
        Invite(agrees ? 5 : 4, "G");
        Notify(agrees ? 5 : 4, "invite", "G");
        EXPECT_NE(Shown(), "");
        Answer(true);
        Loop::RunFor(2);
        EXPECT_EQ(Popup().CopyID(), "popup_gameExitGame");
        Click(*Popup().Self().Find(agrees ? "buttons/btnOk" : "buttons/btnCancel"));
        Loop::RunFor(1);
        EXPECT_EQ(joined.size(), agrees);
    }
    EXPECT_TRUE(dialogs[0]->wasClosed);
    EXPECT_FALSE(dialogs[1]->wasClosed); // it wasn't open
}

// What comes between never keeps later notices away.
TEST_F(NoticesTest, NothingHoldsUpTheNextNotice)
{
    Zorv::Notification().ParseNotification(Json::Object{{"ID", 1}, {"type", "friend"}}); // of nobody
    Notify(2, "friend");
    Notify(3, "friend");
    EXPECT_EQ(Shown(), "Player 2");
    // Another popup takes the place of the question about player 2. That question is gone for
    // good, and player 3 is next once the popup is confirmed.
    Popup().Open(OverlayPopup::Type::Attention, true, false, {}, UICopy::Row("popup_quitApp")); // in its place
    Loop::RunFor(1);
    Popup().OnClickOk();
    EXPECT_EQ(Shown(), "Player 3");
    Popup().Close(); // without an answer
    Notify(4, "invite", "G4");
    Loop::RunFor(0.6); // its invitation isn't here yet
    EXPECT_EQ(calls.back(), "GameGetInvites {}");
    // The invitation arrives while a different popup is in front, so the notice has to outlast
    // both the wait for its data and the wait for the screen.
    Popup().Open(OverlayPopup::Type::Attention, true, false, {}, UICopy::Row("popup_quitApp"));
    Invite(4, "G4");
    Loop::RunFor(5);
    Popup().OnClickOk();
    EXPECT_EQ(Shown(), "Player 4");
}

TEST_F(NoticesTest, LinksLeadToFriendsAndMatches)
{
    const std::string before = "https://example.com/en";
    Zorv::Friends().SetFriends({ZorvPlayerData(Json(Json::Object{{"userID", 7}, {"userRef", "OLD"}}))});
    const struct {
        std::string link, asks, joins;
    } cases[] = {{"/invite/ABC", R"(StatsUser {"userref":"ABC"})", ""},
                 {"/INVITE/ABC/", R"(StatsUser {"userref":"ABC"})", ""},
                 {"/\u023a\u023a\u023a\u023a/invite/A", R"(StatsUser {"userref":"A"})", ""}, // longer in small letters
                 {"/invite/OLD", "", ""},                                                    // a friend already
                 {"/invite/ABC/G1", "", "G1"},
                 {"/invite/ABC/G1/more", "", ""},
                 {"/invite/", "", ""},
                 {"/news", "", ""}};
    // The path is matched without regard to case, and a slash at its end is ignored. One part
    // after invite asks for that player, two lead straight to the match, and more or none do
    // nothing. The odd letters take two bytes each but three in lower case, so a position found in
    // a lowered copy would be four bytes off in the link itself.
    for (const auto& [link, asks, joins] : cases) {
        calls.clear(), results.clear(), joined.clear();
        NotificationManager::Instance().ProcessDeeplink(before + link);
        EXPECT_EQ(calls, asks.empty() ? std::vector<std::string>{} : std::vector{asks}) << link;
        EXPECT_EQ(joined, joins.empty() ? std::vector<std::string>{} : std::vector{joins}) << link;
    }
    NotificationManager::Instance().ProcessDeeplink(before + "/invite/ABC");
    const Json player = Json::Read(Player(8)), isAsked = Json::Object{{"status", "OK"}, {"statusID", 3}};
    // The callback makes the next call, which adds to results. Emptying the vector first keeps the
    // running function in a temporary, where the growing vector can't move it.
    std::exchange(results, {}).back()(&player, SUCCESS);
    EXPECT_EQ(calls.back(), R"(FriendsAdd {"userref":"ABC"})");
    // Somebody who isn't a friend yet is shown once the backend has accepted the request, under
    // the name from the first reply.
    results.back()(&isAsked, SUCCESS);
    EXPECT_EQ(Shown(), "Player 8");

    NotificationManager::Instance().ProcessDeeplink(before + "/invite/XYZ"); // whose answer never comes
    // No reply is given at all, so the wait has to end by itself with an error popup within 40
    // seconds.
    Loop::RunFor(40);
    EXPECT_EQ(Popup().CopyID(), "friends_deeplinkAddFriendError");
}

// The link with which a phone opened the game counts once.
TEST_F(NoticesTest, TheGameFollowsTheLinkThatOpenedIt)
{
    struct Phone : AndroidPlugin {
        std::string intent = R"({"action":"android.intent.action.VIEW","data":"https://example.com/en/invite/A/G1"})";
        // Answers the launch intent with the same link each time and every other method with an
        // empty value, so it is up to the game to notice that it has followed the link already.
        Json Call(std::string_view, std::string_view method, const Json::List&, const PopupCallback*) override
        {
            return method == "GetLaunchIntent" ? Json(intent) : Json();
        }
    } phone;
    AndroidPlugin::Set(&phone);
    Platform::Init(*Platform::Profile("android"));
    NotificationManager& notices = NotificationManager::Instance();
    // The second round gains focus with the same intent, and the list must still hold a single G1.
    for (int i = 0; i < 2; ++i) {
        notices.Focused(true);
        Loop::RunFor(2);
        EXPECT_THAT(joined, ElementsAre("G1"));
    }
    // Focus comes, goes and comes back with no loop step between, so a startup check may be broken
    // off before it has done anything. It still has to finish afterwards.
    for (bool isFocused : {true, false, true}) notices.Focused(isFocused);
    Loop::RunFor(2);
    EXPECT_TRUE(notices.HasCheckedStartup()); // else no notice came up until home is entered again
    // The phone is a local variable, so it is taken out before it goes.
    AndroidPlugin::Set(nullptr);
}
