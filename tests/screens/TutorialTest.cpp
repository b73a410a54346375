/*
 * Runs the tutorial scenario and checks what the guide says, when it stays silent and who has the
 * focus meanwhile. SetUp starts the scenario and waits until the first step is up; Tap then moves
 * the guide on by one step. Steps remember that they have been seen, and a step is shown only if
 * it still has something to say, so the tests first tap through the opening steps to reach a quiet
 * guide.
 */
#include "MatchScreenFixture.h"
#include "core/settings/Settings.h"
#include "core/settings/ZorvGamePrefs.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/controls/Button.h"
#include "engine/controls/EventSystem.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "screens/game/help/GameTutorial.h"
#include "screens/game/hud/GameStatus.h"
#include "screens/game/players/GameChatSidebar.h"
#include "screens/game/players/GameChatSidebarPlayer.h"
#include "screens/game/players/GameChatSidebarPlayerStats.h"

// The tutorial match.
class TutorialTest : public MatchScreenFixture {
protected:
    void SetUp() override
    {
        MatchScreenFixture::SetUp();
        // The type is set before the scenario starts, so that the match is set up as a scenario
        // from the beginning.
        Config::SetSetupGameType(eGameSetupType::localScenario);
        GameManager::StartScenario(GameData::scenario().scenario_tutorial());
        Wait(4);
    }
    static GameTutorial& Guide() { return *Screen().Tutorial(); }
    static void Tap()
    {
        // Clicks the button that lies over the screen while the guide speaks. The two seconds let
        // the next step come in before it is tapped in turn.
        Guide().Get<Button>("ButtonBlocker")->Clicked.Raise();
        Wait(2);
    }
};

struct RemoteTutorialTest : TutorialTest {
    RemoteTutorialTest() { device = "tv"; }
};

TEST_F(TutorialTest, WhoeverAsksForAStepHearsOnceThatItIsOver)
{
    const auto& steps = GameData::tutorial();
    ASSERT_EQ(Guide().CurrentTutorial(), steps.tutorial_welcome());
    std::string heard;
    // Makes a callback that adds its letter, so the string tells both the order and how often each
    // was called: a doubled call would show as a doubled letter.
    auto note = [&](char letter) { return [&heard, letter] { heard += letter; }; };
    Guide().Show(steps.tutorial_help(), note('a')); // another step is shown
    EXPECT_EQ(heard, "a");
    for (int i = 0; i < 3; ++i) Tap();
    Wait(5);
    for (int i = 0; i < 3; ++i) Tap(); // what the turn is about
    ASSERT_FALSE(Guide().IsOpen());

    Guide().Show(steps.tutorial_cardsTray1(), note('b'));
    // A step that was seen is over at once, so 'c' is heard before 'b', although 'b' was asked for
    // first.
    Guide().Show(steps.tutorial_welcome(), note('c')); // has been seen
    EXPECT_EQ(heard, "ac");
    Wait(2);
    Tap();
    Tap();
    EXPECT_EQ(heard, "ac") << "the chain goes on";
    // Hiding ends the chain, which is when 'b' is heard. The step for 'd' is asked for before the
    // closing is done and must wait its turn, not get lost.
    Guide().Hide();
    Guide().Show(steps.tutorial_settingsTray(), note('d')); // while the other one closes
    EXPECT_EQ(heard, "acb");
    Wait(3);
    Tap();
    EXPECT_EQ(heard, "acbd");
}

TEST_F(TutorialTest, HeSpeaksOnlyOfWhatIsThere)
{
    const auto& steps = GameData::tutorial();
    for (int i = 0; i < 3; ++i) Tap();
    Wait(5);
    for (int i = 0; i < 3; ++i) Tap();
    ASSERT_FALSE(Guide().IsOpen());
    GameControl& game = *GameManager::game();
    // The phase can't be left with troops still to deploy, so they are taken away before Next.
    game.player()->SetUnits(0);
    ASSERT_TRUE(game.Next(false));
    Wait(3);
    for (int i = 0; i < 2; ++i) Tap(); // what attacks are
    ASSERT_FALSE(Guide().IsOpen());

    auto click = [](const char* name) {
        Territory* land = MapManager::GetCountry(name);
        BoardModules::input->OnClickCountry(land, land->StartPosition(), false);
        Wait(2);
    };
    click("Alaska"); // somebody else's
    EXPECT_EQ(Guide().CurrentTutorial(), nullptr);
    // Asked for directly, yet nothing may be shown: the guide checks the match before it speaks.
    Guide().Show(steps.tutorial_continentCaptured());
    EXPECT_EQ(Guide().CurrentTutorial(), nullptr) << "those that he began with weren't captured";
    click("Northwest Territory");
    EXPECT_EQ(Guide().CurrentTutorial(), steps.tutorial_attack5());
}

