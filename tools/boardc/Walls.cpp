/*
 * Splits each wall at its gates and adds a way through every gap. Walls and gates first go into
 * the home view, where the widths of the cut are measured, and the finished strokes then go on to
 * board units.
 */
#include "Walls.h"
#include <algorithm>

// The pieces of a wall between its gates.
static std::vector<BoardSource::Stroke> CutGates(const BoardSource::Stroke& wall, const std::vector<glm::dvec2>& gates,
                                                 std::vector<BoardSource::Stroke>& ways)
{
    constexpr double gateWidth = 26, wayLength = 34;
    std::vector<BoardSource::Stroke> pieces(1, {{wall.line[0]}, wall.width});
    for (size_t i = 0; i + 1 < wall.line.size(); i++) {
        const glm::dvec2 from = wall.line[i], way = glm::normalize(wall.line[i + 1] - from);
        const double length = glm::distance(from, wall.line[i + 1]);
        std::vector<double> cuts;
        for (glm::dvec2 gate : gates) {
            const double along = glm::dot(gate - from, way);
            // A gate cuts a stretch only if it lies beside it, nearer than the wall's width;
            // others are ignored without notice.
            if (along > 0 && along < length && glm::distance(gate, from + way * along) < wall.width)
                cuts.push_back(along);
        }
        // The last piece is always the open one, so cuts must come in order along the wall.
        std::ranges::sort(cuts);
        for (double cut : cuts) {
            // A cut at 100 ends one piece at 87 and starts the next at 113.
            pieces.back().line.push_back(from + way * (cut - gateWidth / 2));
            pieces.push_back({{from + way * (cut + gateWidth / 2)}, wall.width});
            const glm::dvec2 middle = from + way * cut, across = glm::dvec2(-way.y, way.x) * wayLength / 2.0;
            // The way crosses the wall at a right angle, 17 to either side, and leaves the wall's
            // width free at both ends of the gap.
            ways.push_back({{middle - across, middle + across}, gateWidth - 2 * wall.width});
        }
        pieces.back().line.push_back(wall.line[i + 1]);
    }
    return pieces;
}

Walls::Walls(const BoardSource& board, const Projection& projection)
{
    // Cut as the home view shows them, so that a gate is as wide on a globe as on a drawn board.
    const auto place = [&](BoardSource::Stroke stroke) {
        for (glm::dvec2& point : stroke.line) point = projection.View().ToBoard(point);
        return stroke;
    };
    // Taken by value, as its points are overwritten and the source must stay as it is.
    for (BoardSource::Wall wall : board.walls) {
        for (glm::dvec2& point : wall.line) point = projection.See(point);
        for (glm::dvec2& gate : wall.gates) gate = projection.See(gate);
        std::vector<BoardSource::Stroke> ways;
        for (const BoardSource::Stroke& piece : CutGates(wall, wall.gates, ways)) pieces.push_back(place(piece));
        for (const BoardSource::Stroke& way : ways) gates.push_back(place(way));
        lines.push_back(place(wall).line);
    }
}
