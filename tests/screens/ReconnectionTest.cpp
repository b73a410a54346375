#include "MatchScreenFixture.h"
#include "backend/Zorv.h"
#include "core/ZorvErrorCode.h"
#include "core/settings/Settings.h"
#include "data/DServerApi.h"
#include "map/BoardModules.h"
#include "map/GameUnits.h"
#include "map/MapDisplay.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchSession.h"
#include "match/players/Player.h"
#include "match/state/GameState.h"
#include "network/NetworkScreens.h"
#include "network/room/NetworkEvents.h"
#include "network/room/NetworkManager.h"
#include "screens/OnlineMatchScreens.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/game/end/GameEndScreen.h"
#include "screens/lobby/AutoConnect.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIHost.h"
#include <fmt/format.h>

static void Deal()
{
    GameManager::Seats seats;
    for (const char* name : {"Anna", "Ben"}) seats.push_back(std::make_unique<Player>(name));
    ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
}

class ReconnectionTest : public MatchScreenFixture {
protected:
    void TearDown() override
    {
        NetworkScreens::Set(nullptr);
        UIHost::Set(nullptr);
        MatchScreenFixture::TearDown();
    }
    void EnterMatch(bool isSpectator = false)
    {
        Config::SetSetupGameType(eGameSetupType::onlineJoin);
        Deal();
        GameManager::game()->devicePlayer()->isSpectator = isSpectator;
        UIManager::Goto(BaseScreen::eState::game);
        Wait(2);
    }
};

// On the screen of the end nobody notices that the line breaks.
TEST_F(ReconnectionTest, WhoGoesOnToWatchWithoutALineFindsBack)
{
    EnterMatch(true);
    EXPECT_EQ(UIManager::overlay()->Popup()->CopyID(), "popup_gameDroppedOutReconnectingPopup");
}

// The line breaks while a new match is still opening.
TEST_F(ReconnectionTest, WhoseMatchCantBeginWithoutALineHearsSo)
{
    OnlineMatchScreens::Listen();
    EnterMatch();
    Wait(15);
    EXPECT_EQ(UIManager::overlay()->Popup()->CopyID(), "popup_gameClosedHostHasNoInternet");
}

// The line breaks while the match is still opening.
TEST_F(ReconnectionTest, WhoComesBackWithoutALineLooksForItAgain)
{
    ::Settings::StoreLastOnlineGame("room");
    EnterMatch();
    EXPECT_EQ(UIManager::overlay()->Popup()->CopyID(), "popup_gameDroppedOutReconnectingPopup");
}

// The server is asked how the match stands, and its answer is lost with the line, which nobody may have noticed yet. Or
// the line comes back only when the player is asked whether to go on looking.
TEST_F(ReconnectionTest, WhoseLineBreaksAgainStaysInTheMatch)
{
    EnterMatch();
    ::Settings::StoreLastOnlineGame("room");
    const auto ask = [] { UIManager::current->Reconnect_Succeeded(); };
    const auto lose = [] { NetworkEvents::OnConnectionFailed.Raise(); };
    const auto giveUp = [] { AutoConnect::OnTimedOut.Raise(); };
    const std::vector<std::function<void()>> stories[] = {{ask}, {lose, ask, lose}, {lose, giveUp, lose}};
    for (const auto& story : stories) {
        for (const auto& happen : story) happen();
        Wait(2);
        EXPECT_EQ(UIManager::current->State(), BaseScreen::eState::game);
        EXPECT_TRUE(GameManager::game());
        EXPECT_TRUE(UIManager::overlay()->Popup()->IsOpen());
        EXPECT_EQ(UIManager::overlay()->Popup()->CopyID(), "popup_gameDroppedOutReconnectingPopup");
        EXPECT_FALSE(UIManager::overlay()->Spinner()->TakesInput()) << "the popup's button can't be clicked";
    }
}

