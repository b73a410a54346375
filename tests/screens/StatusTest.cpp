/*
 * Drives a running local match through its screen objects and checks what the player then sees or
 * has selected. Each test changes the match or opens a tray, popup or log, lets time run with Wait
 * where the change is animated, and reads the result from the screen. Match state sits in
 * GameManager's statics, so a change made there reaches the screen through
 * GameManager::UpdateState, which the tests call themselves.
 */
#include "MatchScreenFixture.h"
#include "core/settings/Settings.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "map/GameUnits.h"
#include "screens/game/hud/GameHeader.h"
#include "screens/game/hud/GameStatus.h"
#include "screens/game/hud/InfoNotification.h"
#include "screens/game/log/OverlayBattleLog.h"
#include "ui/screens/OverlayScreen.h"

namespace {
class StatusTest : public MatchScreenFixture {
protected:
    void SetUp() override
    {
        MatchScreenFixture::SetUp();
        StartMatch(eGameSetupType::localSingle, 2, 12);
    }
    const OverlayPopup& question() const { return *UIManager::overlay()->Popup(); }
};
struct RemoteStatusTest : StatusTest {
    // Set in the constructor because GoogleTest runs it before SetUp, where the match is started.
    RemoteStatusTest() { device = "tv"; }
};
} // namespace

TEST_F(StatusTest, QuickClicksEndOnePhaseOnly)
{
    const GameControl& game = *GameManager::game();
    ASSERT_EQ(game.player(), GameManager::players[0]);
    GameManager::players[0]->SetUnits(0);

    GameStatus& status = *Screen().Status();
    ::Settings::SetConfirmEndPhase(false);
    // Clicks come 0.1 seconds apart. The first ends the phase and the mode must still be combat
    // after the third, so the later two have to be swallowed.
    for (int i = 0; i < 3; ++i) {
        status.OnNextClick();
        Wait(0.1);
    }
    EXPECT_EQ(game.mode(), GameControl::eMode::combat);
    EXPECT_FALSE(question().IsOpen());
    ::Settings::SetConfirmEndPhase(true); // who is asked loses nothing, however quick the click
    status.OnNextClick();
    EXPECT_TRUE(question().IsOpen());
    EXPECT_EQ(game.mode(), GameControl::eMode::combat);
}

TEST_F(StatusTest, WhoSleepsToTheEndSeesIt)
{
    Screen().OpenInactivityWarning(40);
    EXPECT_TRUE(question().IsOpen());
    Screen().Exit(BaseScreen::eState::gameEnd, true);
    EXPECT_FALSE(question().IsOpen());
}

TEST_F(StatusTest, NoHintStandsAtTheTitleOfTheSettings)
{
    const Rectangle& hint = Screen().Header()->InfoNotification()->rectTransform();
    EXPECT_FLOAT_EQ(hint.AnchoredPosition().y, 0);
    Screen().OpenTray(BaseTray::eTray::gameSettings);
    // No Wait stands before this call, so the update arrives in the middle of the slide. The hint
    // must still end one full height away from its resting place at 0.
    GameManager::UpdateState(); // while the panel of the turn still slides out
    Wait(1);
    EXPECT_FLOAT_EQ(hint.AnchoredPosition().y, hint.Height());
}

TEST_F(StatusTest, TroopsThatAreToMoveInTakeTheTitleFromSettingsThatWereJustOpened)
{
    Screen().OpenTray(BaseTray::eTray::gameSettings);
    Territory& from = *MapManager::Map()->Territories().front();
    Screen().Units()->Register(1, 5, [](int, std::span<Territory* const>, bool) {}, from, *from.Links().front());
    // Checked without a Wait: the tray has to give way in the same call that registers the troops.
    ASSERT_TRUE(Screen().Units()->IsVisible());
    EXPECT_TRUE(UIManager::overlay()->Title()->isOpen());
    EXPECT_FALSE(Screen().Header()->IsShowingButtons());
}

TEST_F(RemoteStatusTest, OnceAllTroopsAreDeployedArrowsPassOverTheBoard)
{
    using Mode = Navigation::Mode;
    const auto& board = *Screen().FindPart("Input/btnMap")->Get<Selectable>();
    EventSystem::Select(&Screen().Status()->NextButton()->Self());
    Wait(0.2);
    EXPECT_EQ(board.GetNavigation().mode, Mode::Automatic);
    GameManager::players[0]->SetUnits(0);
    GameManager::UpdateState();
    Wait(0.2);
    EXPECT_EQ(board.GetNavigation().mode, Mode::None) << "it has nothing to choose";
}

TEST_F(RemoteStatusTest, WhoReadsTheBattleLogKeepsTheFocusWhenTheTurnEnds)
{
    expectedLines = {"Unfreeze all"};
    UIManager::overlay()->Module<OverlayBattleLog>()->OpenModule();
    Wait(1);
    ASSERT_EQ(EventSystem::Selected()->Name(), "close");
    // The turn passes to the other player while the log is open. The update that follows must not
    // pull the selection away from the log's button.
    GameManager::game()->SetPlayer(GameManager::players[1], false);
    GameManager::UpdateState();
    Wait(1);
    EXPECT_EQ(EventSystem::Selected()->Name(), "close");

    expectedLines.push_back("The focus leaves what can't be seen: close");
    // The tray is opened under the log first, so that closing the log leaves a button there for
    // the focus to land on.
    Screen().OpenTray(BaseTray::eTray::gamePause);
    UIManager::overlay()->Module<OverlayBattleLog>()->Close();
    Wait(1);
    EXPECT_EQ(EventSystem::Selected()->Name(), "btnPlay");
}
