/*
 * Edits paths and makes new ones: circles, rectangles, offset and bevelled copies, and shapes read
 * from SVG text. Neighbours are reached through the wrapping index, so the first and last points
 * need no special case. CreateOffset moves the points one by one with Offset and can then have
 * FixOverlap untangle them, which leans on LineIntersection. The SVG parsers share ReadLines,
 * which splits the path data into commands and numbers, and differ in how they group the points.
 */
#include "geometry/Path2D.h"
#include "core/values/StringUtil.h"
#include "engine/base/NumberText.h"
#include "geometry/SvgTools.h"
#include <algorithm>
#include <cmath>
#include <numeric>
#include <set>
#include <stdexcept>

static float Angle(glm::vec2 direction)
{
    return std::atan2(direction.y, direction.x);
}
static glm::vec2 Direction(float angle)
{
    return {std::cos(angle), std::sin(angle)};
}

void Path2D::Set(int index, glm::vec2 point)
{
    if (!_points.empty()) _points[Wrap(index)] = point;
}

glm::vec2 Path2D::Center() const
{
    // The divisor is at least 1, so an empty path has its centre at the origin.
    return std::accumulate(_points.begin(), _points.end(), glm::vec2(0)) / float(std::max(1, Length()));
}

void Path2D::Remove(int index)
{
    // Here the index does not wrap, unlike in reading and Set: -1 throws.
    if (index < 0 || index >= Length()) throw std::out_of_range("a path has no such point");
    _points.erase(_points.begin() + index);
}

void Path2D::Reverse()
{
    std::ranges::reverse(_points);
}

void Path2D::Translate(glm::vec2 offset)
{
    for (glm::vec2& point : _points) point += offset;
}

glm::vec2 Path2D::Offset(int index, float offset) const
{
    const glm::vec2 point = (*this)[index];
    const float a1 = Angle((*this)[index - 1] - point), a2 = Angle((*this)[index + 1] - point);
    // Sine and cosine bring the difference into the range from -180 to 180 degrees, so half of it
    // leads into the smaller angle between the neighbours.
    const float half = std::atan2(std::sin(a2 - a1), std::cos(a2 - a1)) / 2;
    // Dividing by the sine keeps both edges at the full offset. Its sign picks the side: on a
    // counterclockwise path a positive offset goes outward. In a square from -1 to 1, half is -45
    // degrees at (1, 1), and an offset of 0.5 leads to (1.5, 1.5). Where both neighbours lie in
    // the same direction the sine is 0, and the plain offset is used instead.
    const float distance = offset / std::sin(half);
    return point + Direction(a1 + half) * (std::isfinite(distance) ? distance : offset);
}

void Path2D::Smooth(float amount)
{
    amount = std::clamp(amount, 0.f, 1.f);
    if (amount == 0) return;
    // Works in place: a point sees its predecessor already moved, so the result depends on where
    // the path starts.
    for (int i = 0; i < Length(); i++)
        _points[i] = glm::mix(_points[i], ((*this)[i - 1] + (*this)[i + 1]) / 2.f, amount);
}

Path2D Path2D::CreateCircle(glm::vec2 center, float radius, int steps)
{
    Path2D path;
    // Starts at angle 0 and runs counterclockwise, as the rectangle does, so a positive offset
    // enlarges either.
    for (int i = 0; i < steps; i++) path.Add(center + radius * Direction(2 * float(M_PI) * float(i) / float(steps)));
    path.isClosed = true;
    return path;
}

Path2D Path2D::CreateRectangle(glm::vec2 center, float width, float height)
{
    const float x = width / 2, y = height / 2;
    Path2D path{center + glm::vec2(x, y), center + glm::vec2(-x, y), center + glm::vec2(-x, -y),
                center + glm::vec2(x, -y)};
    path.isClosed = true;
    return path;
}

Path2D Path2D::CreateOffset(const Path2D& path, float offset, bool fixOverlap)
{
    // At sharp corners the moved point would shoot far out: with 20 degrees between the edges it
    // goes 1 / sin(10°), or 5.8 times the offset, and is cut back to 3 times.
    const float farthest = std::abs(offset) * 3;
    std::vector<glm::vec2> moved;
    for (int i = 0; i < path.Length(); i++) {
        const glm::vec2 from = path[i], to = path.Offset(i, offset);
        moved.push_back(glm::distance(from, to) > farthest ? from + glm::normalize(to - from) * farthest : to);
    }
    if (fixOverlap) FixOverlap(path, offset, moved);
    return Path2D(std::move(moved), path.isClosed);
}

