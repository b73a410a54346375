/*
 * Collects bodies in shared vertex lists and makes a single mesh of them. Add welds each body in a
 * Shell, gives its corners smoothed normals and notes in a Solid which part of the lists it fills.
 * Finish then removes what lies inside other bodies, packs the vertices and works out the light.
 * It moves the lists into the mesh, so it comes once, after the last Add.
 */
#include "assets/PieceMesh.h"
#include "assets/Folds.h"
#include <algorithm>
#include <unordered_map>

namespace {
struct Side {
    uint32_t corners[3];
    glm::vec3 normal; // as long as the triangle is large
};

// A placed body, where what meets in a point shares it and all sides look outwards.
struct Shell {
    std::vector<glm::vec3> points;
    std::vector<Side> sides;
    std::vector<std::vector<uint32_t>> around; // the sides at each point

    // Welds, drops empty triangles, then turns the rest outwards. The body must have points, as
    // their average is needed.
    Shell(const PieceBody& body, const glm::mat4& place)
    {
        std::unordered_map<uint64_t, uint32_t> known;
        std::vector<uint32_t> same;
        glm::vec3 middle(0);
        for (const glm::vec3& point : body.points) {
            const glm::vec3 placed = place * glm::vec4(point, 1);
            // Points that round to the same 1/256 become one, at the place of the first. The
            // offset makes the numbers positive, and each has 21 bits in the key, so places must
            // stay within about 4096 of the origin.
            const glm::ivec3 cell = glm::ivec3(glm::round(placed * 256.0f)) + (1 << 20);
            const uint64_t key = uint64_t(cell.x) << 42 | uint64_t(cell.y) << 21 | uint64_t(cell.z);
            const auto [found, isNew] = known.emplace(key, uint32_t(points.size()));
            if (isNew) points.push_back(placed), middle += placed;
            same.push_back(found->second);
        }
        middle /= float(points.size());
        // Six times the signed volume. It is negative if the triangles look inwards, as after a
        // mirroring placement, and then all of them are turned.
        float volume = 0;
        for (std::size_t i = 0; i + 2 < body.corners.size(); i += 3) {
            const uint32_t a = same[body.corners[i]], b = same[body.corners[i + 1]], c = same[body.corners[i + 2]];
            const glm::vec3 normal = glm::cross(points[b] - points[a], points[c] - points[a]);
            // Collapsed triangles, as at a ball's poles, have no direction and would spoil the
            // normals.
            if (a == b || b == c || a == c || glm::length(normal) < 1e-6f) continue;
            sides.push_back({{a, b, c}, normal});
            volume += glm::dot(normal, points[a] - middle);
        }
        around.resize(points.size());
        for (uint32_t i = 0; i < sides.size(); ++i) {
            if (volume < 0) std::swap(sides[i].corners[1], sides[i].corners[2]), sides[i].normal *= -1;
            for (uint32_t corner : sides[i].corners) around[corner].push_back(i);
        }
    }

    // In a closed surface an even number of triangles meets at each edge; a rim has one alone. The
    // smaller index comes first in the key, since neighbours run along an edge in opposite
    // directions.
    bool IsClosed() const
    {
        std::unordered_map<uint64_t, int> edges;
        for (const Side& side : sides)
            for (int i = 0; i < 3; ++i) {
                const uint64_t a = side.corners[i], b = side.corners[(i + 1) % 3];
                ++edges[std::min(a, b) << 32 | std::max(a, b)];
            }
        return std::ranges::all_of(edges, [](const auto& edge) { return edge.second % 2 == 0; });
    }

    // Sums the sides at the corner that are turned less than the limit from this one. Large
    // triangles weigh more, as the normals still have their length.
    glm::vec3 Normal(const Side& side, uint32_t corner, float leastAlike) const
    {
        glm::vec3 sum(0);
        for (uint32_t other : around[corner])
            if (glm::dot(glm::normalize(sides[other].normal), glm::normalize(side.normal)) > leastAlike)
                sum += sides[other].normal;
        return glm::normalize(sum);
    }
};
} // namespace

void PieceMesh::Add(const PieceBody& body, const glm::mat4& place, const Paint& paint, float sharp, bool hidesOthers)
{
    const Shell shell(body, place);
    // The ends are filled in after the loop. Only a closed body may hide others, because IsInside
    // counts crossings and a gap would falsify the count.
    Solid solid{uint32_t(_vertices.size()), 0, uint32_t(_triangles.size()), 0, hidesOthers && shell.IsClosed()};
    // A quarter turn around y that takes the front from negative z to negative x. It is a pure
    // rotation, so the triangles keep their winding.
    auto forward = [](const glm::vec3& point) { return glm::vec3(point.z, point.y, -point.x); };
    std::vector<std::vector<uint32_t>> made(shell.points.size()); // the vertices of each point
    for (const Side& side : shell.sides)
        for (uint32_t corner : side.corners) {
            const glm::vec3 normal = forward(shell.Normal(side, corner, glm::cos(glm::radians(sharp))));
            // Corners at one point share a vertex if their normals differ by less than about 2.5
            // degrees; at a sharp edge the point gets several vertices.
            auto isSame = [&](uint32_t vertex) { return glm::dot(_normals[vertex], normal) > 0.999f; };
            const auto found = std::ranges::find_if(made[corner], isSame);
            _triangles.push_back(found != made[corner].end() ? *found : uint32_t(_vertices.size()));
            if (found != made[corner].end()) continue;
            made[corner].push_back(uint32_t(_vertices.size()));
            _vertices.push_back(forward(shell.points[corner]));
            _normals.push_back(normal);
            _colors.push_back(paint.color);
            // The 1 holds the place of the light until Finish knows it.
            _looks.emplace_back(paint.stuff, 1);
        }
    solid.endVertex = uint32_t(_vertices.size());
    solid.endCorner = uint32_t(_triangles.size());
    _solids.push_back(solid);
}

