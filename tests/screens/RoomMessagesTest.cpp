/*
 * Raises network events and backend error codes by hand and checks on which screen the player ends
 * up and which popup copy ID is open there. The fixture sets up the match host and the network and
 * lets the room messages listen; a case then goes to a screen, triggers a failure and leaves the
 * comparing to Expect. One test goes further: it gives NetworkManager a fake relay line and the
 * backend a fake carrier, so that joining runs its course on scripted answers. Setup type, last
 * online game and match state are global, so the tests set what they depend on before they raise
 * anything.
 */
#include "screens/RoomMessages.h"
#include "backend/Zorv.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "data/DServerApi.h"
#include "match/GameManager.h"
#include "match/MatchHost.h"
#include "network/room/Network.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "network/room/RoomWatch.h"
#include "ui/ScreenFixture.h"
#include <fmt/format.h>

// What players see when they don't get into a room.
class RoomMessagesTest : public ScreenFixture {
protected:
    void SetUp() override
    {
        ScreenFixture::SetUp();
        MatchHost::Init();
        Network::Initialize();
        RoomMessages::Listen();
    }
    // The loop runs before the check so that a change of screen or a popup can take effect. A
    // closed popup counts as the empty text, so passing "" asserts that the player is told
    // nothing. Closing the popup and running the loop again keeps it from passing for the message
    // of the next case.
    void Expect(eState screen, std::string_view text)
    {
        Loop::RunFor(1);
        EXPECT_EQ(Now(), screen);
        EXPECT_EQ(Popup().IsOpen() ? Popup().CopyID() : "", text);
        Popup().Close();
        Loop::RunFor(1);
    }
};

TEST_F(RoomMessagesTest, LeadOutOfARoomThatCantBeJoined)
{
    // Each code is tried three times: from the list itself, from the setup screen, and while the
    // setup screen is still on its way. All three have to end in the list with the same text.
    const struct {
        int code;
        const char* text;
    } cases[] = {
        {NetworkEvents::GameDoesNotExist, "error_gameNotAvailable"},
        {NetworkEvents::GameClosed, "error_gameNotAvailable"},
        {NetworkEvents::GameFull, "popup_gameFull_Photon"},
        {1, "popup_gameJoinInviteGameNotExisting"},
    };
    for (const auto& [code, text] : cases) {
        GoTo(eState::multiplayerGames);
        // Stored before the failure, so that the check after the event shows that a failed join
        // makes the remembered room invalid.
        Settings::StoreLastOnlineGame("room");
        NetworkEvents::OnJoinFailed.Raise(code);
        EXPECT_FALSE(Settings::IsLastOnlineGameValid());
        Expect(eState::multiplayerGames, text);

        GoTo(eState::settingsPlayers);
        NetworkEvents::OnJoinFailed.Raise(code);
        Expect(eState::multiplayerGames, text);

        UIManager::Goto(eState::settingsPlayers); // the answer comes before that screen does
        NetworkEvents::OnJoinFailed.Raise(code);
        Expect(eState::multiplayerGames, text);
    }
}

TEST_F(RoomMessagesTest, WhoseMatchIsGoneHearsItInsteadOfWaiting)
{
    GoTo(eState::game);
    // The reconnecting popup is already open when the refusal comes, so the new text has to take
    // its place.
    Popup().Open(OverlayPopup::Type::Attention, false, true, {}, UICopy::Row("popup_gameDroppedOutReconnectingPopup"));
    NetworkEvents::OnJoinFailed.Raise(NetworkEvents::GameClosed);
    // Now() is evaluated as an argument, before Expect runs the loop, so this also asserts that
    // the screen doesn't change while the loop runs.
    Expect(Now(), "popup_gameAlreadyClosed");
}

