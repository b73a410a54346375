/*
 * Checks 2D paths from their corners up to the meshes filled from them. Paths are built from
 * shapes or SVG text, then offset, bevelled or reversed, and compared by point; the mesh tests
 * fill a square and look at its triangles, colours and normals. The expected values are small
 * enough to be worked out by hand.
 */
#include "geometry/MeshExtentions.h"
#include "geometry/MeshPath2D.h"
#include "geometry/SvgTools.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

// Copies the corners out by index, so that a matcher can compare the whole path and its order at
// once.
static std::vector<glm::vec2> Points(const Path2D& path)
{
    std::vector<glm::vec2> points;
    for (int i = 0; i < path.Length(); i++) points.push_back(path[i]);
    return points;
}

TEST(Path2DTest, IndicesWrap)
{
    const Path2D path = Path2D::CreateCircle({0, 0}, 1, 5);
    EXPECT_EQ(path[4], path[-1]);
    EXPECT_EQ(path[0], path[5]);
    // With five points, -501 is -101 * 5 + 4, so it lands on index 4 as -1 does.
    EXPECT_EQ(path[4], path[-501]);
    // An empty path has nothing to remove and throws, but reading any index from it gives the zero
    // point.
    EXPECT_THROW(Path2D().Remove(0), std::out_of_range);
    EXPECT_EQ(glm::vec2(0), Path2D()[3]);
}

TEST(Path2DTest, OffsetMovesCornersAlongTheirBisector)
{
    const Path2D square = Path2D::CreateRectangle({0, 0}, 100, 100);
    const Path2D wider = Path2D::CreateOffset(square, 10, false);
    // Both sides of a right angle move out by 10, so the corner itself travels 10 * sqrt(2), about
    // 14.14.
    for (int i = 0; i < 4; i++) EXPECT_NEAR(10 * std::sqrt(2.f), glm::distance(square[i], wider[i]), 1e-4);
    const Path2D needle{{0, 0}, {100, 1}, {0, 2}};
    // The tip's half angle is about 0.01, which would send it some 1000 away. The shift is limited
    // to three times the offset, here 30.
    EXPECT_NEAR(30, glm::distance(needle[1], Path2D::CreateOffset(needle, 10, false)[1]), 1e-3);
    const Path2D thereAndBack{{0, 0}, {10, 0}};
    // The two sides lie on each other and have no usable bisector; the corner must still come out
    // as a finite point.
    EXPECT_EQ(glm::vec2(10, 0), thereAndBack.Offset(1, 0));
}

TEST(Path2DTest, BevelCutsRoomyCorners)
{
    // Cutting 4 from both ends of a side of 6 would overlap. The cut shrinks to 0.01, from 50 to
    // 49.99, and still turns each corner into two points.
    const Path2D bevel = Path2D::CreateBevel(Path2D::CreateRectangle({0, 0}, 100, 6), 4);
    EXPECT_EQ(8, bevel.Length());
    EXPECT_NEAR(49.99, bevel[0].x, 1e-4); // the short sides leave no room
}

TEST(Path2DTest, ReadsSvg)
{
    const Path2D shape = Path2D::ParseSvgShape("<path d=\"M 0 0\nL 10 0 10 10 0 10 0 0 Z\"/>");
    EXPECT_TRUE(shape.isClosed);
    // SVG counts y downwards, so y changes its sign. The start point isn't stored twice: it
    // appears once, at the end, where the path returns to it.
    EXPECT_THAT(Points(shape), ElementsAre(glm::vec2(10, 0), glm::vec2(10, -10), glm::vec2(0, -10), glm::vec2(0, 0)));
    const auto strokes = Path2D::ParseSvgStrokes("<path d=\"M 0 0\nL 4 0\nQ 8 0 8 4\"/>", 2);
    ASSERT_EQ(2u, strokes.size());
    // The 2 splits the curve into two pieces. Halfway, x is 4/4 + 8/2 + 8/4 = 7 and y is 4/4 = 1,
    // negated to -1.
    EXPECT_THAT(Points(strokes[1]), ElementsAre(glm::vec2(4, 0), glm::vec2(7, -1), glm::vec2(8, -4)));
    EXPECT_THROW(Path2D::ParseSvgShape("<path d=\"M 0 x\"/>"), std::invalid_argument);
    // Opacity is rounded to two decimals with ties going to the even digit: 12.5 hundredths become
    // 12, and 37.5 become 38.
    EXPECT_FLOAT_EQ(0.12f, SvgTools::GetOpacity({{"a", "0.125"}}, "a"));
    EXPECT_FLOAT_EQ(0.38f, SvgTools::GetOpacity({{"a", "0.375"}}, "a"));
    EXPECT_EQ(glm::vec4(1, 2, 3, -4), SvgTools::GetTransformRect("<rect x=\"1\" y=\"2\" width=\"3\" height=\"4\"/>"));
    EXPECT_EQ("a<b/>", SvgTools::RemoveUnwatnedTags("<svg w=\"1\">a<!-- c --><b/></g>"));
}

TEST(MeshPath2DTest, FillLooksUpWhicheverWayThePathTurns)
{
    Path2D square = Path2D::CreateRectangle({0, 0}, 2, 2);
    // The first pass fills the square as built, the second after Reverse, so both turning
    // directions must give triangles whose normal points up.
    for (int turn = 0; turn < 2; turn++, square.Reverse()) {
        const auto mesh = MeshPath2D::Fill(square, 2);
        const auto& corners = mesh->Triangles();
        ASSERT_EQ(6u, corners.size());
        for (int i = 0; i < 6; i += 3) {
            const auto& v = mesh->Vertices();
            EXPECT_GT(glm::cross(v[corners[i + 1]] - v[corners[i]], v[corners[i + 2]] - v[corners[i]]).y, 0);
        }
    }
}

TEST(MeshPath2DTest, VertexKeysTellPositionsApart)
{
    using Key = MeshPath2D::VertexKey;
    EXPECT_EQ(Key({1, 2, 3}), Key({1.000002f, 2, 3}));
    EXPECT_NE(Key({1, 2, 3}), Key({1.0001f, 2, 3}));
    // Keys that compare equal must hash alike, or a hash map would miss a vertex that differs only
    // by rounding.
    EXPECT_EQ(Key::Hash()(Key({1, 2, 3})), Key::Hash()(Key({1.000002f, 2, 3})));
}

TEST(MeshExtentionsTest, AppendKeepsColoursOnlyWhenAllVerticesHaveOne)
{
    Mesh whole;
    const auto square = MeshPath2D::Fill(Path2D::CreateRectangle({0, 0}, 2, 2), 1);
    MeshExtentions::SetVertexColor(square.get(), glm::vec4(1));
    MeshExtentions::SetVertexColor(nullptr, glm::vec4(1));
    MeshExtentions::AppendMesh(whole, *square);
    EXPECT_EQ(square->Triangles(), whole.Triangles());
    EXPECT_EQ(4u, whole.Colors().size());
    // One colour for four vertices is incomplete, so it is dropped and the count stays at 4. The
    // six new corners are still added, and the last normal points up although none was passed.
    MeshExtentions::AppendMesh(whole, square->Vertices(), square->Triangles(), square->Uvs(), {glm::vec4(0)});
    EXPECT_EQ(4u, whole.Colors().size());
    EXPECT_EQ(12u, whole.Triangles().size());
    EXPECT_EQ(glm::vec3(0, 1, 0), whole.Normals().back());
}
