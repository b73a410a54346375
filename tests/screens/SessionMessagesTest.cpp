/*
 * Holds back the calls to the backend and answers them with chosen errors or records, then checks
 * popup, screen and account state. The carrier set in SetUp queues each call with its callback; a
 * test starts an operation and releases it through Answer, which also runs the loop so that
 * messages can appear. Some tests skip the calls and hand an error straight to the session, the
 * messages or the refusal event. User and carrier are global, so TearDown takes both away again.
 */
#include "screens/SessionMessages.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/calls/Server.h"
#include "backend/inventory/ZorvCustomization.h"
#include "backend/matches/GameSession.h"
#include "core/ZorvErrorCode.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "match/MatchHost.h"
#include "ui/ScreenFixture.h"

// What players see when the backend answers as the test says.
class SessionMessagesTest : public ScreenFixture {
protected:
    void SetUp() override
    {
        ScreenFixture::SetUp();
        GameData::FindReferences();
        MatchHost::Init();
        Zorv::InitializeModules();
        Zorv::SetUserID(7);
        SessionMessages::Listen();
        GoTo(eState::settings);
        // Comes last in the setup, so calls made by the steps above don't end up in the queue in
        // front of those a test waits for.
        DServerApi::SetCarrier([this](const DServerApi& operation, Json::Object, DServerApi::Result answer) {
            calls.emplace_back(operation.id, std::move(answer));
        });
    }
    void TearDown() override
    {
        // The carrier captures this fixture and must not outlive it.
        DServerApi::SetCarrier({});
        Zorv::ResetUserAndProgress();
        ScreenFixture::TearDown();
    }
    // Takes the oldest call and empties the whole queue before the callback runs. Calls that the
    // answer itself causes therefore land in a fresh queue for the next Answer: a GameJoin
    // answered with 620 is followed by SessionLogout. Any other call that was waiting is dropped.
    void Answer(const char* operation, int error, const Json* data = nullptr)
    {
        ASSERT_FALSE(calls.empty());
        auto [id, answer] = std::exchange(calls, {}).front();
        EXPECT_EQ(id, operation);
        answer(data, error);
        Loop::RunFor(1);
    }

    std::vector<std::pair<std::string, DServerApi::Result>> calls;
    GameSession session;
};

TEST_F(SessionMessagesTest, TellWhyAMatchCantBePlayed)
{
    // The text depends on the role as well as the code: for HOST_REMOVED_FROM_GAME the host reads
    // error_invalidGame, the others popup_gameHostRemovedFromGame. Code 1 shows what each side
    // reads when there is no special text.
    struct Case {
        int error;
        bool isHost;
        const char* text;
    };
    for (auto [error, isHost, text] : {
             Case{OTHER_RANK_TOO_LOW, true, "popup_gameCanceled_otherRankRequirement"},
             {OTHER_DUPLICATED_USER_DETECTED_1, true, "popup_gameCanceled_otherDuplicatedUser"},
             {HOST_REMOVED_FROM_GAME, true, "error_invalidGame"},
             {HOST_REMOVED_FROM_GAME, false, "popup_gameHostRemovedFromGame"},
             {FAILED_TO_READY, false, "popup_gamePlayerNotConfirmed"},
             {620, true, "error_userBanned"},
             {622, true, "error_userSuspended"},
             {1, true, "error_invalidGame"},
             {1, false, "popup_gameHostLeftBeforeStart"},
         }) {
        session.HandleError(error, isHost);
        Loop::RunFor(1);
        EXPECT_TRUE(Popup().IsOpen());
        EXPECT_EQ(Popup().CopyID(), text) << error;
        Popup().Close();
        Loop::RunFor(1);
    }
}

// Alone one can play without it.
TEST_F(SessionMessagesTest, WhoWantsToMeetOthersReadsThatTheServerIsOutOfReach)
{
    // By default this failure is passed over in silence; the second argument, true, makes it a
    // popup.
    SessionMessages::TellFailure(FIRST_SESSION_INIT_REQUIRED);
    EXPECT_FALSE(Popup().IsOpen());
    expectedLines = {"The server can't be reached"};
    SessionMessages::TellFailure(FIRST_SESSION_INIT_REQUIRED, true);
    EXPECT_TRUE(Popup().IsOpen());
}

