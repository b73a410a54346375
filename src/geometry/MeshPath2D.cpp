/*
 * Builds meshes from flat paths: walls, borders, lines and filled areas. Extrude and Inset each
 * make two lines of points and let Band join them into a closed strip, while Stroke lays an open
 * strip along the path itself. Fill keeps the path's points as vertices and cuts the area into
 * triangles by taking off one corner after another. None of them sets normals or colours; that is
 * left to the caller.
 */
#include "geometry/MeshPath2D.h"
#include <algorithm>
#include <cmath>
#include <limits>

static glm::vec3 Lift(glm::vec2 point, float height = 0)
{
    return {point.x, height, point.y};
}
static float Cross(glm::vec2 a, glm::vec2 b)
{
    return a.x * b.y - a.y * b.x;
}

// Rounds to whole steps, so 1.000004 and 1 both give 100000. The product is taken in double
// because a float holds whole numbers exactly only up to 2^24, which a position of 168 would
// already pass.
MeshPath2D::VertexKey::VertexKey(glm::vec3 position)
    : _x(std::llrint(double(position.x) * Tolerance)), _y(std::llrint(double(position.y) * Tolerance)),
      _z(std::llrint(double(position.z) * Tolerance))
{
}

std::unique_ptr<Mesh> MeshPath2D::Band(std::span<const glm::vec3> first, std::span<const glm::vec3> second,
                                       float uvSizeLength)
{
    std::vector<glm::vec3> vertices;
    std::vector<glm::vec2> uvs;
    std::vector<uint32_t> triangles;
    const size_t count = second.size();
    float walked = 0;
    // Runs once more than there are points: the last pair lies on the first one again but has its
    // own u, so the texture does not run backwards in the closing piece. A square of side 2 with
    // uvSizeLength 4 ends at u = 2. The second condition keeps an empty line from reaching the
    // remainder by 0.
    for (size_t i = 0; i <= count && count; i++) {
        if (i) walked += glm::distance(second[i - 1], second[i % count]);
        vertices.insert(vertices.end(), {first[i % count], second[i % count]});
        uvs.insert(uvs.end(), {{walked / uvSizeLength, 1}, {walked / uvSizeLength, 0}});
        // Pair i has its first point at 2i and its second at 2i + 1, which is a; a + 1 and a + 2
        // are the next pair.
        const auto a = uint32_t(2 * i + 1);
        if (i < count) triangles.insert(triangles.end(), {a, a - 1, a + 1, a, a + 1, a + 2});
    }
    auto mesh = std::make_unique<Mesh>();
    mesh->SetVertices(std::move(vertices));
    mesh->SetUvs(std::move(uvs));
    mesh->SetTriangles(std::move(triangles));
    return mesh;
}

std::unique_ptr<Mesh> MeshPath2D::Extrude(const Path2D& path, float offset, float uvSizeLength)
{
    std::vector<glm::vec3> bottom, top;
    for (int i = 0; i < path.Length(); i++) {
        bottom.push_back(Lift(path[i]));
        top.push_back(Lift(path[i], offset));
    }
    return Band(bottom, top, uvSizeLength);
}

std::unique_ptr<Mesh> MeshPath2D::Inset(const Path2D& path, float offset, float smoothing, float uvSizeLength,
                                        bool fixOverlap)
{
    // The offset path has one point for each point of the original and smoothing keeps their
    // number, so equal indices belong together below.
    Path2D inner = Path2D::CreateOffset(path, offset, fixOverlap);
    inner.Smooth(smoothing);
    std::vector<glm::vec3> from, to;
    for (int i = 0; i < path.Length(); i++) {
        from.push_back(Lift(path[i]));
        to.push_back(Lift(inner[i]));
    }
    // A negative offset lands on the other side of the path. Trading the lines keeps the triangles
    // facing the same way.
    return offset < 0 ? Band(to, from, uvSizeLength) : Band(from, to, uvSizeLength);
}

