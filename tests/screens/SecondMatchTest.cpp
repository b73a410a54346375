/*
 * Plays matches on the real screens, breaks them off in the middle of something, and checks that
 * dice, arrows, popups, selections and late answers don't outlive them. SetUp builds the screens
 * and starts a local match; Neighbours then writes owners and units straight into the map to make
 * an attack possible, while ClickLand and PlayAgain go through the input and buttons as a player
 * would. Nearly every step is followed by a wait, because screens and popups need the loop to run
 * before the next step can find them.
 */
#include "MatchScreenFixture.h"
#include "engine/controls/Button.h"
#include "engine/scene/LifeCycle.h"
#include "map/GameInput.h"
#include "match/MatchHost.h"
#include "match/host/MatchSession.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTray.h"
#include "screens/game/pause/GamePause.h"
#include "screens/game/pause/GameSettings.h"
#include "ui/screens/OverlayScreen.h"
#include <algorithm>

namespace {
// A match is left, and the next one finds nothing of it.
class SecondMatchTest : public MatchScreenFixture {
protected:
    void SetUp() override
    {
        MatchScreenFixture::SetUp();
        BuildScreens({"game/screen", "game/end", "home"}, {"game/battleLog"});
        StartMatch(eGameSetupType::localSingle, 2, 12);
    }
    // One of the player's lands that could attack, and a neighbour.
    static std::pair<Territory*, Territory*> Neighbours()
    {
        // Needs a map whose first territory has at least one link. Both lands get 30 units, and
        // the first one's owner is put on turn in combat mode.
        Territory &from = *MapManager::Map()->Territories().front(), &to = *from.Links().front();
        from.SetPlayer(GameManager::players[0]);
        to.SetPlayer(GameManager::players[1]);
        from.SetUnits(30), to.SetUnits(30);
        GameManager::game()->SetPlayer(from.Player(), false);
        GameManager::game()->SetMode(GameControl::eMode::combat);
        // Owners, units and mode were set directly, so the state is updated before the screens get
        // time to follow.
        GameManager::UpdateState();
        Wait(1);
        return {&from, &to};
    }
    static void ClickLand(Territory& land)
    {
        Screen().Input()->OnClickCountry(&land, {}, true);
        Wait(1);
    }
    // Replaying takes two clicks, the second in the popup that asks for confirmation, so the pause
    // must be open or opening when this is called.
    static void PlayAgain() // from the pause
    {
        Wait(1);
        Screen().Pause()->Get<Button>("buttons/btnReplay")->Clicked.Raise();
        Wait(0.5);
        UIManager::overlay()->Popup()->Get<Button>("buttons/btnOk")->Clicked.Raise();
        Wait(0.5);
    }
};
} // namespace

TEST_F(SecondMatchTest, BattlesCanBeFoughtAfterOneThatWasLeftDuringItsDice)
{
    // Without blitz mode the attack goes through the dice sequence that this test interrupts; the
    // assertion below stops the test if it didn't start.
    GameManager::players[0]->isBlitzMode = false;
    auto [from, to] = Neighbours();
    ClickLand(*from), ClickLand(*to);
    Screen().AttackTray()->AttackButton()->Clicked.Raise();
    Wait(1);
    ASSERT_TRUE(Screen().AttackDices()->IsInSequence());
    LifeCycle::SetPaused(true); // the device sleeps, and wakes up with the pause
    LifeCycle::SetPaused(false);
    PlayAgain();
    // Long enough for anything still running from the first battle to open its panels in the new
    // match.
    Wait(12);
    EXPECT_FALSE(Screen().AttackPlayers()->IsShowing());
    EXPECT_FALSE(Screen().AttackDices()->IsOpen());
    // Chooses the lands again, as the first pair was set up for the match that has been left.
    std::tie(from, to) = Neighbours();
    ClickLand(*from), ClickLand(*to);
    EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gameAttackTray);
}

TEST_F(SecondMatchTest, ArrowsOnTheBoardGoWithTheMatch)
{
    ClickLand(*Neighbours().first);
    const auto count = [] {
        return std::ranges::count_if(Screen().AttackPlayers()->ArrowsLinked(),
                                     [](const auto& arrow) { return arrow->isActive(); });
    };
    // Without this the zero after quitting would prove nothing, as there might have been no arrows
    // at all.
    EXPECT_GT(count(), 0);
    GameManager::Quit(true, nullptr);
    Wait(2);
    EXPECT_EQ(count(), 0);
}

TEST_F(SecondMatchTest, ARecordThatComesAfterQuittingStartsNoMatch)
{
    // Keeps the success callback instead of calling it, so the test decides when the answer
    // arrives.
    struct SlowSession final : MatchSession {
        std::function<void()> answer;
        // The session lives on the stack, so it has to take its pointer out of MatchHost when it
        // goes. Set is overloaded, and the cast picks the version for sessions.
        ~SlowSession() override { MatchHost::Set(static_cast<MatchSession*>(nullptr)); }
        void Create(int, const std::string&, std::function<void()> onSuccess, std::function<void(int)>, bool) override
        {
            answer = std::move(onSuccess);
        }
    } session;
    MatchHost::Set(&session);
    Screen().Pause()->SetPause(GameManager::players[0], true);
    PlayAgain();
    // Shows that the replay really asked for a new match, whose answer is now outstanding.
    ASSERT_TRUE(session.answer);
    Screen().OnBackKeyPressed();
    Wait(1);
    Screen().Settings()->OnQuitClick();
    Wait(2);
    // The answer arrives when the player has already quit; home must still be the current screen
    // afterwards.
    session.answer();
    Wait(2);
    EXPECT_EQ(UIManager::current->State(), BaseScreen::eState::home);
}

TEST_F(SecondMatchTest, TheQuestionWhetherToGiveUpEndsWithTheMatch)
{
    Screen().OnBackKeyPressed();
    Wait(1);
    ASSERT_TRUE(UIManager::overlay()->Popup()->IsOpen());
    // Giving all lands to the opponent decides the match while the question is still open.
    for (Territory* land : MapManager::Map()->Territories()) land->SetPlayer(GameManager::players[1]);
    GameManager::UpdateState();
    Wait(3);
    EXPECT_EQ(UIManager::current->State(), BaseScreen::eState::gameEnd);
    EXPECT_FALSE(UIManager::overlay()->Popup()->IsOpen());
}

TEST_F(SecondMatchTest, ABattleWhoseTroopsHaveGoneMeanwhileIsGivenUp)
{
    auto [from, to] = Neighbours();
    ClickLand(*from), ClickLand(*to);
    // With a single unit left the chosen attack is no longer possible, so moving on to another
    // tray has to clear both selected lands.
    from->SetUnits(1);
    Screen().OpenTray(BaseTray::eTray::gameStatus);
    EXPECT_EQ(Screen().Input()->selectionCount(), 0);
}
