#include "MatchScreenFixture.h"
#include "screens/game/hud/GameStatus.h"
#include "ui/screens/OverlayScreen.h"

TEST_F(MatchScreenFixture, QuickClicksEndOnePhaseOnly)
{
    Config::SetSetupGameType(eGameSetupType::localSingle);
    GameManager::Seats seats;
    for (int i = 0; i < 2; ++i) {
        seats.push_back(std::make_unique<Player>("Player " + std::to_string(i)));
        seats.back()->lobbyIndex = i;
        if (i) seats.back()->SetupAI(AI::Type::classic, AI::Difficulty::easy, AI::Persona::none);
    }
    ASSERT_TRUE(GameManager::Setup(false, std::move(seats)));
    UIManager::Goto(BaseScreen::eState::game);
    Wait(12);
    const GameControl& game = *GameManager::game();
    ASSERT_EQ(game.player(), GameManager::players[0]);
    GameManager::players[0]->SetUnits(0);

    GameStatus& status = *Screen().Status();
    const OverlayPopup& question = *UIManager::overlay()->Popup();
    for (int i = 0; i < 3; ++i) {
        status.OnNextClick();
        Wait(0.1);
    }
    EXPECT_EQ(game.mode(), GameControl::eMode::combat);
    EXPECT_FALSE(question.IsOpen());
    Wait(1);
    status.OnNextClick();
    EXPECT_TRUE(question.IsOpen());
}
