/*
 * Drives buttons, toggles, sliders, text fields, scroll views and lists with simulated pointer and
 * key input, and checks what they report. Handlers append letters to told, so one string
 * comparison shows which events came, how often and in which order. The string carries over from
 * step to step within a test unless it is cleared. Several tests change or destroy controls from
 * inside their own events, which the controls have to survive.
 */
#include "InterfaceFixture.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TextField.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"

namespace {
class ControlTest : public InterfaceFixture {
protected:
    // The letters go to the fixture's told, and the token is kept in the fixture so that the
    // subscription isn't tied to this call.
    void Tell(Object& object, const std::string& what)
    {
        tokens.push_back(object.Get<Button>()->Clicked.Add([this, what] { told += what; }));
    }
    std::vector<EventToken> tokens;
};

// Supplies rows from a vector of heights, so a test changes the list by changing the vector and
// reloading.
class Owner : public ListOwner {
public:
    std::vector<float> heights;
    std::function<void()> onShow;
    int RowCount() override { return int(heights.size()); }
    float RowHeight(int row) override { return heights[row]; }
    void ShowRow(int row, Object& cell) override
    {
        cell.Find("text")->Get<Label>()->SetText(std::to_string(row));
        // onShow is emptied before it is called, so a handler that reloads the list, and thereby
        // gets here again, runs once instead of recursing without end.
        if (onShow) std::exchange(onShow, nullptr)();
    }
};
} // namespace

TEST_F(ControlTest, ClickGoesToTheTopmostAndNeedsPressAndReleaseOnOne)
{
    Object& canvas = Build(R"(<Box>
        <Canvas name="main">
            <Button name="under" shape="plain" size="400 400"/>
            <Shape name="cover" size="100 100"/>
            <Button name="other" shape="plain" at="600 0" size="100 100"><Label text="x"/></Button>
            <Canvas name="fade" mode="nested" order="4"><Shape name="front" size="50 50" at="0 150" takes-pointer="false"/></Canvas>
        </Canvas>
        <Canvas name="overlay" order="3"><Button name="top" shape="plain" size="60 60" at="0 150"/></Canvas>
    </Box>)");
    Object &under = *canvas.Find("main/under"), &other = *canvas.Find("main/other"), &top = *canvas.Find("overlay/top");
    Tell(under, "u");
    Tell(other, "o");
    Tell(top, "t");
    Click(other);
    Click(under); // its middle is covered
    EXPECT_EQ(told, "o");
    // The overlay has order 3 and lies behind the nested canvas with order 4, whose shape covers
    // the button's middle but takes no pointer yet.
    Click(top);
    EXPECT_EQ(told, "ot") << "the canvas in front takes no pointer, the one behind is covered";
    canvas.Find("main/fade/front")->Get<Graphic>()->SetTakesPointer(true);
    Click(top);
    EXPECT_EQ(told, "ot");

    // The cover stays visible and in place, but the pointer now passes through to the button below
    // it.
    canvas.Find("main/cover")->Add<Group>().SetBlocksInput(false);
    Click(under);
    EXPECT_EQ(told, "otu");
    // Pressed on one button and released over another, so neither is clicked.
    Point(other.OwnRectangle()->CenterPixel());
    Press(true);
    Point({960, 540});
    Press(false);
    EXPECT_EQ(told, "otu");

    // Not interactable and not enabled differ: the first still stops the pointer without a click,
    // the second lets it through. Nothing lies behind this button, so the hit is then null.
    other.Get<Button>()->SetInteractable(false);
    Click(other);
    EXPECT_EQ(EventSystem::HitAt(other.OwnRectangle()->CenterPixel()), other.Get<Graphic>())
        << "it still takes the pointer";
    other.Get<Button>()->SetEnabled(false);
    EXPECT_EQ(EventSystem::HitAt(other.OwnRectangle()->CenterPixel()), nullptr);
    EXPECT_EQ(told, "otu");
}

TEST_F(ControlTest, RowMayRebuildItsListInItsClick)
{
    Object& canvas = Build(R"(<Canvas><Column name="list" width="300">
        <Button name="row" shape="plain" height="50"/></Column></Canvas>)");
    Object& list = *canvas.Find("list");
    // A copy kept outside the list, since rebuilding destroys the list's own rows. Its parent is
    // inactive, so the copy neither shows nor takes clicks.
    Ref<Object> pattern = list.Clone(&canvas).Find("row");
    pattern->Parent()->SetActive(false);
    int built = 0;
    // Runs inside the click of a row that it destroys. The new rows' handlers are bound to the
    // pattern, which outlives them.
    std::function<void()> rebuild = [&] {
        ++built;
        list.DestroyChildren();
        for (int i = 0; i < 3; ++i) pattern->Clone(&list).Get<Button>()->Clicked.Add(*pattern, rebuild);
    };
    rebuild();
    for (int i = 0; i < 3; ++i) Click(list.Child(i));
    // One direct call and one for each of the three clicks. The row to click is looked up anew
    // each time, as the previous ones are gone.
    EXPECT_EQ(built, 4);
    EXPECT_EQ(list.ChildCount(), 3);
    EXPECT_FLOAT_EQ(list.OwnRectangle()->Height(), 150);
}