TEST_F(RoomMessagesTest, WhoIsBackFirstWaitsForTheOthersWhileTheMatchGoesOn)
{
    // Swallows whatever the client sends; the test plays the other end itself by calling Received
    // on the listener.
    struct Line : RelayLine {
        void Send(std::string) override {}
    };
    // Not owned, and null until NetworkManager has called the factory below, so no message can be
    // fed in before that.
    RelayLine::Listener* game = nullptr;
    NetworkManager::Init("zorv", [&](RelayLine::Listener& listener) {
        game = &listener;
        return std::make_unique<Line>();
    });
    Zorv::InitializeModules();
    Config::SetServer("127.0.0.1:1");
    Settings::SetUserID(7);
    Settings::SetSession("7");
    // It may have been played on, or to its end, since home has asked.
    const std::string match = R"("gameData":{"setup":["s"],"update":["newest","t"]}})";
    // The carrier captures these two by reference, so each row changes the next answer by
    // assigning them. A record ends with a comma and is completed by match, which brings the
    // closing brace; neither is valid JSON alone.
    std::string record;
    int error = SUCCESS;
    // Calls other than GameStatus get no answer at all. The reply is a local, so its pointer is
    // good only while result runs, and an empty record is passed on as null with whatever error
    // the row sets.
    DServerApi::SetCarrier([&](const DServerApi& call, Json::Object, DServerApi::Result result) {
        if (call.id != "GameStatus") return;
        const Json reply = record.empty() ? Json() : Json::Read(record + match);
        result(record.empty() ? nullptr : &reply, error);
    });
    // The text known stands for the match state held from before, and others is put in front of
    // the player's own entry in the member list, which is why it ends with a comma.
    const struct {
        const char *record, *text;
        bool isPlayedOn;
        int error = SUCCESS;
        const char *known = "old", *others = "";
    } cases[] = {{R"({"started":1,"isInProgress":1,)", "", true},
                 {R"({"started":1,"isInProgress":1,)", "", true, SUCCESS, "", R"({"number":4},)"}, // home didn't ask
                 // Who is there may go before they tell anything.
                 {R"({"started":1,"isInProgress":1,)", "", true, SUCCESS, "old", R"({"number":4},)"},
                 {R"({"started":1,"completed":1,)", "popup_gameAlreadyClosed", false},
                 {"", "", false, CALL_ERROR_NORESPONSE},
                 {"", "", true}}; // an answer without content
    for (const auto& row : cases) {
        GoTo(eState::multiplayerGames);
        // Starts from a state that is out of date, so that the check below can tell whether the
        // record fetched while joining has replaced it.
        GameManager::gameStateSetup = GameManager::gameStatePlayers = row.known;
        record = row.record;
        error = row.error;
        // Has to succeed before game is used, since the listener is handed over only when a line
        // is made.
        ASSERT_TRUE(NetworkManager::Connect());
        game->Received(R"({"do":"hello"})");
        NetworkManager::Join(true, NetworkManager::eHostType::others, "room", false);
        // Doubled braces are literal ones for fmt. With the others of the third row the list reads
        // [{"number":4},{"number":5}], and in each row the joining player, 5, is named as host.
        game->Received(
            fmt::format(R"({{"do":"joined","room":"room","me":5,"host":5,"members":[{}{{"number":5}}]}})", row.others));
        // A completed match and a missing response both lead out of the room, whereas a successful
        // answer without content lets the player stay.
        EXPECT_EQ(NetworkManager::isJoined(), row.isPlayedOn);
        // The first character tells whether the row has a record. Even the completed match leaves
        // "newest" behind, although the player isn't let in.
        EXPECT_EQ(GameManager::gameStatePlayers, *row.record ? "newest" : "old");
        Expect(eState::multiplayerGames, row.text);
        NetworkManager::Disconnect();
        Loop::RunFor(1);
    }
    // The carrier and the line factory hold references to locals of this test, so both must be
    // replaced before it returns.
    DServerApi::SetCarrier({});
    NetworkManager::Init("", nullptr);
    Config::Init();
    GameManager::Init();
}

