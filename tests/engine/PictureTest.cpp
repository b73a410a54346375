#include "Folders.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Shapes.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Resources.h"
#include <cstdlib>
#include <gtest/gtest.h>

namespace {
const glm::vec4 red(1, 0, 0, 1), green(0, 1, 0, 1), blue(0, 0, 1, 1);

// Draws off-screen and looks at the pixels.
class PictureTest : public testing::Test {
protected:
    // Before the materials are made.
    static void SetUpTestSuite() { Resources::SetRoot(BuildFolder() + "/assets"); }
    void SetUp() override
    {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        Loop::Reset();
        Window::Settings settings;
        settings.size = {320, 180};
        settings.samples = 1;
        Window::Open(settings);
        Graphics::Init();
    }
    void TearDown() override
    {
        Loop::Reset();
        Window::Close();
    }

    MeshRenderer& Show(const glm::vec3& place, const glm::vec4& color, Material& material)
    {
        Object& object = Object::New("plane");
        object.SetPosition(place);
        MeshRenderer& renderer = object.Add<MeshRenderer>();
        renderer.SetMesh(plane.get());
        renderer.SetMaterial(&material);
        renderer.Overrides().SetColor("_Color", color);
        return renderer;
    }
    Camera& LookDown(float distance)
    {
        Object& pivot = Object::New("pivot");
        pivot.SetLocalEuler({80, 0, 0});
        Camera& camera = Object::New("camera", &pivot).Add<Camera>();
        camera.Self().SetLocalPosition({0, 0, -distance});
        camera.farClip = 2000;
        return camera;
    }
    static std::string Seen(int x, int y)
    {
        glm::u8vec4 pixel = Window::Shot().At(x, y);
        return pixel.r > 200 ? "red" : pixel.g > 200 ? "green" : pixel.b > 200 ? "blue" : "dark";
    }

    std::unique_ptr<Mesh> plane = Shapes::Plane({2000, 400});
    Material clear{"flat"};
};
} // namespace

TEST_F(PictureTest, TheCardTellsWhatItIs)
{
    const Graphics::Card card = Graphics::TheCard();
    EXPECT_FALSE(card.name.empty() || card.vendor.empty());
    EXPECT_GE(card.largestTexture, 1024); // as OpenGL 3.3 wants
}

TEST_F(PictureTest, LayersNearEachOtherStayInOrderFarAway)
{
    Material ground("solid");
    ground.SetFloat("_Gloss", 0);
    LookDown(1200);
    Show({0, 0.01f, 0}, green, ground); // the upper one first
    Show({0, 0, 0}, red, ground);
    MeshRenderer& selected = Show({900, 0, 0}, blue, ground);
    Loop::Step(0.1);
    for (int x = 40; x < 280; x += 5) EXPECT_EQ(Seen(x, 90), "green") << x;
    selected.Self().SetPosition({900, 20, 0});
    Loop::Step(0.1);
    EXPECT_EQ(Seen(300, 90), "blue");
    EXPECT_EQ(Seen(100, 90), "green");
}

TEST_F(PictureTest, ClearLayersAreDrawnByHeight)
{
    Camera& camera = LookDown(600);
    camera.sorting = Camera::Sorting::Height;
    Show({300, 2, 100}, green, clear); // farther away, but higher
    Show({0, 1, 0}, red, clear);
    Loop::Step(0.1);
    EXPECT_EQ(Seen(160, 110), "green");
}

TEST_F(PictureTest, TextureKeepsItsPictureWhileItsCameraRests)
{
    Camera& camera = LookDown(100);
    camera.UseTexture({64, 64});
    MeshRenderer& one = Show({0, 0, 0}, red, clear);
    EventToken drawing = Graphics::DrawingInterface().Add(
        [&](Painter& painter) { painter.Rectangle({camera.Result()}, {0, 0}, {320, 180}, glm::vec4(1)); });
    Loop::Step(0.1);
    EXPECT_EQ(Seen(100, 100), "red");
    camera.SetEnabled(false);
    one.Overrides().SetColor("_Color", green);
    Loop::Step(0.1);
    EXPECT_EQ(Seen(100, 100), "red");
    camera.SetEnabled(true);
    Loop::Step(0.1);
    EXPECT_EQ(Seen(100, 100), "green");
}

TEST_F(PictureTest, CamerasOfOneSizeKeepTheirOwnPictures)
{
    std::vector<Camera*> cameras;
    for (int i = 0; i < 2; ++i) {
        Camera& camera = *cameras.emplace_back(&LookDown(100));
        camera.UseTexture({64, 64});
        camera.layers = 2u << i;
        Show({0, 0, 0}, i ? green : red, clear).Self().SetLayer(i + 1);
    }
    EventToken drawing = Graphics::DrawingInterface().Add([&](Painter& painter) {
        painter.Rectangle({cameras[0]->Result()}, {0, 0}, {160, 180}, glm::vec4(1));
        painter.Rectangle({cameras[1]->Result()}, {160, 0}, {320, 180}, glm::vec4(1));
    });
    Loop::Step(0.1);
    EXPECT_EQ(Seen(80, 90), "red");
    EXPECT_EQ(Seen(240, 90), "green");
}