TEST_F(ControlTest, TheSecondOfTwoPressesIsNotForWhatTheFirstOneOpened)
{
    Object& canvas = Build(R"(<Canvas><Button name="door" shape="plain" size="200"/>
        <Box name="room" active="false"><Button name="inside" shape="plain" size="300"/></Box></Canvas>)");
    Object &door = *canvas.Find("door"), &room = *canvas.Find("room"), &inside = *room.Find("inside");
    Tell(door, "d");
    Tell(inside, "i");
    tokens.push_back(door.Get<Button>()->Clicked.Add([&] {
        room.SetActive(true);
        EventSystem::Select(&inside);
    }));
    // The same steps run with the pointer and with the Return key, which goes to the selected
    // object and ignores the argument. The plus turns both lambdas into function pointers, so that
    // the list has one element type.
    for (const auto& press : {+[](Object& one) { Click(one); }, +[](Object&) { Tap(KeyCode::Return); }}) {
        // Sets the last press of the previous round far enough back that it can't count as the
        // first of a pair.
        Loop::RunFor(1);
        room.SetActive(false);
        EventSystem::Select(&door);
        told.clear();
        press(door);
        // Only 0.15 seconds after the door opened the room, a press on what now lies there is
        // taken for the second half of a double press and dropped.
        Loop::RunFor(0.15);
        press(inside);
        EXPECT_EQ(told, "d");
        press(inside);
        press(inside);
        EXPECT_EQ(told, "dii") << "that one is meant, and twice is twice";
    }
}

TEST_F(ControlTest, TheSecondOfTwoPressesIsNotForTheNextRow)
{
    Object& row = *Build(R"(<Canvas><Button name="row" shape="plain" size="200"/></Canvas>)").Find("row");
    tokens.push_back(row.Get<Button>()->Clicked.Add([this] {
        told += "r";
        // Here the object stays the same while its meaning changes, so the handler has to say so
        // itself; otherwise the second press would count for the next row.
        EventSystem::EndPress(); // the next one has moved up
    }));
    for (const auto& press : {+[](Object& one) { Click(one); }, +[](Object&) { Tap(KeyCode::Return); }}) {
        Loop::RunFor(1);
        told.clear();
        EventSystem::Select(&row);
        press(row), press(row);
        EXPECT_EQ(told, "r");
        // After this pause a press counts again.
        Loop::RunFor(0.4);
        press(row);
        EXPECT_EQ(told, "rr");
    }
}

TEST_F(ControlTest, DragTakesTheClickFromAButton)
{
    Object& canvas = Build(R"(<Canvas>
        <ScrollView name="view" shape="plain" with="Mask" size="400 300" content="content" scrolls="vertical">
            <Column name="content" anchor="top fill"><Button name="button" shape="plain" height="900"/></Column>
        </ScrollView></Canvas>)");
    ScrollView& view = *canvas.Find("view")->Get<ScrollView>();
    Rectangle& content = *view.Content();
    Tell(*canvas.Find("view/content/button"), "c");
    EXPECT_EQ(view.NormalizedPosition().y, 1);
    Point({960, 540});
    Press(true);
    // Five pixels are within what a click allows; the drag below goes further and costs the button
    // its click.
    Point({960, 545});
    Press(false);
    EXPECT_EQ(told, "c") << "a little movement is still a click";
    Press(true);
    Point({960, 560});
    Point({960, 660});
    // The whole way from the press counts, 660 - 545 = 115, including the part before the drag was
    // recognised.
    EXPECT_NEAR(content.AnchoredPosition().y, 115, 0.1) << "the content's y grows while scrolling down";
    Press(false);
    EXPECT_EQ(told, "c");
    EXPECT_GT(view.Velocity().y, 0);
    Loop::RunFor(3);
    float ran = content.AnchoredPosition().y;
    // Released while moving, the content runs on by itself and comes to rest.
    EXPECT_GT(ran, 120);
    EXPECT_EQ(view.Velocity(), glm::vec2(0));

    view.SetNormalizedPosition({0, 0});
    // Normalized 1 is the top and 0 the end, which is the content's 900 less the view's 300.
    EXPECT_FLOAT_EQ(content.AnchoredPosition().y, 600);
    Point({960, 540});
    Press(true);
    Point({960, 640});
    Point({960, 680});
    // Beyond the end the content still follows, and it returns to 600 after the release.
    EXPECT_GT(content.AnchoredPosition().y, 610) << "elastic";
    Press(false);
    Loop::RunFor(2);
    EXPECT_NEAR(content.AnchoredPosition().y, 600, 0.1);
    Input::Send({Kind::Wheel, {0, 1}});
    Loop::RunFor(1);
    // One notch of the wheel moves the content by 90.
    EXPECT_NEAR(content.AnchoredPosition().y, 510, 0.1);
}