TEST_F(RoomMessagesTest, TellWhatTheBackendRefuses)
{
    // The same code can read differently for who joins and who hosts: 620 and 622 name the reason
    // to both, while the other rows give the host one common text.
    const struct {
        int error;
        const char *joining, *hosting;
    } cases[] = {
        {620, "error_userBanned", "error_userBanned"},
        {622, "error_userSuspended", "error_userSuspended"},
        {GAME_NOT_OPEN, "error_invalidGame", "popup_onlineServerErrorCreate"},
        {OTHER_SUSPECTER_COLLUDER, "popup_gameNotForYou", "popup_onlineServerErrorCreate"},
        {STEAM_ACCOUNT_BANNED, "popup_gameJoin_steamBanned", "popup_onlineServerErrorCreate"},
        {99, "popup_onlineServerErrorJoin", "popup_onlineServerErrorCreate"},
    };
    for (const auto& [error, joining, hosting] : cases) {
        GoTo(eState::multiplayerGames);
        RoomWatch::OnErrorCreateServerSessionJoin(error);
        Expect(eState::multiplayerGames, joining);
        GoTo(eState::settingsPlayers);
        RoomWatch::OnErrorCreateServerSessionJoin(error);
        Expect(eState::multiplayerGames, joining);
        UIManager::Goto(eState::settingsPlayers);
        RoomWatch::OnErrorCreateServerSessionCreate(error);
        Expect(eState::multiplayerGames, hosting);
    }
    // This code leads to the age screen instead of the list.
    RoomWatch::OnErrorCreateServerSessionJoin(2074);
    Expect(eState::age, "error_invalidGame");
    // At home nobody waits for a room any more: 99, which opens a popup in the loop above, shows
    // nothing here.
    GoTo(eState::home);
    RoomWatch::OnErrorCreateServerSessionJoin(99);
    Expect(eState::home, "");
}

TEST_F(RoomMessagesTest, TheListFollowsALobbyThatIsGone)
{
    // Shows that leaving a room means nothing to a player who is at home; only from the setup
    // screen does it lead to the list with a message.
    GoTo(eState::home);
    NetworkEvents::OnRoomLeft.Raise();
    Expect(eState::home, "");
    GoTo(eState::settingsPlayers);
    Config::SetSetupGameType(eGameSetupType::onlineHost);
    NetworkEvents::OnRoomLeft.Raise();
    Expect(eState::multiplayerGames, "popup_gameClosedHostHasNoInternet");
    GoTo(eState::settingsPlayers);
    UIManager::Goto(eState::home); // by the player's own wish
    NetworkEvents::OnRoomLeft.Raise();
    Expect(eState::home, "");
    UIManager::Goto(eState::settingsPlayers); // the line breaks before its room is there
    NetworkEvents::OnConnectionFailed.Raise();
    Expect(eState::multiplayerGames, "popup_gameClosedHostHasNoInternet");
}

// The backend has no answer for the same reason for which the line breaks: both lead out of the room.
TEST_F(RoomMessagesTest, WhoLosesTheLineWhileJoiningIsBackInTheListOnce)
{
    Config::SetSetupGameType(eGameSetupType::friendsJoin);
    // Both failures are raised without running the loop in between, once in each order, so the
    // second meets a change of screen that is still under way. Only the final screen is checked,
    // after a longer run.
    for (bool isRefusedFirst : {true, false}) {
        GoTo(eState::multiplayerGames);
        UIManager::Goto(eState::settingsPlayers);
        if (isRefusedFirst) RoomWatch::OnErrorCreateServerSessionJoin(CALL_ERROR_NORESPONSE);
        NetworkEvents::OnConnectionFailed.Raise();
        if (!isRefusedFirst) RoomWatch::OnErrorCreateServerSessionJoin(CALL_ERROR_NORESPONSE);
        Loop::RunFor(3);
        EXPECT_EQ(Now(), eState::multiplayerGames);
    }
}