std::unique_ptr<Mesh> MeshPath2D::Stroke(const Path2D& path, float thickness, float textureLength)
{
    std::vector<glm::vec3> vertices;
    std::vector<glm::vec2> uvs;
    std::vector<uint32_t> triangles;
    const int count = path.Length();
    float walked = 0;
    for (int i = 0; i < count; i++) {
        if (i) walked += glm::distance(path[i - 1], path[i]);
        const glm::vec2 way = path[i + 1] - path[i];
        // Square to the way, on both sides, so the strip is twice the thickness wide. Two equal
        // points give no side, since normalizing zero would give no number.
        glm::vec2 side = way == glm::vec2(0) ? glm::vec2(0) : glm::normalize(glm::vec2(-way.y, way.x)) * thickness;
        if (i == count - 1) side = -side; // there the next point is the first again
        vertices.insert(vertices.end(), {Lift(path[i] + side), Lift(path[i] - side)});
        uvs.insert(uvs.end(), {{walked / textureLength, 0}, {walked / textureLength, 1}});
        const auto a = uint32_t(2 * i + 1);
        if (i < count - 1) triangles.insert(triangles.end(), {a - 1, a + 2, a + 1, a - 1, a, a + 2});
    }
    auto mesh = std::make_unique<Mesh>();
    mesh->SetVertices(std::move(vertices));
    mesh->SetUvs(std::move(uvs));
    mesh->SetTriangles(std::move(triangles));
    return mesh;
}

std::unique_ptr<Mesh> MeshPath2D::Fill(const Path2D& path, float uvSize)
{
    std::vector<glm::vec2> points, uvs;
    std::vector<glm::vec3> vertices;
    for (int i = 0; i < path.Length(); i++) {
        points.push_back(path[i]);
        vertices.push_back(Lift(path[i]));
        // Taken from the position and not from the shape's size, so areas filled with the same
        // uvSize share one continuous texture.
        uvs.push_back(path[i] / uvSize);
    }
    auto mesh = std::make_unique<Mesh>();
    mesh->SetVertices(std::move(vertices));
    mesh->SetUvs(std::move(uvs));
    mesh->SetTriangles(Fill_GetTriangles(points));
    return mesh;
}

std::vector<uint32_t> MeshPath2D::Fill_GetTriangles(std::span<const glm::vec2> points)
{
    std::vector<uint32_t> triangles, ring;
    if (points.size() < 3) return triangles;
    float area = 0;
    for (size_t i = 0; i < points.size(); i++) {
        area += Cross(points[i], points[(i + 1) % points.size()]);
        ring.push_back(uint32_t(i));
    }
    // The sum is twice the signed area, positive when counterclockwise. Fill_Snip and
    // Fill_InsideTriangle count on that direction.
    if (area <= 0) std::ranges::reverse(ring);

    // Two rounds without a cut end the search, as can happen when an outline crosses itself: 4
    // corners allow 8 tries, and after a cut the 3 left allow 6. Starting v at the last place
    // makes place 0 the first corner tried.
    int v = int(ring.size()) - 1, tries = 2 * int(ring.size());
    while (ring.size() > 2) {
        if (tries-- <= 0) return triangles;
        const int count = int(ring.size()), u = v % count, w = (u + 2) % count;
        v = (u + 1) % count;
        if (!Fill_Snip(points, ring, u, v, w)) continue;
        triangles.insert(triangles.end(), {ring[u], ring[v], ring[w]});
        ring.erase(ring.begin() + v);
        tries = 2 * int(ring.size());
    }
    // Turning the whole list round also turns each triangle: 0 1 2 becomes 2 1 0. Once lifted to x
    // and z, their faces look up.
    std::ranges::reverse(triangles);
    return triangles;
}

bool MeshPath2D::Fill_Snip(std::span<const glm::vec2> points, std::span<const uint32_t> ring, int u, int v, int w)
{
    const glm::vec2 a = points[ring[u]], b = points[ring[v]], c = points[ring[w]];
    // Only a corner that turns left can be cut off; straight and inward ones give 0 or less.
    if (Cross(b - a, c - a) < std::numeric_limits<float>::denorm_min()) return false;
    for (int i = 0; i < int(ring.size()); i++)
        if (i != u && i != v && i != w && Fill_InsideTriangle(a, b, c, points[ring[i]])) return false;
    return true;
}

// Expects a counterclockwise triangle. The border counts as inside: for (0, 0), (2, 0), (0, 2) the
// point (1, 0) gives 0, 2 and 2.
bool MeshPath2D::Fill_InsideTriangle(glm::vec2 a, glm::vec2 b, glm::vec2 c, glm::vec2 point)
{
    return Cross(b - a, point - a) >= 0 && Cross(c - b, point - b) >= 0 && Cross(a - c, point - c) >= 0;
}
