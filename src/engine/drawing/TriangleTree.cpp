/*
 * Sorts the triangles of a mesh into a binary tree of boxes and answers questions by walking only
 * the boxes that matter. The constructor copies the corners of all submeshes, and Build reorders
 * _triangles in place, so that each leaf is a run of neighbours in it. Meet and IsNear share the
 * walk in Search and differ in the test for a box and the visit to a triangle; an empty mesh has
 * no nodes and meets nothing.
 */
#include "engine/drawing/TriangleTree.h"
#include "engine/drawing/Mesh.h"
#include <algorithm>

namespace {
glm::vec3 NearestOn(const glm::vec3& a, const glm::vec3& b, const glm::vec3& point)
{
    glm::vec3 way = b - a;
    // The square of the length, so that the quotient below runs from 0 at a to 1 at b. If both are
    // the same point, a is the answer.
    float length = glm::dot(way, way);
    return length > 0 ? a + way * glm::clamp(glm::dot(point - a, way) / length, 0.0f, 1.0f) : a;
}

constexpr float edge = 1e-5f; // so that no ray slips through between neighbours
} // namespace

TriangleTree::TriangleTree(const Mesh& mesh)
{
    auto& vertices = mesh.Vertices();
    for (int part = 0; part < mesh.SubMeshCount(); ++part) {
        auto& corners = mesh.Triangles(part);
        for (std::size_t i = 0; i < corners.size(); i += 3)
            _triangles.push_back({vertices[corners[i]], vertices[corners[i + 1]], vertices[corners[i + 2]]});
    }
    if (!_triangles.empty()) Build(0, int(_triangles.size()));
}

void TriangleTree::Build(int first, int count)
{
    std::size_t place = _nodes.size();
    Node node{{}, first, count};
    Bounds middles;
    for (int i = first; i < first + count; ++i) {
        const Triangle& one = _triangles[i];
        for (const glm::vec3& corner : {one.a, one.b, one.c}) node.bounds.Add(corner);
        // Three times the middle; the factor changes neither the choice of axis nor the order.
        middles.Add(one.a + one.b + one.c);
    }
    _nodes.push_back(node);
    if (count <= 4) return;
    glm::vec3 size = middles.Size();
    int axis = size.x > size.y ? (size.x > size.z ? 0 : 2) : (size.y > size.z ? 1 : 2);
    auto start = _triangles.begin() + first;
    // Only parts the smaller half from the larger, which is cheaper than sorting. The split goes
    // by count, so it ends even if all middles coincide: 9 triangles become 4 and 5, and the 5
    // become 2 and 3.
    std::nth_element(start, start + count / 2, start + count, [axis](const Triangle& p, const Triangle& q) {
        return p.a[axis] + p.b[axis] + p.c[axis] < q.a[axis] + q.b[axis] + q.c[axis];
    });
    Build(first, count / 2);
    // By index, since the nested Build may have moved the nodes. The first half needs no entry: it
    // always starts at place + 1.
    _nodes[place].first = int(_nodes.size());
    _nodes[place].count = 0;
    Build(first + count / 2, count - count / 2);
}

template <class Wanted, class Visit> void TriangleTree::Search(Wanted wanted, Visit visit) const
{
    int waiting[64], depth = 0; // halved at every node, so no tree is that deep
    if (!_nodes.empty()) waiting[depth++] = 0;
    while (depth > 0) {
        int place = waiting[--depth];
        const Node& node = _nodes[place];
        if (!wanted(node.bounds)) continue;
        for (int i = node.first; i < node.first + node.count; ++i) visit(_triangles[i]);
        if (node.count) continue;
        waiting[depth++] = node.first;
        // Pushed last and so taken first; the other half waits below it.
        waiting[depth++] = place + 1;
    }
}

std::optional<float> TriangleTree::Meet(const Ray& ray) const
{
    float nearest = std::numeric_limits<float>::infinity();
    // Reads nearest anew for each box, so that a hit found earlier counts for the later ones.
    Search([&](const Bounds& box) { return box.IsMetBy(ray, nearest); },
           [&](const Triangle& one) {
               glm::vec3 toB = one.b - one.a, toC = one.c - one.a, across = glm::cross(ray.direction, toC);
               // Zero if the ray runs parallel to the triangle or the triangle has no area. The
               // sign tells the side and cancels out in the divisions below.
               float size = glm::dot(toB, across);
               if (size == 0) return;
               glm::vec3 from = ray.origin - one.a, around = glm::cross(from, toB);
               // Shares of b and c in the point met. With a (0,0,0), b (1,0,0), c (0,1,0) and a
               // ray from (0.25,0.25,-2) along (0,0,1), size is -1, u and v are 0.25 and length is
               // 2.
               float u = glm::dot(from, across) / size, v = glm::dot(ray.direction, around) / size;
               if (u < -edge || v < -edge || u + v > 1 + edge) return;
               float length = glm::dot(toC, around) / size;
               if (length >= 0) nearest = std::min(nearest, length);
           });
    if (nearest == std::numeric_limits<float>::infinity()) return {};
    return nearest;
}

bool TriangleTree::IsNear(const glm::vec3& point, float radius) const
{
    bool isNear = false;
    // Once something is near, no further box is wanted and the walk runs out.
    Search([&](const Bounds& box) { return !isNear && box.DistanceTo(point) <= radius; },
           [&](const Triangle& one) {
               glm::vec3 normal = glm::cross(one.b - one.a, one.c - one.a);
               float size = glm::length(normal);
               float above = size > 0 ? glm::dot(point - one.a, normal) / size : 0;
               glm::vec3 foot = size > 0 ? point - normal * (above / size) : point;
               bool isOver = size > 0;
               for (auto [from, to] : {std::pair(one.a, one.b), std::pair(one.b, one.c), std::pair(one.c, one.a)}) {
                   // The foot of the point lies over the triangle only if it is on the inner side
                   // of all three edges. Otherwise, and for a triangle without area, the distance
                   // to the edges decides.
                   if (glm::dot(glm::cross(to - from, foot - from), normal) < 0) isOver = false;
                   isNear = isNear || glm::distance(NearestOn(from, to, point), point) <= radius;
               }
               isNear = isNear || (isOver && std::abs(above) <= radius);
           });
    return isNear;
}