// As by a new password. Another answer about nobody tells nothing new.
TEST_F(SessionMessagesTest, WhoseSessionEndsElsewhereIsAskedWhoPlays)
{
    // The fixture has logged in user 7, so ID 0 ends that session and leads to the age screen.
    // When the same answer comes again the ID is 0 already, and the player stays in the settings.
    const Json nobody(Json::Object{{"userID", 0}, {"newsUnread", 2}});
    Zorv::RefreshUserInfo({});
    Answer("SessionWhoAmI", SUCCESS, &nobody);
    EXPECT_EQ(Now(), eState::age);
    GoTo(eState::settings);
    Zorv::RefreshUserInfo({});
    Answer("SessionWhoAmI", SUCCESS, &nobody);
    EXPECT_EQ(Now(), eState::settings);
}

TEST_F(SessionMessagesTest, WhoIsLoggedOutByAMatchIsAskedWhoPlays)
{
    session.Join(0, "room", false, {}, {});
    Answer("GameJoin", 620);
    EXPECT_EQ(Popup().CopyID(), "error_userBanned");
    // The player is logged out as soon as the refusal arrives, but the screen changes only once
    // SessionLogout has been answered, which leaves the popup on the settings screen until then.
    EXPECT_FALSE(Zorv::IsLoggedIn());
    EXPECT_EQ(Now(), eState::settings);
    Answer("SessionLogout", SUCCESS);
    EXPECT_EQ(Now(), eState::age);
}

TEST_F(SessionMessagesTest, AMissingAgeIsAskedForAndKept)
{
    // An age of -1 counts as missing and leads to the age screen. The other record carries an age
    // that differs from what the player is about to enter.
    const Json account = Json::Read(R"({"userID": 7, "age": -1})"), older = Json::Read(R"({"userID": 7, "age": 40})");
    Zorv::RefreshUserInfo({});
    Answer("SessionWhoAmI", SUCCESS, &account);
    EXPECT_EQ(Now(), eState::age);
    Zorv::SetAge(22); // as the player says just now
    Zorv::RefreshUserInfo({});
    Answer("SessionWhoAmI", SUCCESS, &older);
    // The 40 from the backend doesn't overwrite the 22 just entered on the age screen. After going
    // home the same record is accepted.
    EXPECT_EQ(Zorv::Age(), 22);
    GoTo(eState::home);
    Zorv::RefreshUserInfo({});
    Answer("SessionWhoAmI", SUCCESS, &older);
    EXPECT_EQ(Zorv::Age(), 40);
}

TEST_F(SessionMessagesTest, TheWholeProgramIsConcerned)
{
    GoTo(eState::game);
    // The same refusal is raised twice: during a match it changes nothing, at home it leads to the
    // screen that asks for an update.
    Server::Refused.Raise(APP_NEEDS_UPDATING);
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::game) << "a match goes on";
    GoTo(eState::home);
    // Reports the error to the screen first, so that the refusal has to clear away any popup this
    // opens.
    UIManager::current->HandleError(LOG_IN_REQUIRED_1); // as whoever called does first
    Server::Refused.Raise(LOG_IN_REQUIRED_1);
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::age);
    EXPECT_FALSE(Popup().IsOpen()) << "nobody needs to read that this failed";
    GoTo(eState::home);
    Server::Refused.Raise(APP_NEEDS_UPDATING);
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::updateRequired);
}

TEST_F(SessionMessagesTest, TheAccountAndItsLooksTellWhatFails)
{
    ZorvUserAccount& account = Zorv::User().Account();
    int result = 0;
    // The callback gets ACCOUNT_SERVER_ERROR, not the raw 99, and the spinner stays open until the
    // answer is there.
    account.ForgotPassword([&](int error) { result = error; }, "ann@example.org");
    EXPECT_TRUE(Overlay().Spinner()->IsOpen());
    Answer("ProfileResetPassword", 99);
    EXPECT_FALSE(Overlay().Spinner()->IsOpen());
    EXPECT_EQ(result, ACCOUNT_SERVER_ERROR);
    EXPECT_EQ(Popup().CopyID(), "error_unhandled");
    Popup().Close();
    Loop::RunFor(1);
    Zorv::Customization().Save(ZorvCustomization::CategoryType::Dice, "dice");
    Answer("ProfileSetCustomisation", 99);
    // Takes the expected ID from the translation table, so a renamed row doesn't break the check.
    EXPECT_EQ(Popup().CopyID(), TranslationData::error().customization_generic()->id);
}
