#include "../engine/InterfaceFixture.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "ui/elements/TextLabelExtentions.h"
#include "ui/elements/UIElementMatrix.h"
#include "ui/elements/UIExtension.h"

using ElementTest = InterfaceFixture;

TEST_F(ElementTest, HelpersKeepWhatTheyDontSet)
{
    Object& canvas =
        Build("<Canvas><Shape name='a' size='80 40' at='5 6'/><Box name='b' size='10' at='-50 20'/></Canvas>");
    Shape& a = *canvas.Find("a")->Get<Shape>();
    a.Self().SetLocalScale({2, 2, 3});
    UIExtension::SetScale(a, 0.5f);
    EXPECT_EQ(UIExtension::GetScale(a), glm::vec3(0.5f, 0.5f, 3));
    UIExtension::SetColor(a, 255, 0, 0, 128);
    EXPECT_NEAR(a.Color().a, 0.502f, 0.001f);
    UIExtension::SetAlpha(a.Place(), 0.3f);
    EXPECT_NEAR(a.Color().a, 0.502f, 0.001f) << "laid over it";
    EXPECT_FLOAT_EQ(a.Tint().a, 0.3f);
    UIExtension::SetX(a, 9);
    UIExtension::SetWidth(a, 100);
    EXPECT_EQ(UIExtension::GetPosition(a), glm::vec2(9, 6));
    EXPECT_EQ(UIExtension::GetDimensions(a), glm::vec2(100, 40));

    Rectangle& b = *canvas.Find("b")->OwnRectangle();
    UIExtension::SetScale(a, 1);
    UIExtension::SetPosition(b, UIExtension::GetRelativeAnchoredPosition(a.Place(), b));
    EXPECT_EQ(UIExtension::GetPosition(b), glm::vec2(9, 6));

    UIExtension::SetParent(a, *canvas.OwnRectangle());
    EXPECT_EQ(a.Self().Index(), 1) << "on top";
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

TEST_F(ElementTest, OutlinesOfTexts)
{
    Label& label = *Build("<Canvas><Label name='a' text='A' style='heading'/></Canvas>").Find("a")->Get<Label>();
    for (auto [width, outline, read] : {std::tuple(0.8f, 0.8f, 0.5f), {-1.0f, 0.0f, 0.0f}, {0.2f, 0.2f, 0.2f}}) {
        TextLabelExtentions::SetFontOutline(label, width, {0, 0, 1, 1});
        EXPECT_FLOAT_EQ(label.Material().Get().outlineWidth, outline);
        EXPECT_FLOAT_EQ(TextLabelExtentions::GetFontOutlineWidth(label), read);
    }
    EXPECT_TRUE(TextLabelExtentions::GetFontOutlineEnabled(label));
    TextLabelExtentions::SetUnderlayEnabled(label, false); // of this label alone
    EXPECT_TRUE(FontMaterial::Find("shadow")->Get().hasUnderlay);
}