std::unique_ptr<Mesh> PieceMesh::Finish()
{
    // This order matters: the solids' ranges fit only the lists as Add left them, and the light is
    // measured without hidden parts. After DropUnused, _looks has one entry for each vertex of the
    // mesh, so the indices agree below.
    LeaveOutHidden();
    DropUnused();
    auto mesh = std::make_unique<Mesh>();
    mesh->SetVertices(std::move(_vertices));
    mesh->SetNormals(std::move(_normals));
    mesh->SetColors(std::move(_colors));
    mesh->SetTriangles(std::move(_triangles));
    const std::vector<float> wide = Openness(*mesh, 8), near = Openness(*mesh, 2.6f);
    // Both measures darken: 0.8 and 0.5 make 0.4.
    for (std::size_t i = 0; i < _looks.size(); ++i) _looks[i].y = wide[i] * near[i];
    mesh->SetUvs(std::move(_looks));
    return mesh;
}

// Whether a line upwards from there meets its surface an odd number of times.
bool PieceMesh::IsInside(const Solid& solid, const glm::vec3& place) const
{
    bool isInside = false;
    for (uint32_t i = solid.firstCorner; i < solid.endCorner; i += 3) {
        const glm::vec3 a = _vertices[_triangles[i]] - place, b = _vertices[_triangles[i + 1]] - place,
                        c = _vertices[_triangles[i + 2]] - place;
        // A triangle wholly below can't be met by a line that goes up.
        if (a.y < 0 && b.y < 0 && c.y < 0) continue;
        // Seen from above, these are the doubled areas between the place and each edge. With equal
        // signs the place is within the triangle; on an edge one is 0 and the triangle doesn't
        // count.
        const float ab = a.x * b.z - a.z * b.x, bc = b.x * c.z - b.z * c.x, ca = c.x * a.z - c.z * a.x;
        const bool isAcross = (ab > 0 && bc > 0 && ca > 0) || (ab < 0 && bc < 0 && ca < 0);
        // The areas weigh the corners' heights, which gives the height where the line meets the
        // triangle. Each crossing above the place flips the answer.
        if (isAcross && (a.y * bc + b.y * ca + c.y * ab) / (ab + bc + ca) > 0) isInside = !isInside;
    }
    return isInside;
}

// The head below its hat: triangles with all corners within another body.
void PieceMesh::LeaveOutHidden()
{
    std::vector<char> isHidden(_triangles.size() / 3);
    for (const Solid& solid : _solids) {
        if (!solid.hidesOthers) continue;
        Bounds bounds;
        for (uint32_t i = solid.firstVertex; i < solid.endVertex; ++i) bounds.Add(_vertices[i]);
        std::vector<char> isInside(_vertices.size());
        for (uint32_t i = 0; i < _vertices.size(); ++i) {
            const bool isOwn = i >= solid.firstVertex && i < solid.endVertex;
            // A line exactly through an edge would miss both its triangles, so the test is made
            // slightly to the side.
            const glm::vec3 place = _vertices[i] + glm::vec3(0.0013f, 0, 0.0017f); // beside the seams
            isInside[i] = !isOwn && bounds.DistanceTo(place) == 0 && IsInside(solid, place);
        }
        // All three corners must be within the same solid. A triangle that reaches from one solid
        // into another stays.
        for (std::size_t i = 0; i < isHidden.size(); ++i)
            isHidden[i] |=
                isInside[_triangles[i * 3]] && isInside[_triangles[i * 3 + 1]] && isInside[_triangles[i * 3 + 2]];
    }
    // Triangles go only after all solids are tested, since firstCorner and endCorner index the old
    // list.
    std::vector<uint32_t> seen;
    for (std::size_t i = 0; i < _triangles.size(); ++i)
        if (!isHidden[i / 3]) seen.push_back(_triangles[i]);
    _triangles = std::move(seen);
}

void PieceMesh::DropUnused()
{
    std::vector<char> isUsed(_vertices.size());
    for (uint32_t corner : _triangles) isUsed[corner] = true;
    std::vector<uint32_t> place(_vertices.size());
    uint32_t count = 0;
    // Packs in place: count never passes i, so nothing unread is overwritten. If 0, 2 and 3 are
    // used they become 0, 1 and 2, and the triangles are renumbered by the same table.
    for (uint32_t i = 0; i < place.size(); ++i) {
        if (!isUsed[i]) continue;
        _vertices[count] = _vertices[i], _normals[count] = _normals[i];
        _colors[count] = _colors[i], _looks[count] = _looks[i];
        place[i] = count++;
    }
    _vertices.resize(count), _normals.resize(count), _colors.resize(count), _looks.resize(count);
    for (uint32_t& corner : _triangles) corner = place[corner];
}
