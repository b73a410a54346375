#include "MatchScreenFixture.h"
#include "core/settings/Settings.h"
#include "map/BoardModules.h"
#include "map/GameUnits.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchSession.h"
#include "match/players/Player.h"
#include "match/state/GameState.h"
#include "network/NetworkScreens.h"
#include "network/room/NetworkEvents.h"
#include "screens/OnlineMatchScreens.h"
#include "screens/game/announcements/GameAnnouncement.h"
#include "screens/lobby/AutoConnect.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIHost.h"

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
