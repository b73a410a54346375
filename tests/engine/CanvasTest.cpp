/*
 * Builds interfaces from markup, changes a window size, text, width or active state, and compares
 * the resulting rectangles with sizes worked out by hand. Most checks read a value right after the
 * change, since layout has to be current whenever it is asked for. Tests that resize the window or
 * run tweens step the loop first. The canvas is 1920 by 1080 units, so at that window size a unit
 * is a pixel.
 */
#include "InterfaceFixture.h"
#include "engine/canvas/AspectFitter.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LineLayout.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Tween.h"

namespace {
class CanvasTest : public InterfaceFixture {};

// Reads its width inside the callback, which shows that the new size is already in place when the
// change is told.
class Listener : public CanvasComponent {
public:
    int calls = 0;
    float width = 0;
    void RectChanged() override
    {
        ++calls;
        width = Place().Width();
    }
};
} // namespace

TEST_F(CanvasTest, AnchorsPlaceElementsAndTheirWorldPositionIsThePixel)
{
    Object& canvas = Build(R"(<Canvas>
        <Box name="center" size="100 50"/>
        <Box name="corner" anchor="top right" at="-10 -20" size="100 50"/>
        <Box name="bar" anchor="top fill" margin="30 0 40 0" height="60"/>
        <Box name="half" anchors="0 0 0.5 1" margin="4"/>
    </Canvas>)");
    Window::SetSize({960, 540});
    Loop::Step(0.1);
    // The window is half the canvas size, so each unit is half a pixel. The corner's right edge is
    // (1920 - 10) / 2 = 955 and its top (1080 - 20) / 2 = 530; the bar runs from 30 / 2 = 15 to
    // (1920 - 40) / 2 = 940.
    struct {
        const char* name;
        Rect pixels;
    } const cases[] = {
        {"center", {{455, 257.5f}, {505, 282.5f}}},
        {"corner", {{905, 505}, {955, 530}}},
        {"bar", {{15, 510}, {940, 540}}},
        {"half", {{2, 2}, {478, 538}}},
    };
    for (const auto& [name, pixels] : cases) EXPECT_EQ(canvas.Find(name)->OwnRectangle()->Pixels(), pixels) << name;

    Rectangle& corner = *canvas.Find("corner")->OwnRectangle();
    corner.Self().SetPosition({100, 200, 0});
    EXPECT_EQ(corner.Pixels().high, glm::vec2(100, 200)) << "the pivot is its upper right corner";
    // World position (100, 200) is (200, 400) in canvas units, and the anchor is the canvas's
    // upper right corner at (1920, 1080).
    EXPECT_EQ(corner.AnchoredPosition(), glm::vec2(200 - 1920, 400 - 1080));
    // The offset from the anchor stays the same while the anchor moves to the lower left, so the
    // element itself moves on the screen.
    corner.SetAnchors(glm::vec2(0));
    EXPECT_EQ(corner.AnchoredPosition(), glm::vec2(200 - 1920, 400 - 1080)) << "anchors leave position and size";
    EXPECT_EQ(corner.Size(), glm::vec2(100, 50));
}

TEST_F(CanvasTest, SizesAreNeverStale)
{
    Object& canvas = Build(R"(<Canvas>
        <Column name="panel" width="400" padding="10" spacing="5">
            <Row name="row" spacing="5"><Label name="a" text="one"/><Label name="b" text="two"/></Row>
            <Column name="inner"><Label name="text" text="short"/></Column>
            <Box name="below" height="30"/>
        </Column>
    </Canvas>)");
    Rectangle& panel = *canvas.Find("panel")->OwnRectangle();
    Rectangle& below = *canvas.Find("panel/below")->OwnRectangle();
    Label& text = *canvas.Find("panel/inner/text")->Get<Label>();
    // Line height depends on the font, so it is measured here and later heights are given as
    // multiples of it.
    float line = text.Place().Height(), height = panel.Height(), y = below.Self().Position().y;
    EXPECT_GT(line, 20);

    text.SetText("first\nsecond\nthird");
    EXPECT_FLOAT_EQ(panel.Height(), height + 2 * line) << "read right after the change";
    // The panel grows by two lines around its middle: its top rises by one line and the box sinks
    // by two against that top, which leaves one line down.
    EXPECT_FLOAT_EQ(below.Self().Position().y, y - line);
    text.SetText("a text that is so long that it has to break within the width which its column leaves to it");
    panel.SetWidth(200);
    // 200 less the padding of 10 on both sides.
    EXPECT_FLOAT_EQ(text.Place().Width(), 180);
    float narrow = panel.Height();
    panel.SetWidth(1500);
    EXPECT_LT(panel.Height(), narrow) << "a height follows the width at once";

    Rectangle& b = *canvas.Find("panel/row/b")->OwnRectangle();
    // The row closes up by the width of the hidden label and the spacing of 5 that went with it.
    float x = b.Self().Position().x, gone = canvas.Find("panel/row/a")->OwnRectangle()->Width() + 5;
    canvas.Find("panel/row/a")->SetActive(false);
    EXPECT_NEAR(b.Self().Position().x, x - gone, 0.01);
    canvas.Find("panel/row")->Destroy();
    EXPECT_LT(panel.Height(), narrow);

    canvas.SetActive(false);
    text.SetText("x\nx\nx\nx");
    EXPECT_FLOAT_EQ(text.Place().Height(), 4 * line) << "inactive ones too";
}

