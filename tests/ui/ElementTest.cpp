/*
 * Checks the interface helpers on small trees built from XML text: setters that must leave
 * neighbouring values alone, screens that are parked and put back, layouts that follow the
 * window's shape, lookups that name what is missing, and label outlines. These tests build with
 * the fixture's Build, change one thing and read the tree again, with a loop step before reading
 * where a resize has to take effect. The last test is a plain TEST, so it starts and stops the
 * loop, window and graphics itself.
 */
#include "engine/InterfaceFixture.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LineLayout.h"
#include "engine/canvas/Shape.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Material.h"
#include "ui/elements/Backdrop.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/TallPlace.h"
#include "ui/elements/TextLabelExtentions.h"
#include "ui/elements/UIElementMatrix.h"
#include "ui/elements/UIExtension.h"
#include "ui/elements/WideOrTall.h"
#include "ui/screens/UIManager.h"
#include <cstdlib>

using ElementTest = InterfaceFixture;

TEST_F(ElementTest, HelpersKeepWhatTheyDontSet)
{
    Object& canvas =
        Build("<Canvas><Shape name='a' size='80 40' at='5 6'/><Box name='b' size='10' at='-50 20'/></Canvas>");
    Shape& a = *canvas.Find("a")->Get<Shape>();
    // The odd z of 3 is there to be kept: SetScale replaces x and y, so (2, 2, 3) becomes (0.5,
    // 0.5, 3).
    a.Self().SetLocalScale({2, 2, 3});
    UIExtension::SetScale(a, 0.5f);
    EXPECT_EQ(UIExtension::GetScale(a), glm::vec3(0.5f, 0.5f, 3));
    // Channels go in as 0 to 255 and come back as shares: 128 / 255 is about 0.502.
    UIExtension::SetColor(a, 255, 0, 0, 128);
    EXPECT_NEAR(a.Color().a, 0.502f, 0.001f);
    UIExtension::SetAlpha(a.Place(), 0.3f);
    EXPECT_NEAR(a.Color().a, 0.502f, 0.001f) << "laid over it";
    EXPECT_FLOAT_EQ(a.Tint().a, 0.3f);
    // SetX has to keep the y of 6, and SetWidth the height of 40.
    UIExtension::SetX(a, 9);
    UIExtension::SetWidth(a, 100);
    EXPECT_EQ(UIExtension::GetPosition(a), glm::vec2(9, 6));
    EXPECT_EQ(UIExtension::GetDimensions(a), glm::vec2(100, 40));

    Rectangle& b = *canvas.Find("b")->OwnRectangle();
    UIExtension::SetScale(a, 1);
    // b starts at (-50, 20), so reading (9, 6) below proves that it moved onto a.
    UIExtension::SetPosition(b, UIExtension::GetRelativeAnchoredPosition(a.Place(), b));
    EXPECT_EQ(UIExtension::GetPosition(b), glm::vec2(9, 6));

    // The canvas is a's parent already, yet a still moves from index 0 to 1, past b.
    UIExtension::SetParent(a, *canvas.OwnRectangle());
    EXPECT_EQ(a.Self().Index(), 1) << "on top";
    // Show has to bring back a's own state alone; IsVisible reads true while the parent stays
    // hidden.
    UIExtension::SetParentVisible(a, false);
    UIExtension::Hide(a);
    UIExtension::Show(a);
    EXPECT_TRUE(UIExtension::IsVisible(a)) << "whatever its parent is";
}

TEST_F(ElementTest, ParkedScreensComeBackToTheirPlace)
{
    Object& canvas =
        Build("<Canvas><Box name='below'/><Box name='screen' size='80 40' at='5 6'/><Box name='above'/></Canvas>");
    Object& screen = *canvas.Find("screen");
    {
        // While the matrix lives, the screen is inactive and an object called "[screen]" keeps
        // index 1, so the siblings don't shift. The inner braces end its life, which puts the
        // screen back where it was.
        UIElementMatrix matrix(screen);
        EXPECT_FALSE(screen.IsActive());
        EXPECT_EQ(canvas.Child(1).Name(), "[screen]");
        matrix.SetActive(false);
        EXPECT_EQ(canvas.ChildCount(), 3);
        matrix.SetActive(true);
    }
    EXPECT_TRUE(screen.IsActiveInTree());
    EXPECT_EQ(&canvas.Child(1), &screen);
    EXPECT_EQ(screen.OwnRectangle()->AnchoredPosition(), glm::vec2(5, 6));
    EXPECT_EQ(screen.OwnRectangle()->Size(), glm::vec2(80, 40));
}

