/*
 * Computes the points and triangles of simple bodies around the origin, with y up and the front at
 * negative z. The round and flat shapes describe a grid of places and leave the triangles to Net,
 * while Box joins its own corners. Points on seams and poles are repeated, and some triangles
 * there have no area; whoever uses a body has to merge and drop them, as PieceMesh does. Pull
 * reshapes a finished body in place.
 */
#include "assets/PieceBody.h"
#include <algorithm>
#include <glm/gtc/constants.hpp>

namespace {
constexpr float full = glm::two_pi<float>();

// A factor for the distance from the axis. Both waves go round a whole number of times, so a full
// turn closes: 8 folds are joined by a weaker wave of 8 / 2 + 1 = 5. As fall is squared, the top
// stays round and the folds open mostly near the hem.
float Fold(float angle, int folds, float depth, float fall)
{
    // Not all alike: cloth isn't corrugated iron.
    const float wave = glm::sin(angle * folds) + 0.35f * glm::sin(angle * (folds / 2 + 1) + 1.3f);
    return 1 + wave * depth * fall * fall;
}

// 0 at the line's top, 1 at its lower end.
float Fall(const PieceBody::Line& line, float height)
{
    // The line must not be empty. One that is level has no lower end, so it counts as top
    // everywhere and gets no folds.
    const auto [low, high] = std::ranges::minmax(line, {}, &glm::vec2::y);
    return high.y > low.y ? (high.y - height) / (high.y - low.y) : 0;
}

// Angle 0 gives negative z, the front, and a quarter turn gives positive x, the right.
glm::vec3 Around(float angle, float far, float height)
{
    return {far * glm::sin(angle), height, -far * glm::cos(angle)};
}
} // namespace

PieceBody PieceBody::Net(int columns, int rows, const std::function<glm::vec3(int column, int row)>& place)
{
    PieceBody body;
    for (int column = 0; column < columns; ++column)
        for (int row = 0; row < rows; ++row) {
            body.points.push_back(place(column, row));
            // The last column and row only end cells and begin none. For a closed shape the caller
            // gives one column more, which repeats the first.
            if (column + 1 == columns || row + 1 == rows) continue;
            // Points lie column after column. With 2 rows, the cell at 0 has next = 2 and gives
            // the triangles 0, 3, 1 and 0, 2, 3.
            const uint32_t here = column * rows + row, next = here + rows;
            body.corners.insert(body.corners.end(), {here, next + 1, here + 1, here, next, next + 1});
        }
    return body;
}

PieceBody PieceBody::Ball(const glm::vec3& size, float fine)
{
    const float largest = std::max({size.x, size.y, size.z});
    // A larger ball gets more columns: a largest size of 3 gives 8 columns and 5 rows when fine is
    // 1.
    const int columns = int(std::clamp(5 + largest, 6.0f, 16.0f) * fine), rows = columns * 5 / 8;
    // Moves the columns towards angle 0. Below 1 it keeps them in order, and the first and last
    // still meet.
    const float dense = fine > 1 ? 0.45f : 0;
    return Net(columns + 1, rows + 1, [&](int column, int row) {
        const float u = full * column / columns, v = glm::pi<float>() * row / rows;
        return Around(u - dense * glm::sin(u), glm::sin(v), -glm::cos(v)) * size * 0.5f;
    });
}

PieceBody PieceBody::Turned(Line line, int columns, int folds, float depth)
{
    // Net wants its rows from the bottom up, or the triangles would face inwards.
    if (line.back().y < line.front().y) std::ranges::reverse(line);
    return Net(columns + 1, int(line.size()), [&](int column, int row) {
        // The modulo gives the last column exactly the first one's angle, without rounding. The
        // ends get no lid: the body is closed only if the line starts and ends on the axis.
        const float angle = full * (column % columns) / columns;
        const glm::vec2 point = line[row];
        return Around(angle, point.x * Fold(angle, folds, depth, Fall(line, point.y)), point.y);
    });
}