TEST_F(ControlTest, OnlyOneOfTheTwoSettersTells)
{
    Object& canvas = Build(R"(<Canvas>
        <Toggle name="a" shape="plain" size="50 50" group="../group"/><Toggle name="b" shape="plain" size="50 50" at="100 0" group="../group"/>
        <Box name="group" with="ToggleGroup"/>
        <Slider name="slider" shape="plain" size="200 30" at="0 200"/>
        <TextField name="field" shape="plain" size="300 50" at="0 300" limit="5"/>
    </Canvas>)");
    Toggle &a = *canvas.Find("a")->Get<Toggle>(), &b = *canvas.Find("b")->Get<Toggle>();
    Slider& slider = *canvas.Find("slider")->Get<Slider>();
    TextField& field = *canvas.Find("field")->Get<TextField>();
    tokens.push_back(a.ValueChanged.Add([&](bool on) { told += on ? "A" : "a"; }));
    tokens.push_back(b.ValueChanged.Add([&](bool on) { told += on ? "B" : "b"; }));
    tokens.push_back(slider.ValueChanged.Add([&](float value) {
        told += "s";
        // The nested call sends a second event with 0.5, which isn't above the limit, so the
        // correction ends there.
        if (value > 0.5f) slider.SetValue(0.5f); // a limit that corrects itself through its event
    }));
    tokens.push_back(field.ValueChanged.Add([&](const std::string& text) { told += text; }));
    a.SetOnSilently(true);
    slider.SetValueSilently(0.4f);
    field.SetValueSilently("x");
    EXPECT_EQ(told, "");
    a.SetOn(true);
    slider.SetValue(0.4f);
    field.SetValue("x");
    EXPECT_EQ(told, "") << "nothing differs";
    b.SetOn(true);
    slider.SetValue(0.9f);
    field.SetValue("yz");
    // Turning b on makes the group turn a off first, hence a before B. The slider tells twice, for
    // 0.9 and for its correction to 0.5.
    EXPECT_EQ(told, "aBssyz");
    EXPECT_FLOAT_EQ(slider.Value(), 0.5f);
    Click(b.Self());
    EXPECT_TRUE(b.IsOn()) << "a group that allows none off keeps it on";
    canvas.Find("group")->Get<ToggleGroup>()->SetAllowsNone(true);
    Click(b.Self());
    EXPECT_FALSE(b.IsOn());

    told.clear();
    // On a width of 200 the three positions give 0.01, 0.21 and 0.41, all below the handler's
    // limit. The release changes nothing and tells nothing.
    Point(slider.Place().Pixels().low + glm::vec2(2, 15));
    Press(true);
    Point(slider.Place().Pixels().low + glm::vec2(42, 15));
    Point(slider.Place().Pixels().low + glm::vec2(82, 15));
    Press(false);
    EXPECT_EQ(told, "sss") << "every change of a drag";
    EXPECT_NEAR(slider.Value(), 0.41f, 0.001f);
}

