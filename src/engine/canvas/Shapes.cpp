/*
 * Builds meshes in memory and hands them over to the caller. A flat plane is written down directly
 * as four corners, while a box with rounded edges is made of six separate grids, one for each
 * side. Normals and texture positions are worked out along with the vertices.
 */
#include "engine/canvas/Shapes.h"
#include <glm/gtc/constants.hpp>

std::unique_ptr<Mesh> Shapes::Plane(const glm::vec2& size)
{
    auto mesh = std::make_unique<Mesh>();
    float x = size.x / 2, z = size.y / 2;
    mesh->SetVertices({{-x, 0, -z}, {-x, 0, z}, {x, 0, z}, {x, 0, -z}});
    mesh->SetNormals(std::vector<glm::vec3>(4, glm::vec3(0, 1, 0)));
    mesh->SetUvs({{0, 0}, {0, 1}, {1, 1}, {1, 0}});
    mesh->SetTriangles({0, 1, 2, 0, 2, 3});
    return mesh;
}

// Needs at least one step, as the rounding divides by the count, and a radius of at most half the
// shortest side, or the core below turns negative.
std::unique_ptr<Mesh> Shapes::RoundedBox(const glm::vec3& size, float radius, int steps)
{
    std::vector<glm::vec3> vertices, normals;
    std::vector<glm::vec2> uvs;
    std::vector<uint32_t> triangles;
    // For each side, up cross right gives out. The triangles below rely on this to wind the same
    // way on all six, as those of Plane do.
    const struct {
        glm::vec3 out, right, up;
    } sides[] = {
        {{1, 0, 0}, {0, 0, 1}, {0, 1, 0}},   {{-1, 0, 0}, {0, 0, -1}, {0, 1, 0}}, {{0, 1, 0}, {1, 0, 0}, {0, 0, 1}},
        {{0, -1, 0}, {1, 0, 0}, {0, 0, -1}}, {{0, 0, 1}, {-1, 0, 0}, {0, 1, 0}},  {{0, 0, -1}, {1, 0, 0}, {0, 1, 0}},
    };
    // Along one edge: the rounding's steps at both ends, with the flat part between them.
    std::vector<float> places;
    // Tangents make the steps equal in angle: places run from -2 to -1 here, and tan(45°) = 1 at
    // the outer end tilts the normal halfway to the next side, where both grids meet.
    for (int i = 0; i <= steps; ++i) places.push_back(-1 - glm::tan(glm::quarter_pi<float>() * (1 - float(i) / steps)));
    for (int i = steps; i >= 0; --i) places.push_back(-places[i]);
    int count = int(places.size());
    glm::vec3 core = size * 0.5f - radius;
    for (int side = 0; side < 6; ++side) {
        const auto& [out, right, up] = sides[side];
        uint32_t first = uint32_t(vertices.size());
        for (int row = 0; row < count; ++row) {
            for (int column = 0; column < count; ++column) {
                float x = places[column], y = places[row]; // within -1..1 flat, beyond it round
                auto beyond = [](float place) { return place > 1 ? place - 1 : place < -1 ? place + 1 : 0; };
                glm::vec3 normal = glm::normalize(out + right * beyond(x) + up * beyond(y));
                // Clamped, all points of a rounding start from the same edge or corner of the
                // core, so adding the normal times the radius puts them on a cylinder or sphere.
                glm::vec3 inner = core * (out + right * glm::clamp(x, -1.0f, 1.0f) + up * glm::clamp(y, -1.0f, 1.0f));
                glm::vec3 vertex = inner + normal * radius;
                vertices.push_back(vertex);
                normals.push_back(normal);
                glm::vec2 place(glm::dot(vertex, right) / glm::dot(size, glm::abs(right)),
                                glm::dot(vertex, up) / glm::dot(size, glm::abs(up)));
                // Each side has a sixth of the texture's width: the middle of side 2 lies at 2.5 /
                // 6.
                uvs.emplace_back((side + 0.5f + place.x) / 6, 0.5f + place.y);
                if (row + 1 == count || column + 1 == count) continue;
                uint32_t here = first + row * count + column, above = here + count;
                triangles.insert(triangles.end(), {here, above, above + 1, here, above + 1, here + 1});
            }
        }
    }
    auto mesh = std::make_unique<Mesh>();
    mesh->SetVertices(std::move(vertices));
    mesh->SetNormals(std::move(normals));
    mesh->SetUvs(std::move(uvs));
    mesh->SetTriangles(std::move(triangles));
    return mesh;
}