TEST_F(ReconnectionTest, WhoIsBackInTheMatchPlaysOn)
{
    EnterMatch();
    OnlineMatchScreens::Listen();
    GameManager::gameStateSetup = GameState::setup();
    GameManager::gameStatePlayers = GameState::players();
    GameManager::gameStateSelection = GameState::selection();
    // The troops of a battle that was won meanwhile wait for the end of an announcement.
    GameUnits& units = *BoardModules::units;
    Territory* lands[] = {MapManager::Map()->Territories()[0], MapManager::Map()->Territories()[1]};
    units.Register(*UICopy::Row("ui_game_units_titleDeploy"), 1, 2, false, [](int, auto, bool) {}, lands);
    units.isPostponendAfterAnnoucement = true;
    MatchHost::Announcements().AddQueue(MatchAnnouncements::Type::cardsSeized, GameManager::players[0], {}, 1);
    UIManager::current->BaseScreen::Reconnect_Succeeded(); // the server says that the match still runs
    Wait(2);
    EXPECT_FALSE(UIManager::overlay()->Spinner()->TakesInput());
    EXPECT_FALSE(GameManager::isPaused());
    EXPECT_FALSE(units.isOpen());
    EXPECT_FALSE(Screen().Announcement()->HasAny()) << "no troops can be placed while one waits";
}

// Else land that is chosen would wait for the end of what nobody sees, until the time is up.
TEST_F(ReconnectionTest, NoAnnouncementFromBeforeWaitsForWhoIsBack)
{
    EnterMatch();
    OnlineMatchScreens::Listen();
    GameManager::gameStateSetup = GameState::setup();
    GameManager::gameStatePlayers = GameState::players();
    GameManager::gameStateSelection = GameState::selection();
    UIManager::overlay()->Popup()->Close();
    GameAnnouncement& announcement = *Screen().Announcement();
    announcement.Reset();
    for (auto type : {GameAnnouncementCall::eType::phaseChange, GameAnnouncementCall::eType::defeated})
        announcement.AddQueue({.type = type, .player = *GameManager::players[1]});
    ASSERT_TRUE(announcement.CheckQueue());
    UIManager::current->BaseScreen::Reconnect_Succeeded();
    Wait(8);
    EXPECT_FALSE(announcement.HasAny());
}

// Else the next match on this device would be written into the record of that one.
TEST_F(ReconnectionTest, WhoFindsNoWayBackCanBeginAnotherMatch)
{
    EnterMatch();
    ::Settings::ClearLastOnlineGame();
    MatchHost::Session().isJoined = MatchHost::Session().isStarted = true;
    UIManager::current->Reconnect_Succeeded();
    Wait(2);
    EXPECT_FALSE(GameManager::game());
    EXPECT_FALSE(MatchHost::Session().isStarted);
}

// A match of this player, an AI player and Ben, who is away, in a room.
class NewHostTest : public ReconnectionTest {
protected:
    void SetUp() override
    {
        ReconnectionTest::SetUp();
        BuildScreens({"game/screen", "game/end"}, {"game/battleLog"});
        Zorv::InitializeModules();
        Config::SetServer("127.0.0.1:1");
        Config::SetSetupGameType(eGameSetupType::onlineJoin);
        Settings::SetUserID(7);
        Settings::SetSession("7");
        AI::SetMaker([](AI::Type type, Player& player, AI::Difficulty difficulty, AI::Persona) {
            return std::make_unique<Mind>(type, player, difficulty);
        });
        NetworkManager::Init("zorv", [this](RelayLine::Listener& listener) {
            server = &listener;
            return std::make_unique<Line>();
        });
        ASSERT_TRUE(NetworkManager::Connect());
        server->Received(R"({"do":"hello"})");
        NetworkManager::Join(false, NetworkManager::eHostType::automatch, "room", false);
        server->Received(R"({"do":"joined","room":"room","me":5,"host":4,"members":[{"number":4},{"number":5}]})");
        GameManager::Seats seats;
        for (const char* name : {"Anna", "Bot", "Ben"}) seats.push_back(std::make_unique<Player>(name));
        seats[0]->userId = 7;
        seats[2]->userId = 8;
        seats[1]->SetupAI(AI::Type::classic, AI::Difficulty::easy, AI::Persona::none);
        ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
        GameManager::game()->SetPlayer(GameManager::players[1], false);
        GameManager::game()->SetMode(GameControl::eMode::combat);
        moves = 0;
    }
    void TearDown() override
    {
        DServerApi::SetCarrier({});
        NetworkManager::Init("", nullptr);
        GameManager::Init();
        AI::SetMaker({});
        Config::Init();
        ReconnectionTest::TearDown();
    }
    void BecomeHost()
    {
        server->Received(R"({"do":"host","number":5})"), server->Received(R"({"do":"went","number":4})");
    }