TEST_F(ControlTest, ArrowsMoveTheSelection)
{
    Object& canvas = Build(R"(<Canvas><Grid name="grid" cell="100 100" spacing="20" columns="3">
        <Button name="0" shape="plain"/><Button name="1" shape="plain"/><Button name="2" shape="plain"/>
        <Button name="3" shape="plain" up="../gone"/><Button name="4" shape="plain" navigation="explicit" right="../0"/><Button name="5" shape="plain" navigation="none"/>
        <Button name="gone" shape="plain" active="false"/>
    </Grid></Canvas>)");
    Object& grid = *canvas.Find("grid");
    EventSystem::Select(grid.Find("0"));
    auto selected = [] { return EventSystem::Selected() ? EventSystem::Selected()->Name() : ""; };
    // Each move starts where the one before ended. Up from 4 stays, since its explicit navigation
    // names only a right neighbour. Up from 3 names an inactive button, so the nearest one in the
    // grid, 0, is taken instead.
    struct {
        KeyCode key;
        const char* to;
    } const moves[] = {
        {KeyCode::Right, "1"}, {KeyCode::Right, "2"}, {KeyCode::Right, "2"}, {KeyCode::Left, "1"}, {KeyCode::Down, "4"},
        {KeyCode::Up, "4"},    {KeyCode::Right, "0"}, {KeyCode::Down, "3"},  {KeyCode::Up, "0"},   {KeyCode::Down, "3"},
    };
    for (const auto& [key, to] : moves) {
        Tap(key);
        EXPECT_EQ(selected(), to);
    }
    Tell(*grid.Find("3"), "3");
    Tap(KeyCode::Return);
    EXPECT_EQ(told, "3");

    EventSystem::Select(grid.Find("0"));
    // No release is sent, so the key stays down. The steps after the first move add up to 0.5
    // seconds, when the repeat is due.
    Input::Send({Kind::Key, {}, int(KeyCode::Right), true});
    Loop::Step(0.1);
    EXPECT_EQ(selected(), "1");
    Loop::Step(0.4);
    EXPECT_EQ(selected(), "1");
    Loop::Step(0.1);
    EXPECT_EQ(selected(), "2") << "held, it repeats after half a second";

    grid.SetActive(false);
    Loop::Step(0.1);
    EXPECT_EQ(selected(), "2") << "merely inactive";
    // An inactive selection is kept, but a destroyed one is cleared.
    grid.Find("2")->Destroy();
    EXPECT_EQ(EventSystem::Selected(), nullptr);
}

TEST_F(ControlTest, ScrollViewFollowsTheSelection)
{
    Object& canvas =
        Build(R"(<Canvas><ScrollView name="view" shape="plain" size="300 200" content="content" scrolls="vertical">
        <Column name="content" anchor="top fill"><Button name="a" shape="plain" height="150"/><Button name="b" shape="plain" height="150"/>
            <Button name="c" shape="plain" height="150"/></Column></ScrollView></Canvas>)");
    ScrollView& view = *canvas.Find("view")->Get<ScrollView>();
    EventSystem::Select(canvas.Find("view/content/a"));
    Tap(KeyCode::Down);
    Loop::RunFor(1);
    // b ends at 300 in the content, and the view shows 200. A scroll of 130 brings b into view
    // with 30 to spare.
    EXPECT_NEAR(view.Content()->AnchoredPosition().y, 130, 0.1);
    Tap(KeyCode::Down);
    Loop::RunFor(1);
    // c would need 450 + 30 - 200 = 280, but the content ends at 450 - 200 = 250.
    EXPECT_NEAR(view.Content()->AnchoredPosition().y, 250, 0.1) << "no further than its end";
}

TEST_F(ControlTest, TextFieldEditsOneLine)
{
    Object& canvas =
        Build(R"(<Canvas><TextField name="field" shape="plain" size="300 50" limit="6" value="old"/></Canvas>)");
    TextField& field = *canvas.Find("field")->Get<TextField>();
    tokens.push_back(
        field.EditEnded.Add([&](const std::string& text, bool cancelled) { told += text + (cancelled ? "!" : "."); }));
    Click(field.Self());
    EXPECT_TRUE(field.HasFocus());
    // Key and text are sent in the same step, as a keyboard does, so the check below can tell that
    // the key was swallowed.
    Input::Send({Kind::Key, {}, int(KeyCode::A), true});
    Input::Send({Kind::Text, {}, 0, false, false, "a\n\U0001F600b"});
    Loop::Step(0.1);
    EXPECT_EQ(field.Value(), "a\U0001F600b") << "the first press marks all, and a line break isn't taken";
    EXPECT_FALSE(Input::IsHeld(KeyCode::A)) << "keys that write aren't reported";
    Write("c\U0001F600d");
    // The limit of 6 counts an emoji as two. With c the text has five, the emoji would make seven,
    // and d is dropped too although it alone would fit.
    EXPECT_EQ(field.Value(), "a\U0001F600bc") << "never half a character, and nothing behind it";
    // The caret goes back over c and b, and one Backspace then removes the whole emoji.
    Tap(KeyCode::Left);
    Tap(KeyCode::Left);
    Tap(KeyCode::Backspace);
    EXPECT_EQ(field.Value(), "abc");
    Tap(KeyCode::Return);
    EXPECT_FALSE(field.HasFocus());
    // The field is still selected, so Return starts a new edit. Escape then drops the zz and
    // reports the old text as cancelled.
    Tap(KeyCode::Return);
    Write("zz");
    Tap(KeyCode::Escape);
    EXPECT_EQ(told, "abc.abc!");
    field.SetReadOnly(true);
    Click(field.Self());
    // Read-only, the field can still be clicked into but takes no text, so the edit ends with abc
    // unchanged.
    Write("no");
    canvas.SetActive(false);
    EXPECT_EQ(told, "abc.abc!abc.") << "a screen that goes ends the edit";
    EXPECT_TRUE(Input::IsQuiet());
}

