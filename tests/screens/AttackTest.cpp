/*
 * Checks a battle from the numbers it shows to the troops that move in afterwards. The first two
 * tests compare the attack limit and the displayed chance with tables. The others use BattleTest,
 * whose Open sets up 40 units against one and clicks both lands, and whose AttackUntilTaken raises
 * the attack button and waits for the choice of troops. Between these steps they let pauses,
 * popups, cards and announcements interfere, and then check which tray is open, what is selected
 * or who owns the land. RemoteBattleTest repeats this setting on a device steered by keys.
 */
#include "MatchScreenFixture.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/scene/LifeCycle.h"
#include "map/GameInput.h"
#include "map/GameUnits.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchRelay.h"
#include "screens/game/GameAction.h"
#include "screens/game/battle/AttackLimit.h"
#include "screens/game/battle/GameAttackDice.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include "screens/game/battle/GameAttackTray.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include <cmath>

TEST(Attack, LimitCommitsWholeUnitsAndLeavesOneAtHome)
{
    struct Case {
        int units;
        float share;
        int committed, stopUntil;
    };
    // One unit stays at home and the share applies to the rest, rounded, with at least one
    // committed. Halves go to the even number: 11 units at 0.25 give 2.5 and so 2, at 0.35 they
    // give 3.5 and so 4. StopUntil is what remains of the rest: 10 - 2 = 8.
    for (const Case& one : {Case{2, 1, 1, 0},
                            {2, 0, 1, 0},
                            {3, 0.5f, 1, 1},
                            {3, 0.74f, 1, 1},
                            {3, 0.75f, 2, 0},
                            {11, 0.25f, 2, 8},
                            {11, 0.35f, 4, 6},
                            {12, 1, 11, 0}}) {
        const AttackLimit limit(one.units, one.share);
        EXPECT_EQ(limit.Committed(), one.committed) << one.units << " " << one.share;
        EXPECT_EQ(limit.StopUntil(), one.stopUntil) << one.units << " " << one.share;
    }
    // Of two units just one can go, which leaves nothing to choose.
    EXPECT_FALSE(AttackLimit(2, 1).IsChoice());
    EXPECT_TRUE(AttackLimit(11, 1).ShowsLeast());
    EXPECT_FALSE(AttackLimit(12, 1).ShowsLeast());
}

TEST(Attack, OnlyBalancedDiceAreEverCertain)
{
    struct Case {
        float chance;
        int balanced, trueRandom;
    };
    // Plain rounding would turn 0.003 into 0 and 0.998 into 100, yet both kinds of dice show 1 and
    // 99. Balanced dice reach 0 and 100 at the very ends, as with 4e-5; true random ones never do.
    // A negative chance or NaN gives -1.
    for (const Case& one : {Case{0, 0, 1},
                            {4e-5f, 0, 1},
                            {0.003f, 1, 1},
                            {0.5f, 50, 50},
                            {0.998f, 99, 99},
                            {1 - 5e-5f, 100, 99},
                            {1, 100, 99},
                            {-1, -1, -1},
                            {NAN, -1, -1}}) {
        EXPECT_EQ(GameAttackPlayers::GetDicePercentage(eDiceRoll::BalancedBlitz, one.chance), one.balanced);
        EXPECT_EQ(GameAttackPlayers::GetDicePercentage(eDiceRoll::TrueRandom, one.chance), one.trueRandom);
    }
}

