#include "MatchScreenFixture.h"
#include "core/settings/Settings.h"
#include "match/players/Player.h"
#include "network/room/NetworkEvents.h"
#include "ui/screens/OverlayScreen.h"

using ReconnectionTest = MatchScreenFixture;

// On the screen of the end nobody notices that the line breaks.
TEST_F(ReconnectionTest, WhoGoesOnToWatchWithoutALineFindsBack)
{
    Config::SetSetupGameType(eGameSetupType::onlineJoin);
    GameManager::Seats seats;
    for (const char* name : {"Anna", "Ben"}) seats.push_back(std::make_unique<Player>(name));
    ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
    GameManager::game()->devicePlayer()->isSpectator = true;
    UIManager::Goto(BaseScreen::eState::game);
    Wait(2);
    EXPECT_EQ(UIManager::overlay()->Popup()->CopyID(), "popup_gameDroppedOutReconnectingPopup");
}

// The server is asked how the match stands, and its answer is lost with the line.
TEST_F(ReconnectionTest, WhoseLineBreaksAgainStaysInTheMatch)
{
    Config::SetSetupGameType(eGameSetupType::onlineJoin);
    GameManager::Seats seats;
    for (const char* name : {"Anna", "Ben"}) seats.push_back(std::make_unique<Player>(name));
    ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
    UIManager::Goto(BaseScreen::eState::game);
    Wait(2);
    ::Settings::StoreLastOnlineGame("room");
    NetworkEvents::OnConnectionFailed.Raise();
    UIManager::current->Reconnect_Succeeded();
    NetworkEvents::OnConnectionFailed.Raise();
    Wait(2);
    EXPECT_EQ(UIManager::current->State(), BaseScreen::eState::game);
    EXPECT_EQ(UIManager::overlay()->Popup()->CopyID(), "popup_gameDroppedOutReconnectingPopup");
    EXPECT_TRUE(UIManager::overlay()->Popup()->IsOpen());
}