    struct Line : RelayLine {
        void Send(std::string) override {}
    };
    struct Mind : AI {
        using AI::AI;
        void NextAction() override { ++moves; }
    };
    static inline int moves = 0; // of the AI player
    RelayLine::Listener* server = nullptr;
};

// Nobody else would, and without a turn time the match stood still for ever.
TEST_F(NewHostTest, LetsAIPlayersGoOnThoughTheMatchWasStillOpening)
{
    BecomeHost();
    ::Settings::StoreLastOnlineGame("room");
    EXPECT_EQ(moves, 0);
    UIManager::Goto(BaseScreen::eState::game);
    Wait(2);
    EXPECT_GT(moves, 0);
}

// Whose battle it was has lost the line, or watches as well.
TEST_F(NewHostTest, WatchesWithoutWaitingForABattleThatNobodyFights)
{
    MatchHost::Session().gameID = "room";
    DServerApi::SetCarrier([](const DServerApi& call, Json::Object, DServerApi::Result result) {
        const Json reply =
            Json::Read(R"({"started":1,"isInProgress":1,"gameData":{"setup":["s"],"update":["p","t"]}})");
        if (call.id == "GameStatus") result(&reply, SUCCESS);
    });
    const auto& land = MapManager::Map()->Territories();
    for (std::size_t i = 0; i < land.size(); ++i) land[i]->SetPlayer(GameManager::players[1 + i % 2]);
    GameEndScreen& end = *UIManager::gameEnd<GameEndScreen>();
    end.SetupLost(*GameManager::players[0]);
    Wait(4);
    BecomeHost();
    end.SpectateButton()->Clicked.Raise();
    Wait(10);
    EXPECT_EQ(UIManager::current->State(), BaseScreen::eState::game);
    EXPECT_GT(moves, 0);
}

// The host answers who came back when the end is already shown.
TEST_F(NewHostTest, ALastBoardThatComesLateIsTheWinnersToo)
{
    MapDisplay::Show(false, true);
    Wait(1);
    Player& winner = *GameManager::players[0];
    for (Territory* land : MapManager::Map()->Territories()) land->SetPlayer(&winner);
    GameManager::hasEnded = true;
    UIManager::gameEnd<GameEndScreen>()->SetupWinner(winner);
    Wait(2);
    Territory& ice = *MapManager::Map()->Territories()[3];
    ice.SetPlayer(nullptr);
    ice.SetBlocker(true);
    GameManager::UpdateState();
    EXPECT_EQ(ice.Player(), &winner);
    EXPECT_FALSE(ice.IsBlocker());
}

// Its room isn't listed, so the list empties while the match already opens.
TEST_F(RealScreensFixture, WhoComesBackFromTheListOfMatchesKeepsTheMatch)
{
    MapsInfo::SetFolder(BuildFolder() + "/assets/boards");
    MapManager::Init();
    GameManager::Init();
    std::vector<std::string_view> dialogs = ScreenFolders::Friends().dialogs;
    std::ranges::copy(ScreenFolders::Store().dialogs, std::back_inserter(dialogs));
    BuildScreens({"lobby/games"}, dialogs);
    UIManager::Goto(BaseScreen::eState::multiplayerGames);
    Loop::RunFor(2);
    MapManager::SetMap(GameData::map().classic());
    Deal();
    NetworkEvents::OnRoomListChanged.Raise();
    EXPECT_EQ(MapManager::MapData(), GameData::map().classic());
    GameManager::Init();
}