namespace {
struct BattleTest : MatchScreenFixture {
    // An army of 40 meets a single one.
    void Open(int attacker) const
    {
        // The attacker must be 0 or 1, as 1 - attacker picks the opponent. A link of the first
        // land is used because a battle needs neighbours.
        Territory &from = *MapManager::Map()->Territories().front(), &to = *from.Links().front();
        from.SetPlayer(GameManager::players[std::size_t(attacker)]);
        to.SetPlayer(GameManager::players[std::size_t(1 - attacker)]);
        from.SetUnits(40), to.SetUnits(1);
        // Player and mode are set before the clicks, since these count as choosing attacker and
        // target only in that player's combat phase.
        GameManager::game()->SetPlayer(from.Player(), false);
        GameManager::game()->SetMode(GameControl::eMode::combat);
        GameManager::UpdateState();
        for (Territory* land : {&from, &to}) {
            Wait(1);
            Screen().Input()->OnClickCountry(land, {}, true);
        }
        Wait(1);
    }
    static void AttackUntilTaken()
    {
        Screen().AttackTray()->AttackButton()->Clicked.Raise();
        // Waits five seconds at most. The assertion after it leaves this helper, not the calling
        // test, which runs on.
        for (int i = 0; i < 100 && !Screen().Units()->isOpen(); ++i) Wait(0.05);
        ASSERT_TRUE(Screen().Units()->isOpen());
    }
};
struct RemoteBattleTest : BattleTest {
    // Set in the constructor because gtest runs that before SetUp.
    RemoteBattleTest() { device = "tv"; }
};
} // namespace

TEST_F(BattleTest, WhoFoughtSlidesAwayOnceTheLandIsTaken)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    Open(0);
    AttackUntilTaken();
    const Object& face = *Screen().AttackPlayers()->Get("left/side");
    EXPECT_TRUE(face.IsActive());
    Wait(1);
    EXPECT_FALSE(face.IsActive());
}

// Else a line that breaks meanwhile takes the conquest back, and who was beaten is out all the same.
TEST_F(BattleTest, TheOthersHaveTheBoardBeforeTheyHearWhoIsBeaten)
{
    // isKnown turns true once a refresh finds the second player without land. ShowDefeated copies
    // it, so isTold ends up true only if such a refresh came before the news.
    struct Relay : MatchRelay {
        bool isKnown = false, isTold = false;
        void RefreshState() override { isKnown |= !GameManager::players[1]->CountriesOwnCount(); }
        void ShowDefeated(Player&) override { isTold = isKnown; }
    } relay;
    StartMatch(eGameSetupType::localSingle, 3, 12);
    // The second player's lands go to the third, so the one that Open hands back is the last and
    // its loss is a defeat.
    for (Territory* land : MapManager::Map()->Territories())
        if (land->Player() == GameManager::players[1]) land->SetPlayer(GameManager::players[2]);
    MatchHost::Set(&relay);
    Open(0);
    AttackUntilTaken();
    EXPECT_TRUE(relay.isTold);
    // The relay lives on this test's stack and must be unregistered before it goes. The cast tells
    // the compiler which pointer type is meant.
    MatchHost::Set(static_cast<MatchRelay*>(nullptr));
}

TEST_F(BattleTest, TheTakenLandIsSelectedWhereNobodyCanChooseHowManyMoveIn)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    // Without blitz a click throws the dice once instead of fighting to the end.
    GameManager::players[0]->isBlitzMode = false;
    Territory &from = *MapManager::Map()->Territories().front(), &to = *from.Links().front();
    do { // the dice may say no
        Open(0);
        from.SetUnits(4); // three throw, and so many have to move in
        Screen().AttackTray()->AttackButton()->Clicked.Raise();
        Wait(8);
        // After a lost roll the tray is still open; it is closed so that Open can click the lands
        // afresh for the next try.
        if (Screen().AttackTray()->IsTrayOpen()) Screen().OnBackKeyPressed();
    } while (to.Player() != GameManager::players[0]);
    EXPECT_EQ(Screen().Input()->selectionFirst(), &to);
}

TEST_F(BattleTest, KeysThatAnswerAPopupNeitherAttackNorMoveIn)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    Open(0);
    // The Return key must close the popup and do nothing else. It is tried twice: over the attack
    // tray, then over the choice of troops.
    const auto answer = [] {
        UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, true, {},
                                            UICopy::Row("popup_quitApp"));
        Wait(1);
        Tap(KeyCode::Return);
        Wait(1);
        EXPECT_FALSE(UIManager::overlay()->Popup()->IsOpen());
    };
    // The tip of the first battle is closed beforehand, so that the key meets the popup alone.
    UIManager::overlay()->Tooltip()->Close(false);
    Wait(1);
    answer();
    EXPECT_FALSE(Screen().AttackTray()->IsAttacking() || Screen().Units()->isOpen());
    AttackUntilTaken();
    Wait(1);
    answer();
    EXPECT_TRUE(Screen().Units()->isOpen());
}