TEST_F(ElementTest, PagesFillTallWindows)
{
    // The XML below refers to both layouts by these names, in "with" and in the "TallPlace."
    // prefix, so they are registered before Build.
    Layout::Register<WideOrTall>("WideOrTall");
    Layout::Register<TallPlace>("TallPlace");
    Object& page = *Build(R"(<Canvas><Box name="page" with="WideOrTall" tall="810 1200">
        <Box name="list" size="500 700" anchor="top" at="0 -100" TallPlace.anchors="0 0 1 1" TallPlace.margin="10 100 10 200"/>
        <Flow name="flow" anchor="fill"><Box name="card" size="1600 50" TallPlace.size="700 90"/></Flow>
        <Row name="row" padding="10" spacing="5" TallPlace.padding="20 30" TallPlace.spacing="50"><Box size="100 40"/><Box name="last" size="100 40" TallPlace.size="60 20"/></Row>
    </Box></Canvas>)")
                        .Find("page");
    const Rectangle &list = *page.Find("list")->OwnRectangle(), &row = *page.Find("row")->OwnRectangle();
    // A copy, not a reference: it is compared again after the window has been tall and wide once
    // more.
    const Rect wide = list.Pixels();
    EXPECT_EQ(wide.Size(), glm::vec2(500, 700));
    // Width 10 + 100 + 5 + 100 + 10 = 225, height 10 + 40 + 10 = 60.
    EXPECT_EQ(row.Size(), glm::vec2(225, 60));

    // The page becomes 810 units wide, so its height is 810 * 1280 / 720 = 1440 units. The list's
    // margins take 10 + 10 from the width and 100 + 200 from the height, which leaves 790 by 1140.
    Window::SetSize({720, 1280});
    Loop::Step(0.1);
    EXPECT_NEAR(page.OwnRectangle()->Pixels().Height(), 1280, 0.1);
    EXPECT_NEAR(list.Width(), 790, 0.1);
    EXPECT_NEAR(list.Height(), 1440 - 300, 0.1);
    // The tall values apply: spacing 50, the last box 60 wide, padding 20 at each side and 30
    // above and below, so the height is 40 + 60 = 100.
    EXPECT_EQ(row.Size(), glm::vec2(100 + 50 + 60 + 40, 100));
    // At 810 units of width the height would be 810 * 1200 / 900 = 1080, less than the 1200 in
    // "tall", so the height is held at 1200.
    Window::SetSize({900, 1200});
    Loop::Step(0.1);
    EXPECT_NEAR(page.OwnRectangle()->Height(), 1200, 0.1) << "smaller rather than lower than it may be";

    Window::SetSize({1920, 1080});
    Loop::Step(0.1);
    EXPECT_EQ(list.Pixels(), wide);
    EXPECT_EQ(row.Size(), glm::vec2(225, 60));
    EXPECT_EQ(page.Find("flow/card")->OwnRectangle()->Size(), glm::vec2(1600, 50))
        << "though a narrow window squeezed it";
}

TEST_F(ElementTest, MissingPartsAreNamedWithTheirFile)
{
    const Object& top = Build("<Column><Label name='title' text='A'/></Column>");
    // Runs the lookup and returns its message from behind the last slash, which drops the folder.
    // Without a slash, npos + 1 is 0 and the whole text stays. Empty means that nothing was
    // thrown.
    const auto failure = [](auto get) {
        try {
            get();
        } catch (const std::exception& caught) {
            const std::string why = caught.what();
            return why.substr(why.rfind('/') + 1);
        }
        return std::string();
    };
    // Contains this test's name, so renaming the test means changing it here too.
    const std::string file = "test-MissingPartsAreNamedWithTheirFile.xml: ";
    EXPECT_EQ(failure([&] { PartFinder::Get<Label>(top, "title"); }), "");
    // "name" is the part looked for, not an attribute; the root goes by its tag, Column.
    EXPECT_EQ(failure([&] { PartFinder::Get<Label>(top, "name"); }), file + "Column has no name");
    EXPECT_EQ(failure([&] { PartFinder::Get<Shape>(top, "title"); }), file + "title is no Shape");
    EXPECT_FALSE(PartFinder::Get<Shape>(top, "btnClose")) << "not every tray has one";
}

TEST_F(ElementTest, OutlinesOfTexts)
{
    Label& label = *Build("<Canvas><Label name='a' text='A' style='heading'/></Canvas>").Find("a")->Get<Label>();
    // Each row holds the width set, the width in the material and the width read back. Setting -1
    // stores 0, while 0.8 is stored whole but read back as 0.5.
    for (auto [width, outline, read] : {std::tuple(0.8f, 0.8f, 0.5f), {-1.0f, 0.0f, 0.0f}, {0.2f, 0.2f, 0.2f}}) {
        TextLabelExtentions::SetFontOutline(label, width, {0, 0, 1, 1});
        EXPECT_FLOAT_EQ(label.Material().Get().outlineWidth, outline);
        EXPECT_FLOAT_EQ(TextLabelExtentions::GetFontOutlineWidth(label), read);
    }
    EXPECT_TRUE(TextLabelExtentions::GetFontOutlineEnabled(label));
    TextLabelExtentions::SetUnderlayEnabled(label, false); // of this label alone
    EXPECT_TRUE(FontMaterial::Find("shadow")->Get().hasUnderlay);
}

TEST(TintTest, LiesOverAllImagesThatShareIt)
{
    // Has to be set before the window opens, as SDL reads it when its video starts. The final 0
    // keeps a value already set outside.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Loop::Reset();
    Resources::SetRoot(BuildFolder() + "/assets");
    Window::Open({.size = {64, 64}, .samples = 1});
    Graphics::Init();
    Canvas::Init();
    Object& canvas = Object::New("canvas");
    canvas.Add<Canvas>();
    Image& image = Object::New("image", &canvas).Add<Image>();
    image.Place().Fill();
    image.SetTexture(&Backdrop::White());
    image.SetColor({1, 1, 0, 1});
    image.SetMaterial(&UIManager::TintMaterial());
    // Set after the image took the material, and still it must show. The factors multiply: white *
    // (1, 1, 0) * (0, 1, 1) = (0, 1, 0), the pure green expected in the middle.
    UIManager::TintMaterial().SetColor("_Color", {0, 1, 1, 1});
    Loop::Step(0.01);
    EXPECT_EQ(Window::Shot().At(32, 32), glm::u8vec4(0, 255, 0, 255));
    Loop::Reset();
    Window::Close();
}
