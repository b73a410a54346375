/*
 * Drives the focus of the game screen by keys, pad motion and direct calls, and reads back which
 * control is selected, enabled or enlarged. Popups, trays and named freezes lay themselves over
 * the screen's controls, and what they froze has to come back with the former selection once they
 * close. The fixture enters the game screen under the tv profile; each test then lets the loop run
 * between steps, since focus, scrolling and closing take time.
 */
#include "ScreenFixture.h"
#include "engine/controls/ListView.h"
#include "ui/focus/AutoSelectProxy.h"
#include "ui/focus/HoverButton.h"
#include "ui/focus/HoverManager.h"

namespace {
class FocusTest : public ScreenFixture {
protected:
    void SetUp() override
    {
        ScreenFixture::SetUp();
        Platform::Init(*Platform::Profile("tv"));
        GoTo(eState::game);
        first = Find("first");
        second = Find("second");
    }
    // The path has to lead to a HoverButton under the current screen, as both results are
    // dereferenced unchecked.
    HoverButton& Find(const char* path) { return *UIManager::current->Self().Find(path)->Get<HoverButton>(); }
    HoverManager& Focus() { return *UIManager::current->hoverManager; }
    std::string Selected() { return EventSystem::Selected() ? EventSystem::Selected()->Name() : ""; }

    Ref<HoverButton> first, second;
};
} // namespace

TEST_F(FocusTest, GrowsWhereItIsAndComesBackFromWhatVanished)
{
    EXPECT_EQ(Selected(), "first");
    Loop::RunFor(0.5);
    EXPECT_GT(first->Self().LocalScale().x, 1.1);
    Tap(KeyCode::Right);
    EXPECT_EQ(Selected(), "second");
    Loop::RunFor(0.5);
    EXPECT_NEAR(first->Self().LocalScale().x, 1, 0.01);
    EXPECT_EQ(Focus().CurrentSelected(), &second->hover());

    second->SetInteractable(false); // it can't stay large for that
    Tap(KeyCode::Left);
    Loop::RunFor(0.5);
    EXPECT_NEAR(second->Self().LocalScale().x, 1, 0.01);
    second->SetInteractable(true);
    Tap(KeyCode::Right);

    // With the clock's scale at 0, the return of the focus can't depend on scaled time.
    Clock::SetScale(0); // also in a pause
    second->Self().SetActive(false);
    Loop::RunFor(0.5);
    EXPECT_EQ(Selected(), "first");
    expectedLines = {"The focus leaves what can't be seen: second"};
    // Active again, so that it can be found as the closest control to the second point below.
    second->Self().SetActive(true);
    EXPECT_EQ(Focus().GetCloseSelectable(glm::vec2(300, 360)), first.Get());
    EXPECT_EQ(Focus().GetCloseSelectable(glm::vec2(1280, 360)), second.Get());
}

TEST_F(FocusTest, LayersFreezeAndGiveBackInReverseOrder)
{
    Focus().SetFocus(second.Get());
    Focus().EnableFreeze("popup");
    EXPECT_FALSE(first->IsEnabled());
    Focus().EnableFreeze("tooltip");
    // "tooltip" was frozen last, so ending "popup" first changes nothing yet. Once "tooltip" ends,
    // both are lifted, and the focus returns to second although the selection was cleared in
    // between.
    Focus().DisableFreeze("popup"); // not its turn
    EXPECT_FALSE(first->IsEnabled());
    EventSystem::Select(nullptr);
    Focus().DisableFreeze("tooltip"); // now both
    EXPECT_TRUE(first->IsEnabled());
    EXPECT_EQ(Selected(), "second");
}