TEST_F(CanvasTest, RoomIsSharedByWishes)
{
    Object& canvas = Build(R"(<Canvas>
        <Row name="row" size="500 100" padding="10" spacing="20" align="bottom">
            <Row name="fixed" size="100 40"><Box flexible="1 0"/></Row>
            <Box name="grows" flexible="1 0" height="20"/>
            <Box name="grows-more" flexible="2 1"/>
            <Box name="aside" size="9 9" in-layout="false"/>
        </Row>
    </Canvas>)");
    auto pixels = [&](const char* name) { return canvas.Find(std::string("row/") + name)->OwnRectangle()->Pixels(); };
    glm::vec2 origin = canvas.Find("row")->OwnRectangle()->Pixels().low;
    // The row named fixed keeps its 100 although its child is flexible; a child's wish to grow
    // isn't passed on to the parent's share.
    EXPECT_EQ(pixels("fixed"), (Rect{origin + glm::vec2(10, 10), origin + glm::vec2(110, 50)}));
    // 500 less 20 padding, two gaps of 20 and the fixed 100 leaves 340, shared 1 to 2. The box
    // named aside takes neither room nor a gap and stays in the middle.
    EXPECT_NEAR(pixels("grows").Width(), 340 / 3.0, 0.01);
    EXPECT_NEAR(pixels("grows-more").Width(), 680 / 3.0, 0.01);
    EXPECT_FLOAT_EQ(pixels("grows-more").Height(), 80);
    EXPECT_EQ(pixels("aside").Center(), glm::vec2(960, 540));

    RowLayout& row = *canvas.Find("row")->Get<RowLayout>();
    row.SetEnabled(false);
    row.Place().SetWidth(900);
    EXPECT_FLOAT_EQ(pixels("fixed").Width(), 100) << "switched off it leaves things where they are";
    EXPECT_NEAR(pixels("grows").Width(), 340 / 3.0, 0.01);
    row.SetEnabled(true);
    // With 900 the rest is 900 - 20 - 40 - 100 = 740, and switching the layout on again applies it
    // at once.
    EXPECT_NEAR(pixels("grows").Width(), 740 / 3.0, 0.01);
}

TEST_F(CanvasTest, GridsAndAspectsFollowTheirWidth)
{
    Object& canvas = Build(R"(<Canvas>
        <Column name="list" width="340" spacing="10">
            <Grid name="grid" cell="100 50" spacing="10">
                <Box/><Box/><Box/><Box name="last"/>
            </Grid>
            <Box name="wide" AspectFitter.ratio="2"/>
        </Column>
        <Box name="around" AspectFitter.ratio="1" AspectFitter.side="around"/>
    </Canvas>)");
    Rectangle& list = *canvas.Find("list")->OwnRectangle();
    // Three cells need 320 and four need 430, so 340 holds three columns and the fourth cell
    // starts a second row: 50 + 10 + 50 = 110. The wide box is half as high as the list is wide,
    // 170.
    EXPECT_FLOAT_EQ(list.Height(), 110 + 10 + 170);
    list.SetWidth(220);
    EXPECT_FLOAT_EQ(list.Height(), 110 + 10 + 110) << "two columns instead of three";
    list.SetWidth(450);
    EXPECT_FLOAT_EQ(list.Height(), 50 + 10 + 225);
    // To cover 1920 by 1080 with a square, the larger side counts.
    EXPECT_EQ(canvas.Find("around")->OwnRectangle()->Size(), glm::vec2(1920));
}