// The cross-section is a closed loop of the line and a copy of it moved by thick, swept between
// the angles. The line has to run upwards, so that the copy lies nearer the axis, and neighbouring
// points must differ, or the direction between them can't be normalized.
PieceBody PieceBody::Cloth(const Line& line, glm::vec2 angles, float thick, int folds, float depth)
{
    Line round; // outside up, inside down
    for (int i = 0; i < int(line.size()); ++i) round.push_back(line[i]);
    for (int i = int(line.size()); i-- > 0;) {
        // The direction at a point is taken from its two neighbours, at an end from the point
        // itself and its only neighbour. Turned a quarter to the left, an upward way points to the
        // axis.
        const glm::vec2 way = line[std::min<std::size_t>(i + 1, line.size() - 1)] - line[std::max(i - 1, 0)];
        round.push_back(line[i] + glm::normalize(glm::vec2(-way.y, way.x)) * thick);
    }
    round.push_back(round.front());
    angles = glm::radians(angles);
    // Folds need a closer mesh: half a turn has 18 columns with them and 10 without.
    const int columns = std::max(3, int(glm::abs(angles.y - angles.x) * (folds ? 6 : 3.5f)));
    auto place = [&](int column, int row) {
        const float angle = glm::mix(angles.x, angles.y, float(column) / columns);
        const glm::vec2 point = round[row];
        return Around(angle, point.x * Fold(angle, folds, depth, Fall(line, point.y)), point.y);
    };
    PieceBody body = Net(columns + 1, int(round.size()), place);
    // Net leaves the two cut ends open; these triangles close them. Point i of the outside lies
    // opposite 2 * count - 1 - i: with 3 points, 0 faces 5 and 2 faces 3. The two ends look in
    // opposite directions, so they are wound in opposite ways.
    const uint32_t rows = uint32_t(round.size()), count = uint32_t(line.size());
    for (uint32_t i = 0; i + 1 < count; ++i) {
        const uint32_t outer = i, inner = 2 * count - 1 - i, last = columns * rows;
        body.corners.insert(body.corners.end(), {outer, outer + 1, inner, outer + 1, inner - 1, inner});
        body.corners.insert(body.corners.end(), {last + outer, last + inner, last + outer + 1, last + outer + 1,
                                                 last + inner, last + inner - 1});
    }
    return body;
}

// Needs two places at least. A single part is straight and needs no rows in between.
PieceBody PieceBody::Tube(const Way& way, float flat, float fine)
{
    const int parts = int(way.size()) - 1, steps = parts == 1 ? 1 : int(2 * fine);
    // A Catmull-Rom curve through the knots, where a whole number gives the knot itself. The
    // thickness in w is smoothed along with the place, and beyond the ends the last knot is
    // repeated.
    auto along = [&](float at) {
        const int part = std::min(int(at), parts - 1);
        auto knot = [&](int i) { return way[std::clamp(i, 0, parts)]; };
        const glm::vec4 a = knot(part - 1), b = knot(part), c = knot(part + 1), d = knot(part + 2);
        const float t = at - part;
        return 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                       (3.0f * b - a - 3.0f * c + d) * t * t * t);
    };
    float largest = 0;
    for (const glm::vec4& knot : way) largest = std::max(largest, knot.w);
    const int sides = int(std::clamp(4.6f + largest * 1.6f, 5.0f, 11.0f) * fine);
    const int cap = largest > 1.2f ? 2 : 1; // rows of a round end
    const int rows = parts * steps + 1 + 2 * cap;
    return Net(sides + 1, rows, [&](int column, int row) {
        // The rows of a round end all belong to the first or last place; only beyond tells them
        // apart.
        const int inner = std::clamp(row - cap, 0, parts * steps);
        const float at = float(inner) / steps;
        const glm::vec4 here = along(at);
        const glm::vec3 ahead =
            glm::normalize(glm::vec3(along(std::min(at + 0.05f, float(parts))) - along(std::max(at - 0.05f, 0.0f))));
        // The cross product needs a direction that isn't nearly parallel to the way.
        const glm::vec3 across = glm::abs(ahead.z) > 0.95f ? glm::vec3(1, 0, 0) : glm::vec3(0, 0, 1);
        const glm::vec3 side = glm::normalize(glm::cross(ahead, across)), front = glm::cross(side, ahead);
        // With 2 cap rows, the first rows have -90, -45 and 0 degrees: the thickness grows from
        // nothing while the place moves up from 0.8 of the thickness before the end.
        const float beyond = glm::half_pi<float>() * float(row - cap - inner) / cap; // towards the tips
        const float angle = full * (column % sides) / sides, thick = here.w * glm::cos(beyond);
        return glm::vec3(here) + ahead * (here.w * 0.8f * glm::sin(beyond)) +
               (side * glm::cos(angle) - front * (glm::sin(angle) * flat)) * thick;
    });
}