// Where corners lie closer together than the offset, their moved points would change places.
void Path2D::FixOverlap(const Path2D& path, float offset, std::vector<glm::vec2>& moved)
{
    const float size = std::abs(offset);
    const int count = path.Length();
    // For each point, those it has to be merged with, itself included. Sets, because a pair can be
    // found from both sides.
    std::vector<std::set<int>> groups(count);
    glm::vec2 crossing;
    // First, the points whose ways from old to new place cross are brought together. Later pairs
    // already see the points moved by earlier ones.
    for (int j = 0; j < count; j++) {
        for (int k = 0; k < count; k++) {
            if (j == k || !LineIntersection(path[j], moved[j], path[k], moved[k], crossing)) continue;
            if (glm::distance(path[j] + moved[j], path[k] + moved[k]) / 2 < size * 1.5f) {
                groups[j].insert({j, k});
                groups[k].insert({j, k});
            }
            const glm::vec2 middle = (crossing + moved[j] + moved[k]) / 3.f, away = middle - (path[j] + path[k]) / 2.f;
            const float length = glm::length(away);
            // Goes a fifth of what is missing to the full offset: with size 10 and length 5, one
            // further out. Beyond the full offset it is pulled back instead.
            moved[j] = moved[k] = length > 0 ? middle + away / length * (size - length) * 0.2f : middle;
        }
    }
    for (int i = 0; i < count; i++) {
        const glm::vec2 way = moved[i] - path[i];
        if (way == glm::vec2(0)) continue;
        // Shortened by a hundredth of the offset at both ends, so that merely touching the edges
        // at its own corner does not count as a crossing.
        const glm::vec2 inset = glm::normalize(way) * size * 0.01f, from = path[i] + inset, to = moved[i] - inset;
        for (int k = 0; k < count; k++) {
            const int next = (k + 1) % count;
            // A way that runs through the new outline stops just before it; one that runs through
            // the old outline is drawn back toward the crossing, together with the point k.
            if (LineIntersection(from, to, moved[k], moved[next], crossing)) moved[i] = crossing - inset;
            if (LineIntersection(from, to, path[k], path[next], crossing))
                moved[i] = moved[k] = (2.f * crossing + moved[i] + moved[k]) / 4.f;
        }
    }
    for (const std::set<int>& group : groups) {
        // Points that already share a place count once, or they would pull the mean toward them. A
        // point without partners has an empty group and stays.
        std::vector<glm::vec2> distinct;
        for (int i : group)
            if (std::ranges::find(distinct, moved[i]) == distinct.end()) distinct.push_back(moved[i]);
        const glm::vec2 mean = Path2D(distinct).Center();
        for (int i : group) moved[i] = mean;
    }
}

Path2D Path2D::CreateBevel(const Path2D& path, float radius)
{
    radius = std::max(0.01f, radius);
    const auto length = [&](int edge) { return glm::distance(path[edge], path[edge + 1]); };
    const auto toward = [&](int from, int to) {
        // Both edges at the corner must have room for a cut at each end. With radius 4, edges of 8
        // or more are cut 4 from the corner; otherwise the cut shrinks to 0.01, which keeps the
        // two points of an edge from passing each other.
        const bool isRoomy = length(from - 1) >= 2 * radius && length(from) >= 2 * radius;
        const glm::vec2 way = path[to] - path[from];
        return way == glm::vec2(0) ? path[from] : path[from] + glm::normalize(way) * (isRoomy ? radius : 0.01f);
    };
    Path2D bevel;
    // Gives two points for each edge, near its start and its end, so n points become 2n.
    for (int i = 0; i < path.Length(); i++) {
        bevel.Add(toward(i, i + 1));
        bevel.Add(toward(i + 1, i));
    }
    bevel.isClosed = path.isClosed;
    return bevel;
}

bool Path2D::LineIntersection(glm::vec2 p1, glm::vec2 p2, glm::vec2 p3, glm::vec2 p4, glm::vec2& intersection)
{
    // Segments whose bounding boxes lie apart are sorted out before any division. The result is
    // left untouched whenever false is returned.
    for (int i = 0; i < 2; i++)
        if (std::max(p1[i], p2[i]) < std::min(p3[i], p4[i]) || std::max(p3[i], p4[i]) < std::min(p1[i], p2[i]))
            return false;
    const glm::vec2 a = p2 - p1, b = p4 - p3, c = p3 - p1;
    const float cross = a.x * b.y - a.y * b.x;
    // Parallel segments never count as crossing, even when they lie on each other.
    if (cross == 0) return false;
    // The places of the crossing along both segments, ends included. For (0, 0) to (2, 2) and (0,
    // 2) to (2, 0) both are 0.5, which gives (1, 1).
    const float t = (c.x * b.y - c.y * b.x) / cross, u = (c.x * a.y - c.y * a.x) / cross;
    if (t < 0 || t > 1 || u < 0 || u > 1) return false;
    intersection = p1 + a * t;
    return true;
}