TEST_F(FocusTest, APopupTakesItAndGivesItBack)
{
    Focus().SetFocus(second.Get());
    // No answer yet; the popup's callback overwrites it, and 1 is what the cancel button gives.
    int answer = -1;
    Popup().Open(
        OverlayPopup::Type::Attention, true, true, [&](OverlayPopup::Response response) { answer = int(response); },
        UICopy::Row("popup_quitApp"));
    Loop::RunFor(1);
    EXPECT_EQ(Selected(), "btnOk");
    Tap(KeyCode::Left);
    EXPECT_EQ(Selected(), "btnCancel");
    Tap(KeyCode::Return);
    Loop::RunFor(1);
    EXPECT_EQ(answer, 1);
    EXPECT_EQ(Selected(), "second");
}

// Whatever opens and closes above each other, the screen's controls come back.
TEST_F(FocusTest, NothingStaysFrozen)
{
    BaseScreen& game = *UIManager::current;
    BaseModule& cards = *game.Get<BaseModule>("cards");
    game.AddModule(&cards);
    game.AddTray(eTray::gameCards, cards, true, cards.Self());
    Focus().SetFocus(second.Get());

    Popup().Open(OverlayPopup::Type::Error, true, false, {}, UICopy::Row("popup_quitApp"));
    Loop::RunFor(1);
    // Two popups have opened, but a single Return has to free the screen, so the replaced one may
    // not leave its freeze behind.
    Popup().Open(OverlayPopup::Type::Error, true, false, {}, UICopy::Row("popup_quitApp")); // in its place
    Loop::RunFor(1);
    Tap(KeyCode::Return);
    Loop::RunFor(1);
    EXPECT_TRUE(first->IsEnabled());
    EXPECT_EQ(Selected(), "second");

    game.OpenTray(eTray::gameCards);
    Loop::RunFor(1);
    // The answer closes the tray underneath, so the layers end in another order than the reverse
    // of their opening.
    Popup().Open(
        OverlayPopup::Type::Attention, [&](OverlayPopup::Response) { game.CloseTray(eTray::gameCards); },
        UICopy::Row("popup_quitApp"));
    Loop::RunFor(1);
    Tap(KeyCode::Return); // the tray goes before the popup has gone
    Loop::RunFor(1);
    EXPECT_TRUE(first->IsEnabled());
    EXPECT_EQ(Selected(), "second");

    game.OpenTray(eTray::gameCards);
    Loop::RunFor(0.1);
    game.CloseTray(eTray::gameCards);
    Loop::RunFor(0.1);
    // The unfinished closing may not catch up with the tray after it has opened again: its own
    // button has to be enabled.
    game.OpenTray(eTray::gameCards); // while it still slides out
    Loop::RunFor(1);
    EXPECT_TRUE(cards.Get<Selectable>("trade")->IsEnabled());
}

TEST_F(FocusTest, NothingLightsUpForAScreenThatHasLeft)
{
    const Object& screen = *first->Self().Parent();
    // Asserted first, since the check at the end would mean nothing if the glow had been off all
    // along.
    ASSERT_TRUE(screen.Find("NormalGlow")->IsActive());
    Focus().Exit();
    first->hover().SetFocus(true, false);
    EXPECT_FALSE(screen.Find("NormalGlow")->IsActive());
}

TEST_F(FocusTest, AHeldKeyPressesOnce)
{
    int presses = 0;
    EventToken token = first->Clicked.Add([&] { ++presses; });
    // Sends the key down without a release, so the OnSubmit below arrives while it is held and
    // isn't counted. The release makes the next Tap count as the second press.
    Input::Send({Kind::Key, {}, int(KeyCode::Return), true});
    Loop::RunFor(0.5);
    first->OnSubmit(); // as if it came again
    Input::Send({Kind::Key, {}, int(KeyCode::Return), false});
    Loop::RunFor(0.1);
    EXPECT_EQ(presses, 1);
    Tap(KeyCode::Return);
    EXPECT_EQ(presses, 2);

    UIManager::Goto(eState::settings);
    Loop::RunFor(0.05);
    Tap(KeyCode::Return); // under the black
    EXPECT_EQ(presses, 2);
}