TEST_F(RemoteBattleTest, TroopsCanMoveInThoughATipClosesLate)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    Open(0);
    ASSERT_TRUE(UIManager::overlay()->Tooltip()->isOpen()) << "the first battle explains the dice";
    // The tip is left open on purpose: it must not keep the selection once the wheel for the
    // troops appears.
    AttackUntilTaken();
    Wait(2);
    EXPECT_TRUE(Screen().Units()->Get<Selectable>("Units Scroller/wheel/focus")->IsSelected());
}

TEST_F(RemoteBattleTest, APauseKeepsTheRemoteThoughABattleEndsBehindIt)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    GameManager::players[0]->isBlitzMode = false;
    Open(0);
    UIManager::overlay()->Tooltip()->Close(false);
    Screen().AttackTray()->AttackCountry()->SetUnits(2); // one may go, and whoever loses it can't go on
    Screen().AttackTray()->AttackButton()->Clicked.Raise();
    Wait(0.5);
    LifeCycle::SetPaused(true); // the computer sleeps
    LifeCycle::SetPaused(false);
    // One die against one always costs a side its unit, so the battle ends behind the pause
    // whether won or lost. Either way the pause keeps the selection.
    Wait(8);
    EXPECT_TRUE(Screen().Get<Selectable>("Pause/buttons/btnPlay")->IsSelected());
}

TEST_F(RemoteBattleTest, KeysAreForTheBattleAgainAfterAPause)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    Open(0);
    UIManager::overlay()->Tooltip()->Close(false);
    Wait(1);
    LifeCycle::SetPaused(true);
    LifeCycle::SetPaused(false);
    Wait(1);
    Screen().Get<Button>("Pause/buttons/btnPlay")->Clicked.Raise();
    Wait(2);
    ASSERT_TRUE(Screen().AttackTray()->IsTrayOpen());
    EXPECT_TRUE(Screen().Get<Selectable>("Input/btnMap")->IsSelected()) << EventSystem::Selected()->Path();
}

TEST_F(BattleTest, CardsAndAnnouncementsLeadBackToIt)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    Open(0);
    Screen().OpenTray(BaseTray::eTray::gameCards); // their button can still be pressed while it slides away
    // Cards and announcements cover the battle for a while. When they close, the attack tray must
    // be current again, not the tray of a turn without a battle.
    Wait(1);
    Screen().CloseTray(BaseTray::eTray::gameCards);
    Wait(1);
    EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gameAttackTray);
    MatchHost::Announcements().Open(MatchAnnouncements::Type::getReady, GameManager::players[0]); // of a scenario
    Wait(1);
    EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gameAnnouncement);
    Wait(9);
    EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gameAttackTray);
    Screen().OnBackKeyPressed();
    EXPECT_FALSE(Screen().AttackTray()->IsTrayOpen()) << "or no land could be clicked any more";

    Open(0);
    MapManager::Map()->SetRegionOverlay(true); // its button, too, still slides away
    EXPECT_FALSE(Screen().AttackTray()->IsTrayOpen()) << "or nobody could attack any more";
}