TEST_F(ControlTest, TextFieldWraps)
{
    Object& canvas = Build(R"(<Canvas>
        <TextField name="field" shape="plain" size="300 80" inset="0 0 0 0" wraps="true"/><Button name="below" shape="plain" size="50 50" at="0 -100"/>
    </Canvas>)");
    TextField& field = *canvas.Find("field")->Get<TextField>();
    Rectangle& caret = *canvas.Find("field/view/caret")->OwnRectangle();
    Click(field.Self());
    const float first = caret.AnchoredPosition().y;
    const std::string words =
        "one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen";
    Write(words);
    EXPECT_GT(field.TextLabel()->LineCount(), 3);
    EXPECT_LT(caret.AnchoredPosition().x, 300);
    // The field is 80 high and the text needs more, so the caret at its end has to stay above the
    // lower edge.
    EXPECT_GT(caret.AnchoredPosition().y, -80) << "the text slides up";
    EXPECT_LT(caret.AnchoredPosition().y, first);
    // One press fewer than there are lines leads to the first line without leaving the field.
    for (int i = field.TextLabel()->LineCount(); i > 1; --i) Tap(KeyCode::Up);
    EXPECT_TRUE(field.HasFocus());
    EXPECT_NEAR(caret.AnchoredPosition().y, first, 1);
    Tap(KeyCode::Home);
    Write("a\nb ");
    // The line break becomes a space here, where the field that doesn't wrap left it out.
    EXPECT_EQ(field.Value(), "a b " + words);
    // One press more than it takes to reach the last line, so the final one leaves the field.
    for (int i = field.TextLabel()->LineCount(); i > 0; --i) Tap(KeyCode::Down);
    EXPECT_EQ(EventSystem::Selected(), canvas.Find("below")) << "below the last line it leaves";
}

TEST_F(ControlTest, ListViewRecyclesItsCells)
{
    Object& canvas = Build(R"(<Canvas><ListView name="list" shape="plain" with="Mask" size="300 200" template="cell">
        <Box name="cell" height="50"><Label name="text" text=""/></Box></ListView></Canvas>)");
    ListView& list = *canvas.Find("list")->Get<ListView>();
    Owner owner;
    list.SetOwner(&owner);
    for (int i = 0; i < 1000; ++i) owner.heights.push_back(i % 2 ? 40.0f : 60.0f);
    // Reloads from within the first ShowRow, while the outer reload is still filling cells.
    owner.onShow = [&] { list.Reload(); };
    list.Reload();
    list.Reload();
    // 500 rows of 60 and 500 of 40.
    EXPECT_FLOAT_EQ(list.Content()->Height(), 50000);
    auto shown = [&](int row) {
        return list.CellOf(row) ? list.CellOf(row)->Find("text")->Get<Label>()->Text() : "none";
    };
    // Rows 0 to 3 fill the 200 of the view exactly, so row 4 only touches its edge and gets no
    // cell.
    EXPECT_EQ(shown(3), "3");
    EXPECT_EQ(shown(4), "none");
    // Each pair of rows is 100 high, so row 500 starts at 25000 and its top meets the top of the
    // view, 540 + 100 = 640.
    list.SetPosition(25000);
    EXPECT_EQ(shown(3), "none");
    EXPECT_EQ(shown(500), "500");
    EXPECT_NEAR(list.CellOf(500)->OwnRectangle()->Pixels().high.y, 640, 0.01);
    for (int i = 0; i < 100; ++i) list.SetPosition(float(i * 333));
    // At most five rows can overlap the view at once, so after a hundred jumps the count stays
    // small only if cells are used again.
    EXPECT_LE(list.Content()->Self().ChildCount(), 7);
    owner.heights.resize(2);
    list.Reload();
    EXPECT_EQ(shown(1), "1");
    // The two rows left are shorter than the view, so the old position is brought back to the
    // start.
    EXPECT_FLOAT_EQ(list.Position(), 0);
}
