/*
 * Opens and closes the trays of one screen and lets the loop run between the steps, since trays
 * slide or fade over time. What is checked is the current tray, which trays are still active, the
 * darkness behind them and the calls that the state's listener was told. Short runs stop in the
 * middle of an animation, runs of one second let it finish.
 */
#include "ScreenFixture.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"

using Calls = std::vector<std::string>;

namespace {
// Each test starts in the game state with three trays registered and none of them opened by the
// set-up.
class TrayTest : public ScreenFixture {
protected:
    void SetUp() override
    {
        ScreenFixture::SetUp();
        _game = *UIManager::Get(eState::game);
        AddTray(*_game, "status", eTray::gameStatus, {});
        // Closing the cards leads to the status tray, which the tests below rely on.
        AddTray(*_game, "cards", eTray::gameCards, {.doFadeBkg = true, .onCloseGoto = eTray::gameStatus});
        AddTray(*_game, "pause", eTray::gamePause, {.doFadeBkg = true, .isMoveVertical = false});
        GoTo(eState::game);
        // Told hands over what has come since it was last asked, so asking here drops the calls
        // made while entering the state.
        Told<eState::game>();
    }
    bool IsShown(const char* path) { return _game->Self().Find(path)->IsActive(); }
    BaseModule& Module(const char* path) { return *_game->Get<BaseModule>(path); }
    Image& Darkness() { return *_game->Self().Find("fade")->Get<Image>(); }

    Ref<BaseScreen> _game;
};
} // namespace

TEST_F(TrayTest, OneIsOpenAndItsFollowerComesBack)
{
    _game->OpenTray(eTray::gameStatus);
    Loop::RunFor(1);
    EXPECT_TRUE(Module("status").IsTrayOpen());
    EXPECT_NEAR(Module("status").Place().AnchoredPosition().y, 0, 0.5);

    _game->OpenTray(eTray::gameCards);
    EXPECT_TRUE(IsShown("status")); // still sliding out
    Loop::RunFor(1);
    EXPECT_FALSE(IsShown("status"));
    EXPECT_FALSE(Module("status").IsTrayOpen());
    EXPECT_NEAR(Darkness().Alpha(), 0.6, 0.01); // the board stays visible
    EXPECT_EQ(EventSystem::Selected(), _game->Self().Find("cards/btnClose"));

    Module("cards").CloseTray();
    Loop::RunFor(1);
    EXPECT_EQ(_game->CurrentTray(), eTray::gameStatus);
    EXPECT_FALSE(Darkness().IsEnabled());
    // A tray that gives way to another isn't told as closed; that call comes when nothing follows,
    // as below.
    EXPECT_EQ(Told<eState::game>(), (Calls{"open gameStatus", "open gameCards", "open gameStatus"}));

    _game->CloseTray(eTray::gameStatus);
    Loop::RunFor(1);
    EXPECT_EQ(_game->CurrentTray(), eTray::none);
    EXPECT_EQ(Told<eState::game>(), Calls{"closed gameStatus"});
}

TEST_F(TrayTest, AChangeOfMindHalfWayLeavesNothingBehind)
{
    _game->OpenTray(eTray::gamePause);
    // The fade is still under way here, so closing has to turn it round, and the alpha must end at
    // exactly 0 and later at exactly 1.
    Loop::RunFor(0.2);
    _game->CloseTray(eTray::gamePause);
    Loop::RunFor(1);
    EXPECT_FALSE(IsShown("pause"));
    EXPECT_EQ(Module("pause").CanvasGroup()->Alpha(), 0);
    _game->OpenTray(eTray::gamePause);
    Loop::RunFor(1);
    EXPECT_EQ(Module("pause").CanvasGroup()->Alpha(), 1);

    _game->CloseTray(eTray::gamePause);
    Loop::RunFor(0.1);
    // The failed opening must not stop the pause tray from finishing its way out.
    _game->OpenTray(eTray::mapSettings); // that nobody has registered
    Loop::RunFor(1);
    EXPECT_FALSE(IsShown("pause"));
    expectedLines = {"There is no tray of 'mapSettings' in the UI state 'game'"};
}

TEST_F(TrayTest, TheBackKeyClosesTraysFirst)
{
    _game->OpenTray(eTray::gameCards);
    Loop::RunFor(1);
    Tap(KeyCode::Escape);
    Loop::RunFor(1);
    EXPECT_EQ(_game->CurrentTray(), eTray::gameStatus);
    EXPECT_EQ(Now(), eState::game);
    // No tray follows the status tray, yet this key press leaves the state instead of closing it.
    Tap(KeyCode::Escape);
    Loop::RunFor(1);
    EXPECT_EQ(Now(), eState::home);
}
