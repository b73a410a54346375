/*
 * Traces the lines between cells of different owners and joins them to rings around what one owner
 * holds. The constructor walks along the cells' corners, first from junctions and then around
 * closed rings, and marks what it has walked so that a line is stored once. Afterwards it smooths
 * the lines, and GetRings puts them together in either direction. Frame and owners are held by
 * reference and have to outlive the object.
 */
#include "Borders.h"
#include "geometry/Simplify.h"
#include <algorithm>
#include <array>
#include <bit>

// East, north, west, south: a turn to the left adds one.
static const std::array<glm::ivec2, 4> steps{{{1, 0}, {0, 1}, {-1, 0}, {0, -1}}};
constexpr int smoothing = 14;      // rounds; enough to hide the cells
constexpr double tolerance = 0.12; // board units

Borders::Borders(const GridFrame& frame, const Cells<int>& owners) : _frame(frame), _owners(owners)
{
    _walked.assign((frame.width + 1) * (frame.height + 1), 0);
    // Lines between places where three owners meet come first; what is left are closed rings.
    for (bool isRing : {false, true}) {
        for (int y = 1; y < frame.height; y++) {
            for (int x = 1; x < frame.width; x++) {
                const int sides = GetSides({x, y});
                // A corner has no sides, two, three or four, never one. In the first round only
                // corners with three or four start a line; the second finds what no junction
                // touches.
                if (!sides || (!isRing && std::popcount(unsigned(sides)) == 2)) continue;
                for (int direction = 0; direction < 4; direction++)
                    if (sides >> direction & 1 && !(_walked[y * (frame.width + 1) + x] >> direction & 1))
                        Follow({x, y}, direction);
            }
        }
    }
    for (Line& line : _lines) Smooth(line);
}

// Reads the cells on all four sides of the corner, so corners on the frame's edge are not allowed.
// The outermost cells need one common owner, or Follow would be led there.
int Borders::GetSides(Corner corner) const
{
    // The cells around the corner: right above it, left above, left below, right below.
    const int above = _frame.At(corner.x, corner.y), below = above - _frame.width;
    const int a = _owners[above], b = _owners[above - 1], c = _owners[below - 1], d = _owners[below];
    return (a != d) | (a != b) << 1 | (b != c) << 2 | (c != d) << 3;
}

void Borders::Follow(Corner start, int direction)
{
    const auto mark = [&](Corner corner, int way) { _walked[corner.y * (_frame.width + 1) + corner.x] |= 1 << way; };
    const auto owner = [&](Corner corner, int way, bool isLeft) {
        const glm::ivec2 along = steps[way], left = steps[(way + 1) % 4];
        // Twice the coordinates keep this in whole numbers. From corner (3, 3) to the east, the
        // left gives (6, 6), which is cell (3, 3), and the right gives (6, 4), which is cell (3,
        // 2).
        const glm::ivec2 twice = 2 * corner + along + (isLeft ? left : -left) - 1; // cells lie between corners
        return _owners[_frame.At(twice.x / 2, twice.y / 2)];
    };
    Line line{owner(start, direction, true), owner(start, direction, false), false, {start}};
    const int first = direction;
    Corner corner = start;
    while (true) {
        mark(corner, direction);
        corner += steps[direction];
        // Marking the way back as well keeps the line from being followed again from its other
        // end.
        mark(corner, (direction + 2) % 4);
        const int sides = GetSides(corner);
        // A line that returns to the junction where it began isn't closed in this sense: it keeps
        // its first point again as its last, as other open lines do.
        line.isClosed = corner == start && std::popcount(unsigned(sides)) == 2;
        if (line.isClosed) break;
        line.points.push_back(corner);
        if (std::popcount(unsigned(sides)) != 2) break;
        // Of the two sides, the one it didn't come from. Going east with sides north and west,
        // west is struck out and north is left.
        direction = std::countr_zero(unsigned(sides & ~(1 << (direction + 2) % 4)));
    }
    _lines.push_back(std::move(line));
    _ends.push_back({{start, first}, {corner, (direction + 2) % 4}});
}

void Borders::Smooth(Line& line) const
{
    std::vector<glm::dvec2>&points = line.points, before;
    const size_t count = points.size();
    for (int round = 0; round < smoothing; round++) {
        before = points;
        for (size_t i = 0; i < count; i++) {
            // The ends stay where they are, since the other lines of the junction end in the same
            // point.
            if (!line.isClosed && (i == 0 || i == count - 1)) continue;
            points[i] = before[i] / 2.0 + (before[(i + count - 1) % count] + before[(i + 1) % count]) / 4.0;
        }
    }
    for (glm::dvec2& point : points) point = _frame.corner + point * _frame.cell;
    points = line.isClosed ? Simplify::Ring(points, tolerance) : Simplify::Line(points, tolerance);
}

std::vector<Ring> Borders::GetRings(int owner) const
{
    struct Piece {
        size_t line;
        bool isForward;
        End from, to;
    };
    std::vector<Ring> rings;
    std::vector<Piece> pieces;
    for (size_t i = 0; i < _lines.size(); i++) {
        const Line& line = _lines[i];
        if (line.left != owner && line.right != owner) continue;
        // Lines run so that the owner is on their left, which makes outer rings counter-clockwise
        // and holes clockwise.
        const bool isForward = line.left == owner;
        if (line.isClosed) {
            rings.push_back(line.points);
            if (!isForward) std::ranges::reverse(rings.back());
        } else {
            pieces.push_back({i, isForward, isForward ? _ends[i].first : _ends[i].second,
                              isForward ? _ends[i].second : _ends[i].first});
        }
    }
    while (!pieces.empty()) {
        Piece piece = pieces.back();
        pieces.pop_back();
        const Corner start = piece.from.corner;
        const int startDirection = piece.from.direction;
        Ring& ring = rings.emplace_back();
        while (true) {
            std::vector<glm::dvec2> points = _lines[piece.line].points;
            if (!piece.isForward) std::ranges::reverse(points);
            // The last point is left out because the next piece, or the ring's beginning, has it
            // too.
            ring.insert(ring.end(), points.begin(), points.end() - 1);
            // Around the same land: the sharpest turn to the left.
            const int back = piece.to.direction;
            auto next = pieces.end();
            // At the starting corner the ring closes unless another piece turns more sharply.
            // Turns count from the way back: arriving eastwards, north is 3, straight on is 2 and
            // south is 1.
            int sharpest = (startDirection - back + 4) % 4;
            if (piece.to.corner != start) sharpest = 0;
            for (auto i = pieces.begin(); i != pieces.end(); ++i) {
                const int turn = (i->from.direction - back + 4) % 4;
                if (i->from.corner == piece.to.corner && turn > sharpest) sharpest = turn, next = i;
            }
            if (next == pieces.end()) break;
            piece = *next;
            pieces.erase(next);
        }
    }
    return rings;
}
