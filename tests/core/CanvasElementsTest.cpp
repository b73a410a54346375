/*
 * Checks the helpers that place, measure and mark objects in a scene. Each test starts with a
 * fresh loop and a canvas in a window of 3840 x 2160 pixels, which is 1920 x 1080 units. Elements
 * are set in units and mostly read back in pixels, so expected values are twice those passed in.
 * Later tests leave the canvas and look at containers, drawn lines and the bounds of meshes.
 */
#include "core/device/Platform.h"
#include "core/objects/ExtensionsGameObject.h"
#include "core/objects/ExtensionsGizmos.h"
#include "core/objects/ExtentionsTransform.h"
#include "core/objects/RendererExtension.h"
#include "core/objects/ToolsGizmo.h"
#include "core/objects/TransformUtil.h"
#include "engine/canvas/Canvas.h"
#include "engine/controls/Controls.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include <gtest/gtest.h>

namespace {
// Elements on a screen canvas, at two pixels a unit.
class CanvasElementsTest : public testing::Test {
protected:
    void SetUp() override
    {
        Loop::Reset();
        Controls::Init();
        Window::SetSize({3840, 2160});
        canvas = &Object::New("canvas");
        canvas->Add<Canvas>();
        Loop::Step(0.1);
    }
    void TearDown() override
    {
        Loop::Reset();
        // A test may switch to the editor's platform, which must not carry over to the next one.
        Platform::Init(*Platform::Profile("desktop"));
    }
    Rectangle& Element(const char* name, Object& parent) { return Object::New(name, &parent).Add<Rectangle>(); }
    Object* canvas = nullptr;
};
} // namespace

TEST_F(CanvasElementsTest, ArePlacedByTheirOffsets)
{
    Rectangle& element = Element("element", *canvas);
    ExtentionsTransform::SetAnchors(element, 0, 0, 1, 1);
    // The order is left, top, right, bottom, and the bottom counts downwards. With stretched
    // anchors the left edge is at 10 * 2 = 20, the right at 3840 - 60, the top at 2160 - 40, and a
    // bottom of -40 lies 40 units, or 80 pixels, above the lower edge.
    ExtentionsTransform::SetRect(element, 10, -20, -30, -40);
    EXPECT_EQ(element.Pixels(), (Rect{{20, 80}, {3780, 2120}}));
    ExtentionsTransform::SetPivotAndAnchors(element, {0, 1});
    // Now all four values count from the upper left corner: the top is 20 units below it and the
    // bottom 60, which leaves a height of 40 units, or 80 pixels.
    ExtentionsTransform::SetRect(element, 10, -20, 110, 60);
    ExtentionsTransform::width(element, 50);
    ExtentionsTransform::x(element, 5);
    EXPECT_EQ(element.Pixels(), (Rect{{10, 2040}, {110, 2120}}));
    TransformUtil::SetOffsetMinX(element, 0);
    EXPECT_EQ(element.Pixels().low.x, 0);
}

TEST_F(CanvasElementsTest, CoverEachOther)
{
    Rectangle& source = Element("source", *canvas);
    source.SetSize({100, 50});
    source.SetAnchoredPosition({40, 30});
    Rect pixels = ExtentionsTransform::TransformRectTransform(source);
    EXPECT_EQ(pixels.low, source.Pixels().low + glm::vec2(0, 100)) << "the upper left corner";
    // The rectangle starts at the upper left corner and runs down, hence the negative height.
    EXPECT_EQ(pixels.Size(), glm::vec2(200, -100));

    Rectangle& panel = Element("panel", *canvas);
    panel.SetSize({500, 300});
    // An uneven pivot in the parent and a scale of 3 on the glow must both be compensated for the
    // glow to cover the source.
    panel.SetPivot({0.3f, 0.8f});
    Rectangle& glow = Element("glow", panel.Self());
    glow.Self().SetLocalScale(glm::vec3(3));
    ExtentionsTransform::InverseTransformRectTransform(&glow, pixels);
    EXPECT_LT(glm::distance(glow.Pixels().low, source.Pixels().low), 0.01f);
    EXPECT_LT(glm::distance(glow.Pixels().high, source.Pixels().high), 0.01f);
    EXPECT_EQ(ExtentionsTransform::TransformRectTransform(Object::New("alone").Add<Rectangle>()), Rect());
}

TEST_F(CanvasElementsTest, AreSeenByTheirCorners)
{
    Rectangle& element = Element("element", *canvas);
    element.SetSize({100, 50});
    // Centres the element on the right edge of the screen, so only its two left corners are
    // inside.
    element.SetAnchors(glm::vec2(1, 0.5f));
    EXPECT_EQ(RendererExtension::CountCornersVisibleFrom(element, nullptr), 2);
    EXPECT_TRUE(RendererExtension::IsVisibleFrom(element, nullptr));
    EXPECT_EQ(RendererExtension::GetNormalizedPosition(element.Self(), nullptr), glm::vec2(1, 0.5f));
    element.SetAnchors(glm::vec2(0.5f));
    EXPECT_TRUE(RendererExtension::IsFullyVisibleFrom(element, nullptr));
}