// Both faces are fans around the average of the corners, so the whole outline must be visible from
// there.
PieceBody PieceBody::Plate(const Line& outline, float thick, float edge, float bend)
{
    const int count = int(outline.size());
    glm::vec2 middle(0);
    for (const glm::vec2& point : outline) middle += point / float(count);
    // Moves a corner inwards so that both its edges move by edge: at a right angle out is (1, -1),
    // say, and the divisor 1. The lower limit of 0.6 keeps a sharp corner from going too far.
    auto inset = [&](int i) {
        const glm::vec2 before = outline[(i + count - 1) % count], here = outline[i], after = outline[(i + 1) % count];
        const glm::vec2 a = glm::normalize(here - before), b = glm::normalize(after - here);
        const glm::vec2 out = glm::vec2(a.y, -a.x) + glm::vec2(b.y, -b.x);
        return here - out * edge / std::max(0.6f, glm::dot(out, out) / 2);
    };
    // Twice the signed area, negative for an outline that goes round to the right. It is reversed
    // then, as inset counts on the other order to find the outside.
    float area = 0;
    for (int i = 0; i < count; ++i) {
        const glm::vec2 a = outline[i], b = outline[(i + 1) % count];
        area += a.x * b.y - a.y * b.x;
    }
    if (area < 0) {
        Line other(outline.rbegin(), outline.rend());
        return Plate(other, thick, edge, bend);
    }
    const float half = thick / 2;
    return Net(count + 1, 6, [&](int column, int row) {
        const int i = column % count;
        const glm::vec2 flat = row == 0 || row == 5 ? middle : row == 1 || row == 4 ? inset(i) : outline[i];
        // With thick 1 and edge 0.25 the rows lie at 0.5, 0.5, 0.25, -0.25, -0.5 and -0.5.
        float z = row < 2 ? half : row == 2 ? half - edge : row == 3 ? edge - half : -half;
        glm::vec3 point(flat, z);
        // Rolls the plate around an upright axis at z = bend. Where x is 0 nothing moves, and 0
        // means flat, which also avoids dividing by it.
        if (bend != 0) {
            const float angle = flat.x / bend, far = bend - z;
            point = {glm::sin(angle) * far, flat.y, bend - glm::cos(angle) * far};
        }
        return point;
    });
}

// Each of its corners is cut off, so it has three places.
PieceBody PieceBody::Box(const glm::vec3& size, float corner, float taper)
{
    PieceBody body;
    for (int i = 0; i < 8; ++i)
        for (int axis = 0; axis < 3; ++axis) {
            // The bits of i choose the side on x, y and z. Point i * 3 + axis keeps its full
            // extent on that axis and is inset on the other two.
            const glm::vec3 way(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1);
            glm::vec3 inset(corner);
            inset[axis] = 0;
            const glm::vec3 point = way * (size * 0.5f - inset);
            // 1 at the bottom and taper at the top, so size.y must not be 0.
            const float wide = glm::mix(1.0f, taper, point.y / size.y + 0.5f);
            body.points.emplace_back(point.x * wide, point.y, point.z * wide);
        }
    auto add = [&](std::initializer_list<int> around) { // any three or four places that lie in a plane
        std::vector<uint32_t> ring(around.begin(), around.end());
        const glm::vec3 a = body.points[ring[0]], b = body.points[ring[1]], c = body.points[ring[2]];
        // The box surrounds the origin, so a triangle that looks towards it is wound the wrong
        // way. Callers needn't care about direction, only that neighbours follow each other.
        if (glm::dot(glm::cross(b - a, c - a), a + b + c) < 0) std::ranges::reverse(ring);
        for (std::size_t i = 2; i < ring.size(); ++i)
            body.corners.insert(body.corners.end(), {ring[0], ring[i - 1], ring[i]});
    };
    for (int i = 0; i < 8; ++i) add({i * 3, i * 3 + 1, i * 3 + 2});
    for (int axis = 0; axis < 3; ++axis) {
        // For x these are 1, 2 and 4: a corner's number with along added is its neighbour on that
        // axis.
        const int along = 1 << axis, b = 1 << (axis + 1) % 3, c = 1 << (axis + 2) % 3;
        for (int side : {0, along}) // the faces
            add({side * 3 + axis, (side | b) * 3 + axis, (side | b | c) * 3 + axis, (side | c) * 3 + axis});
        for (int edge : {0, b, c, b | c}) // between two faces
            add({edge * 3 + (axis + 1) % 3, (edge | along) * 3 + (axis + 1) % 3, (edge | along) * 3 + (axis + 2) % 3,
                 edge * 3 + (axis + 2) % 3});
    }
    return body;
}

// The push runs from the origin through place, which therefore can't be the origin. It fades
// smoothly: at half the reach it is 0.75 squared, about 0.56 of by, and from the reach on nothing.
// A negative by dents.
void PieceBody::Pull(const glm::vec3& place, float reach, float by)
{
    const glm::vec3 away = glm::normalize(place);
    for (glm::vec3& point : points) {
        const float near = 1 - glm::dot(point - place, point - place) / (reach * reach);
        if (near > 0) point += away * (by * near * near);
    }
}
