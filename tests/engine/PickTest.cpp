#include "engine/drawing/Pick.h"
#include "engine/canvas/Shapes.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/PickShape.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Object.h"
#include <gtest/gtest.h>

namespace {
class PickTest : public testing::Test {
protected:
    void SetUp() override { Loop::Reset(); }
    void TearDown() override { Loop::Reset(); }

    PickShape& Add(const char* name, Mesh& mesh, const glm::vec3& place)
    {
        Object& object = Object::New(name);
        object.SetPosition(place);
        PickShape& shape = object.Add<PickShape>();
        shape.SetMesh(&mesh);
        return shape;
    }
    static std::string Names(const Pick::Hits& hits)
    {
        std::string names;
        for (const Pick::Hit& hit : hits) names += hit.shape->Self().Name();
        return names;
    }
    const Ray down{{0, 100, 0}, {0, -1, 0}};
    std::unique_ptr<Mesh> plane = Shapes::Plane({10, 10}), box = Shapes::RoundedBox({10, 10, 10}, 2);
};
} // namespace

TEST_F(PickTest, RayMeetsShapesWhereTheyStandNow)
{
    PickShape& a = Add("a", *plane, {0, 0, 0});
    PickShape& b = Add("b", *plane, {0, 20, 0});
    Add("c", *box, {2, 40, 0});
    EXPECT_EQ(Names(Pick::Ray(down)), "cba");
    EXPECT_FLOAT_EQ(Pick::Ray(down)[1].distance, 80);
    EXPECT_EQ(Pick::Ray(down)[0].point, glm::vec3(0, 45, 0));

    a.Self().SetPosition({0, 30, 0});
    b.Self().SetLocalEuler({0, 0, 45});
    b.Self().SetLocalScale(glm::vec3(3));
    b.Self().SetPosition({8, 28, 0});
    EXPECT_EQ(Names(Pick::Ray(down)), "cab");
    EXPECT_NEAR(Pick::Ray(down)[2].point.y, 20, 1e-4);

    a.Self().SetLayer(LayerNumber("Map"));
    EXPECT_EQ(Names(Pick::Ray(down, 1u << LayerNumber("Map"))), "a");
    b.SetEnabled(false);
    a.Self().Destroy();
    EXPECT_EQ(Names(Pick::Ray(down)), "c");
}

TEST_F(PickTest, EdgesOfNeighboursHaveNoGap)
{
    Add("left", *plane, {-5, 0, 0});
    Add("right", *plane, {5, 0, 0});
    for (float z = -5; z <= 5; ++z) EXPECT_GE(Pick::Ray({{0, 1, z}, {0, -1, 0}}).size(), 1) << z;
}

TEST_F(PickTest, NearFindsWhatReachesIntoTheSphere)
{
    std::vector<glm::vec3> corner{{0, 0, 0}, {0, 0, 100}, {100, 0, 0}}; // half of its bounds is empty
    Mesh triangle;
    triangle.SetVertices(corner);
    triangle.SetTriangles({0, 1, 2});
    Add("land", triangle, {0, 0, 0});
    Add("island", *plane, {60, 0, 90});
    EXPECT_EQ(Names(Pick::Near({60, 0, 75}, 15)), "island");
    EXPECT_EQ(Names(Pick::Near({60, 0, 60}, 15)), "land") << "14.1 from its long side";
    EXPECT_EQ(Names(Pick::Near({60, 0, 78}, 30)), "landisland") << "by the distance to the bounds";
    EXPECT_EQ(Pick::Near({-20, 0, 0}, 15).size(), 0);
}

TEST_F(PickTest, KeepsTheTwentyNearest)
{
    for (int i = 0; i < 30; ++i) Add("x", *plane, {0, float(i * 7 % 30), 0});
    Pick::Hits hits = Pick::Ray(down);
    ASSERT_EQ(hits.size(), 20);
    for (int i = 0; i < 20; ++i) EXPECT_FLOAT_EQ(hits[i].distance, float(71 + i));
}

TEST_F(PickTest, CameraFindsPixelsAndTheWayBack)
{
    Window::SetSize({1600, 900});
    Object& pivot = Object::New("pivot");
    pivot.SetLocalPosition({30, 0, -80});
    pivot.SetLocalEuler({72.5f, 0, 0});
    Camera& camera = Object::New("camera", &pivot).Add<Camera>();
    camera.Self().SetLocalPosition({0, 0, -680});

    glm::vec3 middle = camera.ToPixel({30, 0, -80});
    EXPECT_NEAR(middle.x, 800, 0.01);
    EXPECT_NEAR(middle.y, 450, 0.01);
    EXPECT_NEAR(middle.z, 680, 0.01);
    EXPECT_GT(camera.ToPixel({40, 0, -80}).x, middle.x);
    EXPECT_GT(camera.ToPixel({30, 0, -70}).y, middle.y) << "z goes away from the player, which is up on the screen";

    glm::vec3 place(200, 12, 90), pixel = camera.ToPixel(place);
    EXPECT_LT(glm::distance(camera.FromPixel(pixel), place), 0.01f);
    Ray ray = camera.RayThrough(pixel);
    EXPECT_LT(glm::length(glm::cross(ray.direction, place - ray.origin)), 0.05f);
    Window::SetSize({1920, 1080});
}