TEST_F(TutorialTest, WhoGoesOnWithAStoredMatchIsGreetedAgain)
{
    const auto& steps = GameData::tutorial();
    Tap();
    ASSERT_EQ(Guide().CurrentTutorial(), steps.tutorial_gameObjective());
    // Stores the match, leaves the screen and loads it again from the string, as after a restart.
    // The wait at the background lets the old screen go first.
    auto goOn = [] {
        GameManager::SaveGameState();
        const std::string stored = ::Settings::offlineGameSaveState();
        UIManager::Goto(BaseScreen::eState::background);
        Wait(2);
        ASSERT_TRUE(GameManager::LoadGameState(stored, GameManager::eGameStateType::OfflineRestore, false));
        Wait(4);
    };
    goOn();
    // The match was left at the second step, but the greeting comes first again.
    EXPECT_EQ(Guide().CurrentTutorial(), steps.tutorial_welcome());
    EXPECT_TRUE(Guide().IsOpen());

    GameManager::game()->player()->SetUnits(0);
    ASSERT_TRUE(GameManager::game()->Next(false));
    goOn();
    // The stored match is now in its attack phase, so the guide begins with attacks, and the
    // greeting counts as seen without being shown.
    EXPECT_EQ(Guide().CurrentTutorial(), steps.tutorial_attack1()) << "nobody has attacked yet";
    EXPECT_TRUE(steps.tutorial_welcome()->HasBeenSeen());

    GameManager::currentRound = 4; // by then he has said it all
    goOn();
    EXPECT_FALSE(Guide().IsOpen());
    EXPECT_TRUE(steps.tutorial_welcome()->HasBeenSeen());
    // Being silent doesn't mark each step as seen: this one was never reached and remains unseen.
    EXPECT_FALSE(steps.tutorial_fortify1()->HasBeenSeen());
}

TEST_F(TutorialTest, NamesAndTroopsStandBesideTheBoardOnceThePlayerHasOpenedThem)
{
    auto areSeen = [] {
        const GameChatSidebarPlayer& first = *Screen().ChatSidebar()->FindMainPlayer(GameManager::players[0]);
        // Compares the position and not whether the part is active, as the stats are slid out past
        // the edge when they aren't wanted.
        return first.Stats().Place().AnchoredPosition().x > -100;
    };
    EXPECT_FALSE(areSeen());
    // The setting is looked at in a new match, so the screen is left and the scenario started
    // again.
    ZorvGamePrefs::SetStatsPlayerEnabled(true);
    UIManager::Goto(BaseScreen::eState::background);
    Wait(2);
    GameManager::StartScenario(GameData::scenario().scenario_tutorial());
    Wait(4);
    EXPECT_TRUE(areSeen());
}

TEST_F(RemoteTutorialTest, TheSettingsHaveTheFocusOnceTheyAreExplained)
{
    Guide().Reset();
    // The focus starts on a button that the tray and the guide then cover. After the tap it has to
    // be on something that can be reached, not back on this one.
    EventSystem::Select(Screen().FindPart("Header/buttons/settings"));
    Screen().OpenTray(BaseTray::eTray::gameSettings);
    Wait(2);
    ASSERT_EQ(Guide().CurrentTutorial(), GameData::tutorial().tutorial_settingsTray());
    Tap();
    ASSERT_TRUE(EventSystem::Selected());
    EXPECT_TRUE(Screen().IsReachable(*EventSystem::Selected())) << EventSystem::Selected()->Path();
}

TEST_F(RemoteTutorialTest, ATipHasTheFocusUntilItIsReadAndThenTheGuide)
{
    ASSERT_TRUE(Guide().IsOpen());
    OverlayTooltip& tip = *UIManager::overlay()->Tooltip();
    // The tip opens while the guide is still speaking, and both want the focus. The tip has it
    // first, and closing it must hand it back to the guide's button, or the remote would have
    // nothing to press.
    tip.Open(TranslationData::tooltip().tip_homeProfileButton(), Screen().Status()->Place(), 0,
             OverlayTooltip::eEdge::top);
    Wait(2);
    EXPECT_EQ(EventSystem::Selected()->Name(), "tip");
    tip.Close();
    Wait(2);
    EXPECT_EQ(EventSystem::Selected()->Name(), "ButtonBlocker");
}
