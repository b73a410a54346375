/*
 * Estimates how open the space before each vertex of a mesh is. Crowd marks the grid cells its
 * triangles touch and blurs them into a soft density; Openness then samples that density at three
 * distances along the vertex normal and darkens where it is high.
 */
#include "assets/Folds.h"
#include "engine/base/Unattended.h"
#include <algorithm>

namespace {
// How much of the space around a place is taken by the thing's surface.
class Crowd {
public:
    // Leaves three empty cells below and above the bounds, so that the blur doesn't run off the
    // grid: a mesh 10 cells long gets int(13) + 4 = 17.
    Crowd(const Mesh& mesh, float cell)
        : _cell(cell), _low(mesh.GetBounds().low - cell * 3),
          _size(glm::ivec3((mesh.GetBounds().high - _low) / cell) + 4), _taken(std::size_t(_size.x) * _size.y * _size.z)
    {
        const auto& vertices = mesh.Vertices();
        const auto& corners = mesh.Triangles();
        for (std::size_t i = 0; i + 2 < corners.size(); i += 3)
            Fill(vertices[corners[i]], vertices[corners[i + 1]], vertices[corners[i + 2]]);
        // Two rounds on each axis weigh neighbours 1 4 6 4 1 (of 16), so a mark spreads two cells.
        for (int axis : {0, 1, 2, 0, 1, 2}) Blur(axis);
    }

    float At(const glm::vec3& place) const
    {
        // A cell's value stands at its centre, hence the half. The eight nearest are mixed by
        // closeness, and those outside the grid count as 0.
        const glm::vec3 exact = (place - _low) / _cell - 0.5f;
        const glm::ivec3 cell(glm::floor(exact));
        const glm::vec3 share = exact - glm::vec3(cell);
        float sum = 0;
        for (int i = 0; i < 8; ++i) {
            const glm::ivec3 corner(i & 1, i >> 1 & 1, i >> 2);
            const glm::vec3 weight = glm::mix(1.0f - share, share, glm::vec3(corner));
            sum += weight.x * weight.y * weight.z * Taken(cell + corner);
        }
        return sum;
    }

private:
    std::size_t Index(const glm::ivec3& cell) const
    {
        return (std::size_t(cell.z) * _size.y + cell.y) * _size.x + cell.x;
    }
    float Taken(const glm::ivec3& cell) const
    {
        const bool isInside =
            glm::all(glm::greaterThanEqual(cell, glm::ivec3(0))) && glm::all(glm::lessThan(cell, _size));
        return isInside ? _taken[Index(cell)] : 0;
    }

    void Fill(const glm::vec3& a, const glm::vec3& b, const glm::vec3& c)
    {
        const float longest = std::max({glm::distance(a, b), glm::distance(b, c), glm::distance(c, a)});
        // Keeps samples along an edge under two thirds of a cell apart, so no gaps open: 4 cells
        // give 7 steps. The 1 avoids division by zero for a triangle without extent.
        const int steps = int(longest / _cell * 1.5f) + 1;
        for (int i = 0; i <= steps; ++i)
            for (int j = 0; i + j <= steps; ++j) {
                const glm::vec3 point = a + (b - a) * (float(i) / steps) + (c - a) * (float(j) / steps);
                _taken[Index(glm::ivec3((point - _low) / _cell))] = 1;
            }
    }

    void Blur(int axis)
    {
        glm::ivec3 next(0);
        next[axis] = 1;
        std::vector<float> blurred(_taken.size());
        for (int z = 0; z < _size.z; ++z)
            for (int y = 0; y < _size.y; ++y)
                for (int x = 0; x < _size.x; ++x) {
                    const glm::ivec3 cell(x, y, z);
                    blurred[Index(cell)] = Taken(cell) * 0.5f + (Taken(cell - next) + Taken(cell + next)) * 0.25f;
                }
        _taken = std::move(blurred);
    }

    // The constructor computes each of these from those before it, so their order matters.
    float _cell;
    glm::vec3 _low;
    glm::ivec3 _size;
    std::vector<float> _taken;
};
} // namespace

std::vector<float> Openness(const Mesh& mesh, float reach)
{
    if (isUnattended) return std::vector<float>(mesh.Vertices().size(), 1.0f);
    const Crowd crowd(mesh, reach / 5);
    std::vector<float> open;
    for (std::size_t i = 0; i < mesh.Vertices().size(); ++i) {
        float taken = 0;
        for (float distance : {0.45f, 0.7f, 1.0f})
            taken += crowd.At(mesh.Vertices()[i] + mesh.Normals()[i] * reach * distance);
        // Samples summing to 0.4 give 1 - 0.3 = 0.7; from about 0.93 on, the result stays at 0.3.
        open.push_back(1 - std::min(taken * 0.75f, 0.7f));
    }
    return open;
}