glm::vec2 Path2D::GetCurvePosition(glm::vec2 a, glm::vec2 b, glm::vec2 c, float p)
{
    // A quadratic Bézier curve: it starts in a, ends in c and is drawn toward b.
    return glm::mix(glm::mix(a, b, p), glm::mix(b, c, p), p);
}

// One line of an SVG path: its command ('M', 'L', 'Q' or none) and its numbers.
struct SvgLine {
    char command = 0;
    std::vector<float> numbers;

    // SVG counts y downward, a path upward. The index must leave room for a second number.
    glm::vec2 Point(size_t index) const { return {numbers[index], -numbers[index + 1]}; }
};

static std::vector<SvgLine> ReadLines(std::string_view svg)
{
    const auto variables = SvgTools::GetVariables(svg);
    const auto data = variables.find("d");
    std::vector<SvgLine> lines;
    if (data == variables.end()) return lines;
    for (std::string_view part : StringUtil::SplitAt(data->second, "\n")) {
        std::string text(StringUtil::Trim(StringUtil::Replace(std::string(part), " Z", "")));
        // Only lines with a capital M, L or Q and a space after it are taken; others are passed
        // over without an error.
        if (text.size() < 2 || text[1] != ' ' || std::string_view("MLQ").find(text[0]) == std::string_view::npos)
            continue;
        SvgLine& line = lines.emplace_back();
        line.command = text[0];
        text = StringUtil::Replace(text, text.substr(0, 2), "");
        for (std::string_view word : StringUtil::SplitAt(text, " ")) {
            const auto number = NumberText::ReadFloat(word);
            if (!number) throw std::invalid_argument("no number in an SVG path: " + std::string(word));
            line.numbers.push_back(*number);
        }
    }
    return lines;
}

Path2D Path2D::ParseSvgShape(std::string_view svg)
{
    Path2D path;
    for (const SvgLine& line : ReadLines(svg)) {
        if (line.command == 'M' && line.numbers.size() == 2) path.Add(line.Point(0));
        if (line.command == 'L' && line.numbers.size() % 2 == 0)
            for (size_t i = 0; i < line.numbers.size(); i += 2) path.Add(line.Point(i));
    }
    // The outline is taken to end on its starting point: M 0 0 and L 4 0 4 4 0 0 give four points,
    // and dropping the first leaves each corner once.
    if (path.Length() > 3) {
        path.isClosed = true;
        path.Remove(0);
    }
    return path;
}

// Each M begins a path of its own. Unlike ParseSvgShape, it neither closes the paths nor drops a
// point, and lines before the first M are ignored.
std::vector<Path2D> Path2D::ParseSvgShapes(std::string_view svg)
{
    std::vector<Path2D> paths;
    for (const SvgLine& line : ReadLines(svg)) {
        if (line.command == 'M') {
            paths.emplace_back();
            if (line.numbers.size() == 2) paths.back().Add(line.Point(0));
        }
        if (line.command == 'L' && !paths.empty())
            for (size_t i = 0; i + 1 < line.numbers.size(); i += 2) paths.back().Add(line.Point(i));
    }
    return paths;
}

std::vector<Path2D> Path2D::ParseSvgStrokes(std::string_view svg, int curveSteps)
{
    std::vector<Path2D> paths;
    // Where the pen stands. It carries over from line to line, so a stroke without its own M
    // begins where the last one ended.
    glm::vec2 current(0);
    for (const SvgLine& line : ReadLines(svg)) {
        const size_t count = line.numbers.size();
        if (line.command == 'M' && count == 2) current = line.Point(0);
        if (line.command == 'L' && count % 2 == 0) {
            for (size_t i = 0; i < count; i += 2) {
                paths.push_back({current, line.Point(i)});
                current = line.Point(i);
            }
        }
        if (line.command != 'Q') continue;
        Path2D& curve = paths.emplace_back(Path2D{current});
        if (count % 4) continue;
        for (size_t i = 0; i < count; i += 4) {
            // Starts at 1, as the start of the curve is already in the path. With 4 steps, a Q of
            // two pieces gives 1 + 2 * 4 = 9 points.
            for (int k = 1; k <= curveSteps; k++)
                curve.Add(GetCurvePosition(current, line.Point(i), line.Point(i + 2), float(k) / float(curveSteps)));
            current = line.Point(i + 2);
        }
    }
    return paths;
}