TEST_F(PictureTest, WhatStandsFarOutsideIsDrawnWhenItComesNear)
{
    struct Counted final : Graphic {
        void Draw(Brush&) override { ++drawn; }
        int drawn = 0;
    };
    Canvas::Init();
    Object& canvas = Object::New("canvas");
    canvas.Add<Canvas>();
    const auto add = [](Object& parent, float x) -> Counted& {
        Counted& element = Object::New("element", &parent).Add<Counted>();
        element.Place().SetSize({100, 100});
        element.Place().SetAnchoredX(x);
        return element;
    };
    Counted& list = add(canvas, 9000);
    Counted& seen = add(list.Self(), -9000);
    Loop::Step(0.1);
    EXPECT_EQ(list.drawn, 0);
    EXPECT_GT(seen.drawn, 0) << "though it belongs to something far outside";
    list.Place().SetAnchoredX(1500);
    Loop::Step(0.1);
    EXPECT_GT(list.drawn, 0) << "before it is seen";
}

TEST_F(PictureTest, PainterKeepsToClipsAndMasks)
{
    EventToken drawing = Graphics::DrawingInterface().Add([&](Painter& painter) {
        Painter::Look look;
        look.clip = {0, 0, 100, 180};
        painter.Rectangle(look, {0, 0}, {320, 180}, red);
        Painter::Look mask;
        mask.stencil = Painter::Stencil::Raise;
        painter.Rectangle(mask, {200, 0}, {250, 180}, glm::vec4(1));
        Painter::Look inside;
        inside.level = 1;
        painter.Rectangle(inside, {0, 0}, {320, 180}, green);
        mask.stencil = Painter::Stencil::Lower;
        painter.Rectangle(mask, {200, 0}, {250, 180}, glm::vec4(1));
        painter.Rectangle({}, {300, 0}, {320, 180}, blue);
    });
    Loop::Step(0.1);
    const std::pair<int, const char*> cases[] = {
        {50, "red"}, {150, "dark"}, {220, "green"}, {270, "dark"}, {310, "blue"}};
    for (auto [x, color] : cases) EXPECT_EQ(Seen(x, 90), color) << x;
}

TEST_F(PictureTest, EffectsFollowTheirValues)
{
    Camera& camera = Object::New("camera").Add<Camera>();
    camera.Self().SetPosition({0, 60, -300});
    camera.Self().SetLocalEuler({11, 0, 0});
    camera.fieldOfView = 45;
    std::unique_ptr<Mesh> box = Shapes::RoundedBox(glm::vec3(60), 9), sheet = Shapes::Plane({90, 60});
    Material solid("solid"), liquid("liquid"), arrow("arrow");
    auto show = [&](float x, Mesh& mesh, Material& material) -> MaterialValues& {
        MeshRenderer& renderer = Show({x, 0, 0}, blue, material);
        renderer.SetMesh(&mesh);
        return renderer.Overrides();
    };
    MaterialValues &piece = show(-110, *box, solid), &jar = show(0, *box, liquid), &way = show(110, *sheet, arrow);
    piece.SetColor("_PlayerColor", {1, 0, 0, 0.5f});
    jar.SetFloat("_Height", 60);
    jar.SetFloat("_FillAmount", 0.4f);
    jar.SetColor("_TopColor", green);
    way.SetFloat("_StartTime", 1);
    Loop::Step(1);
    auto strongest = [](int x, int y) { // lit from above, their sides are darker
        glm::u8vec4 pixel = Window::Shot().At(x, y);
        int most = std::max({pixel.r, pixel.g, pixel.b});
        return most < 60 ? '-' : pixel.r == most ? 'r' : pixel.g == most ? 'g' : 'b';
    };
    auto look = [&] {
        return std::string{strongest(80, 90), strongest(160, 70), strongest(160, 100), strongest(240, 88)};
    };
    EXPECT_EQ(look(), "rb--") << "half a jar, and an arrow that is yet to come";
    piece.SetColor("_GlowColor", {0, 4, 0, 1});
    jar.SetFloat("_FillAmount", 1);
    Loop::Step(1);
    EXPECT_EQ(look(), "gbbb");
}

TEST_F(PictureTest, LargePicturesArriveInStrips)
{
    Picture picture({4096, 2048});
    for (int y = 0; y < 2048; ++y)
        for (int x = 0; x < 4096; ++x)
            picture.At(x, y) = x < 2048 ? glm::u8vec4(255, 0, 0, 255) : glm::u8vec4(0, 255, 0, 255);
    Texture texture(std::move(picture), Texture::Filter::Mipmaps);
    EventToken drawing = Graphics::DrawingInterface().Add(
        [&](Painter& painter) { painter.Rectangle({&texture}, {0, 0}, {320, 180}, glm::vec4(1)); });
    Loop::Step(0.1);
    EXPECT_FALSE(Texture::AreWhole());
    EXPECT_EQ(Seen(100, 90) + Seen(220, 90), "redgreen") << "blurred, but there";
    int frames = 1;
    for (; !Texture::AreWhole() && frames < 100; ++frames) Loop::Step(0.1);
    EXPECT_LT(frames, 10);
    EXPECT_EQ(Seen(158, 90) + Seen(161, 90), "redgreen");
}