TEST_F(CanvasElementsTest, ScalesEndAtTheCanvas)
{
    Object& outer = Element("outer", *canvas).Self();
    Object& inner = Element("inner", outer).Self();
    outer.SetLocalScale({2, 0, 2});
    inner.SetLocalScale(glm::vec3(3));
    // The outer scale has a 0, below the limit of 0.01, so it is left out as a whole, even its x
    // and z. With a limit of 0 it is multiplied in: 2 * 3 = 6.
    EXPECT_EQ(TransformUtil::GetGlobalUIScale(&inner, 0.01f), glm::vec3(3));
    EXPECT_EQ(TransformUtil::GetGlobalUIScale(&inner, 0), glm::vec3(6, 0, 6));
    inner.SetLocalScale({4, 1, 1});
    outer.SetLocalScale(glm::vec3(0.5f));
    canvas->SetLocalScale(glm::vec3(1));
    float there = ExtentionsTransform::TransformLength(inner, -3);
    // A length has no sign: -3 comes back as 3.
    EXPECT_FLOAT_EQ(ExtentionsTransform::InverseTransformLength(inner, there), 3);
}

TEST_F(CanvasElementsTest, OnlyTheEditorGroupsObjects)
{
    EXPECT_EQ(ExtentionsTransform::GetEditorContainer("Runtime/Dice"), nullptr);
    Object& first = ExtentionsTransform::GetContainer("Runtime/Dice");
    EXPECT_EQ(first.Name(), "Runtime/Dice");
    // Outside the editor nothing is looked up: each call makes a new object named by the whole
    // path.
    EXPECT_NE(&ExtentionsTransform::GetContainer("Runtime/Dice"), &first);

    Platform::Init({.isEditor = true});
    // Either slash separates, spaces around a name are dropped and an empty last part is ignored,
    // so this is the same container as Runtime/Dice.
    Object& dice = ExtentionsTransform::GetContainer("Runtime\\ Dice /");
    EXPECT_EQ(dice.Path(), "Runtime/Dice");
    EXPECT_EQ(&ExtentionsTransform::GetContainer("Runtime/Dice"), &dice);
    EXPECT_NE(&ExtentionsTransform::GetUniqueContainer("Runtime/Dice"), &dice);
    EXPECT_EQ(dice.Parent()->ChildCount(), 2);
}

TEST_F(CanvasElementsTest, MarksLookAsLargeEverywhere)
{
    using Qel::Extensions::ExtensionsGizmos;
    EXPECT_EQ(ExtensionsGizmos::GetGizmoScale({1, 2, 3}), 20);
    auto& camera = Object::New("camera").Add<Camera>();
    camera.fieldOfView = 90; // so high as twice its distance: 2160 pixels
    // At depth 10 the view is 20 units high, so a unit takes 2160 / 20 = 108 pixels and the mark
    // is meant to take 80. Only depth counts, not the 5 and 7 to the side.
    EXPECT_NEAR(ExtensionsGizmos::GetGizmoScale({5, 7, 10}, &camera), 80 / 108.0f, 0.001f);
}

TEST_F(CanvasElementsTest, MarksAreToldLineByLine)
{
    using Qel::Extensions::ExtensionsGizmos;
    std::vector<glm::vec3> ends;
    // Only the end of each line is kept, rounded so that results of sine and cosine compare
    // exactly.
    EventToken listener =
        ExtensionsGizmos::LineDrawn.Add([&](const glm::vec3&, const glm::vec3& to) { ends.push_back(glm::round(to)); });
    ToolsGizmo::DrawCircle({1, 1, 5}, 2, 4);
    // Starts at the right of the centre, goes round by way of the top and closes where it began.
    EXPECT_EQ(ends, (std::vector<glm::vec3>{{1, 3, 5}, {-1, 1, 5}, {1, -1, 5}, {3, 1, 5}}));
    ends.clear();
    ToolsGizmo::DrawArrow({0, 0, 0}, {100, 0, 0});
    EXPECT_EQ(ends, (std::vector<glm::vec3>{{100, 0, 0}, {84, -8, 0}, {84, 8, 0}, {100, 0, 0}, {0, -8, 0}}));
    ends.clear();
    ExtensionsGizmos::DrawArrow({0, 0, 0}, {100, 0, 0}, {8, 20});
    // The barbs end 20 before the target and half the width of 8 to each side, along z rather than
    // y as above.
    EXPECT_EQ(ends, (std::vector<glm::vec3>{{90, 0, 0}, {80, 0, 4}, {80, 0, -4}, {90, 0, 0}, {0, 0, 4}}));
}

TEST_F(CanvasElementsTest, BoxesAroundMeshes)
{
    using Qel::Extensions::ExtensionsGameObject;
    Mesh mesh;
    mesh.SetVertices({{0, 0, 0}, {1, 0, 0}, {0, 0, 1}});
    mesh.SetTriangles({0, 1, 2});
    Object& top = Object::New("pieces");
    for (const char* name : {"horse", "flag", "shadow of a flag"}) {
        Object& piece = Object::New(name, &top);
        // The child just made is already counted, so the pieces stand at 10, 20 and 30, each 1
        // wide. Together they reach from 10 to 31, and naming the parent twice changes nothing.
        piece.SetPosition({10.0f * float(top.ChildCount()), 0, 0});
        piece.Add<MeshRenderer>().SetMesh(&mesh);
    }
    EXPECT_EQ(ExtensionsGameObject::GetMergedRenderBounds({&top, &top}).Size(), glm::vec3(21, 0, 1));
    // The names are those to leave out, and they must match in full: horse goes, but the shadow of
    // a flag stays, which leaves 20 to 31.
    EXPECT_EQ(ExtensionsGameObject::GetMergedRenderBounds(top, {"horse", "shadow"}).Size(), glm::vec3(11, 0, 1));
    EXPECT_EQ(ExtensionsGameObject::GetMergedRenderBounds({}).Size(), glm::vec3(0));
}