TEST_F(FocusTest, AShakeCountsOnceUntilTheRemoteIsStill)
{
    // Asked once beforehand, so that the comparison below holds the shakes alone.
    Told<eState::game>();
    // Six of the nine readings are 2 or higher, yet just two shakes may be told.
    for (float g : {3.0f, 0.9f, 2.0f, 3.0f, 3.5f, 1.1f, 3.0f, 0.9f, 3.0f}) {
        Input::Send({Kind::PadMotion, {g, 0}});
        Loop::RunFor(0.1);
    }
    EXPECT_EQ(Told<eState::game>(), (std::vector<std::string>{"shake", "shake"}));
}

TEST_F(FocusTest, ALongListKeepsItsRowInSight)
{
    // 60 rows of 50 make 3000 units in a view of 200. Cells are named after the row they show.
    struct : ListOwner {
        int RowCount() override { return 60; }
        float RowHeight(int) override { return 50; }
        void ShowRow(int row, Object& cell) override { cell.SetName(std::to_string(row)); }
    } rows;
    ListView& list = Object::New("list", &UIManager::current->Self()).Add<ListView>();
    list.Place().SetSize({300, 200});
    Object& cell = Object::New("cell", &list.Self());
    cell.Add<Rectangle>();
    cell.Add<HoverButton>();
    list.SetTemplate(&cell);
    cell.SetActive(false);
    list.SetOwner(&rows);
    list.Reload();
    Focus().AddAutoScroll(&list, 0, 0, 0, 0); // to the middle of the view
    // Row 3 spans 150 to 200, so it has a cell before any scrolling.
    Focus().SetFocus(list.CellOf(3)->Get<Selectable>());
    Loop::RunFor(5);
    // The row's middle, 175, less half the view, 100, gives 75. The view then covers 75 to 275,
    // which brings in row 5 at 250 to 300.
    EXPECT_NEAR(list.Position(), 3 * 50 + 25 - 100, 1);
    EXPECT_TRUE(list.CellOf(5)); // it came in
    // The list stays in the screen's tree, while rows ends with this function.
    list.SetOwner(nullptr);
}

TEST_F(FocusTest, ProxiesPassItOn)
{
    Object& made = Object::New("proxy", &UIManager::current->Self());
    AutoSelectProxy& proxy = made.Add<AutoSelectProxy>();
    proxy.down = {first};
    proxy.OnSelect({Direction::Down});
    Loop::RunFor(0.1);
    EXPECT_EQ(Selected(), "first");
    proxy.up = {second};
    // There is no list for the right, so the failsafe passes the focus on to the one for up, which
    // holds second.
    proxy.rightFailsafe = Direction::Up;
    made.SetPosition({1900, 540, 0}); // nothing further right
    proxy.OnSelect({Direction::Right});
    Loop::RunFor(0.1);
    EXPECT_EQ(Selected(), "second");
}

// Keys steer on desktops too, where no look of the game's own shows the focus.
TEST_F(FocusTest, KeysFindBackOnDesktops)
{
    Platform::Init(*Platform::Profile("desktop"));
    Focus().SetFocus(second.Get());
    Popup().Open(OverlayPopup::Type::Attention, true, false, {}, UICopy::Row("popup_quitApp"));
    Loop::RunFor(1);
    Tap(KeyCode::Return);
    Loop::RunFor(1);
    // From second, Left leads to first, so the popup must have given the place back on this
    // profile too.
    Tap(KeyCode::Left);
    EXPECT_EQ(Selected(), "first");

    int presses = 0;
    EventToken token = first->Clicked.Add([&] { ++presses; });
    Focus().SetFocus(first.Get());
    // An open spinner keeps Return from the selected button; the same key works again after it has
    // closed.
    Overlay().Spinner()->Open(true, true, UICopy::Row("ui_spinner_lobby_loading"));
    Tap(KeyCode::Return);
    EXPECT_EQ(presses, 0);
    Overlay().Spinner()->Close();
    Loop::RunFor(1);
    Tap(KeyCode::Return);
    EXPECT_EQ(presses, 1);
}
