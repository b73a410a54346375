#include "MatchScreenFixture.h"
#include "match/players/Player.h"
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