TEST_F(BattleTest, APauseOutlastsTheDiceAndLeadsBackToIt)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    GameManager::players[0]->isBlitzMode = false;
    Open(0);
    // With 40 on both sides a single roll can't decide the battle, so there is one to return to
    // after each pause.
    Screen().AttackTray()->DefendCountry()->SetUnits(40);
    Screen().AttackTray()->AttackButton()->Clicked.Raise();
    Wait(0.5);
    // The long pause outlasts the dice, the short one ends while they still roll. Only after the
    // long one must the fighters be gone already; both lead back to the attack tray.
    for (double pause : {8.0, 0.1}) { // the computer sleeps
        LifeCycle::SetPaused(true);
        LifeCycle::SetPaused(false);
        Wait(pause);
        EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gamePause);
        EXPECT_TRUE(pause < 1 || !Screen().AttackPlayers()->IsShowing());
        Screen().OnBackKeyPressed();
        Wait(1);
        EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gameAttackTray) << pause;
        Wait(2);
        Screen().AttackTray()->AttackButton()->Clicked.Raise();
        Wait(0.5);
    }

    // Show and Hide in a row put the dice straight into their fade, and the pause opens and closes
    // within it.
    Screen().AttackDices()->Show();
    Screen().AttackDices()->Hide();
    LifeCycle::SetPaused(true);
    LifeCycle::SetPaused(false);
    Screen().OnBackKeyPressed(); // while the dice fade
    Wait(1);
    EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gameAttackTray);
}

// The dice fall behind the pause, and what they ask comes after it.
TEST_F(BattleTest, TroopsWaitToMoveInHoweverOftenTheComputerSleeps)
{
    StartMatch(eGameSetupType::localSingle, 2, 12);
    Open(0);
    const Territory &from = *MapManager::Map()->Territories().front(), &to = *from.Links().front();
    Screen().AttackTray()->AttackButton()->Clicked.Raise();
    for (int i = 0; i < 3; ++i) {
        LifeCycle::SetPaused(true);
        LifeCycle::SetPaused(false);
        Wait(8);
        EXPECT_EQ(Screen().CurrentTray(), BaseTray::eTray::gamePause);
    }
    // One press is enough after three sleeps, so the pauses don't pile up.
    Screen().OnBackKeyPressed();
    Wait(1);
    EXPECT_TRUE(Screen().Units()->IsVisible());
    EXPECT_EQ(from.Units(), 1) << "all have gone, until the player says otherwise";
    // Up to 39 arrive, less what the dice cost; 30 leaves room for those losses.
    EXPECT_GT(to.Units(), 30);
}

TEST_F(BattleTest, ALimitHoldsForThePlayerWhoSetIt)
{
    StartMatch(eGameSetupType::localGroup, 2, 4);
    // Clears the opening announcements, which would otherwise cover the trays used here.
    MatchHost::Announcements().Reset();
    Screen().OpenTray(BaseTray::eTray::gameStatus);
    Open(0);
    const GameAttackTray& tray = *Screen().AttackTray();
    EXPECT_EQ(tray.AttackLimitUnits(), 39);
    // Of 40 units 39 may go, and a quarter of them is 9.75, rounded to 10. The second player still
    // gets the full 39, and the first finds the 10 again.
    tray.Get<Slider>("container/limit/slider")->SetValue(0.25f);
    Screen().OnBackKeyPressed();
    Open(0);
    EXPECT_EQ(tray.AttackLimitUnits(), 10);
    Screen().OnBackKeyPressed();
    Open(1);
    EXPECT_EQ(tray.AttackLimitUnits(), 39);
    Screen().OnBackKeyPressed();
    Open(0);
    EXPECT_EQ(tray.AttackLimitUnits(), 10) << "at the next turn";
}

TEST_F(MatchScreenFixture, WhatOthersSelectedGoesWithTheirMatch)
{
    StartMatch(eGameSetupType::localSingle, 2, 1);
    // The second player is made current first, so the selection belongs to someone other than the
    // first player. Leaving the match has to clear it, or it would reach into the next one.
    GameManager::game()->SetPlayer(GameManager::players[1], false);
    GameAction& action = *Screen().Action();
    action.TriggerSelection(false, MapManager::Map()->Territories());
    ASSERT_FALSE(action.countrySelection().empty());
    Screen().Exit(BaseScreen::eState::home, true);
    EXPECT_TRUE(action.countrySelection().empty());
}