TEST_F(CanvasTest, NarrowWindowsBreakRowsAndShrinkElements)
{
    Object& canvas = Build(R"(<Canvas>
        <Box name="room" anchor="fill" margin="10">
            <Flow name="flow" spacing="10" ShrinkToFit.widens="true"><Box size="600 300"/><Box size="600 300"/><Box size="600 300"/></Flow>
        </Box>
        <Box name="bar" anchor="bottom" size="1000 100" with="ShrinkToFit"/>
    </Canvas>)");
    Rectangle &flow = *canvas.Find("room/flow")->OwnRectangle(), &bar = *canvas.Find("bar")->OwnRectangle();
    EXPECT_FLOAT_EQ(flow.Self().LocalScale().x, 1);
    EXPECT_FLOAT_EQ(flow.Height(), 300);
    Window::SetSize({700, 1080});
    Loop::Step(0.1);
    // The room is 680 wide, too little for two boxes of 600, so there are three rows: 3 * 300 + 2
    // * 10. Breaking is enough here, so the scale stays 1.
    EXPECT_FLOAT_EQ(flow.Height(), 920);
    EXPECT_FLOAT_EQ(flow.Self().LocalScale().x, 1);
    // The bar can't break and shrinks to 700 / 1000.
    EXPECT_FLOAT_EQ(bar.Self().LocalScale().x, 0.7f);
    Window::SetSize({400, 1080});
    Loop::Step(0.1);
    // Now even a single box of 600 is wider than the 380 left, so the flow shrinks as well, to
    // about 380 / 600 = 0.63.
    EXPECT_LT(flow.Pixels().Width(), 380.1f);
    EXPECT_LT(flow.Self().LocalScale().x, 0.65f);
}

TEST_F(CanvasTest, PointerFindsElementsOfWorldCanvases)
{
    Object& eye = Object::New("eye");
    eye.SetPosition({0, 300, -400});
    eye.SetLocalEuler({35, 0, 0});
    Object& canvas =
        Build(R"(<Canvas mode="world" size="200 100"><Box name="box" anchor="top right" size="20 10"/></Canvas>)");
    canvas.SetPosition({30, 0, 50});
    canvas.SetLocalEuler({20, 10, 5});
    canvas.Get<Canvas>()->SetCamera(&eye.Add<Camera>());
    Rectangle& box = *canvas.Find("box")->OwnRectangle();
    // Goes from the element to the screen and back through a tilted camera and a canvas turned on
    // three axes. The result is relative to the pivot in the upper right corner, so the middle of
    // 20 by 10 is (-10, -5).
    glm::vec2 pixel = box.CenterPixel(), found = box.FromPixel(pixel);
    EXPECT_NEAR(found.x, -10, 0.01);
    EXPECT_NEAR(found.y, -5, 0.01);
    EXPECT_TRUE(box.IsPixelInside(pixel));
    EXPECT_FALSE(box.IsPixelInside(pixel + glm::vec2(60, 0)));
}

TEST_F(CanvasTest, SizeChangesAreToldOnceInTheLayoutPhase)
{
    Object& canvas = Build(R"(<Canvas><Box name="box" anchor="fill"/></Canvas>)");
    Listener& listener = canvas.Find("box")->Add<Listener>();
    Loop::Step(0.1);
    // The first step may report the initial layout, which isn't to be counted.
    listener.calls = 0;
    Window::SetSize({540, 1080});
    Loop::Step(0.1);
    EXPECT_EQ(listener.calls, 1);
    EXPECT_FLOAT_EQ(listener.width, 540);
    Loop::Step(0.1);
    EXPECT_EQ(listener.calls, 1);
}

TEST_F(CanvasTest, TweensMoveRectanglesAndLooks)
{
    Object& canvas =
        Build(R"(<Canvas><Shape name="panel" anchor="bottom" at="0 -300" size="200 100" Group.alpha="0"/></Canvas>)");
    Rectangle& panel = *canvas.Find("panel")->OwnRectangle();
    Group& group = *panel.OwnGroup();
    Graphic& shape = *panel.FirstGraphic();
    // Linear easing makes the values after half the time the plain midpoints, such as -150 between
    // -300 and 0.
    Tween::AnchoredY(panel, 0, 1).SetEase(Ease::Linear);
    Tween::Width(panel, 400, 1).SetEase(Ease::Linear);
    Tween::Alpha(group, 1, 1).SetEase(Ease::Linear);
    Tween::Color(shape, {0, 0, 0, 1}, 1).SetEase(Ease::Linear);
    Loop::Step(0.5);
    EXPECT_EQ(panel.AnchoredPosition(), glm::vec2(0, -150));
    EXPECT_FLOAT_EQ(panel.Width(), 300);
    EXPECT_FLOAT_EQ(group.Alpha(), 0.5f);
    EXPECT_EQ(shape.Color(), glm::vec4(0.5f, 0.5f, 0.5f, 1));
    // Tweens belong to the component they were started on, so the group's runs on to 1 although it
    // sits on the same object.
    Tween::KillAll(panel);
    Loop::Step(0.5);
    EXPECT_EQ(panel.AnchoredPosition(), glm::vec2(0, -150)) << "killing the rectangle's leaves the group's alone";
    EXPECT_FLOAT_EQ(group.Alpha(), 1);
}
