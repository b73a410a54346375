/*
 * Thins out lines and rings of points while keeping what was dropped within a tolerance of the
 * result, and measures a ring's signed area. Ring cuts itself into two lines and leaves the work
 * to Line.
 */
#include "geometry/Simplify.h"
#include <algorithm>

static double DistanceToSegment(glm::dvec2 point, glm::dvec2 a, glm::dvec2 b)
{
    const glm::dvec2 along = b - a;
    const double length = glm::dot(along, along);
    // Clamped to the segment's ends; when both ends coincide, the distance to that point counts.
    const double t = length > 0 ? std::clamp(glm::dot(point - a, along) / length, 0.0, 1.0) : 0;
    return glm::distance(point, a + along * t);
}

Simplify::Points Simplify::Line(const Points& points, double tolerance)
{
    if (points.size() < 3) return points;
    std::vector<char> isKept(points.size());
    isKept.front() = isKept.back() = true;
    std::vector<std::pair<size_t, size_t>> spans{{0, points.size() - 1}};
    while (!spans.empty()) {
        const auto [first, last] = spans.back();
        spans.pop_back();
        size_t farthest = first;
        // Starting at the tolerance means that only a point beyond it is found. Otherwise farthest
        // stays at first and the points between are dropped.
        double most = tolerance;
        for (size_t i = first + 1; i < last; i++) {
            const double distance = DistanceToSegment(points[i], points[first], points[last]);
            if (distance > most) most = distance, farthest = i;
        }
        if (farthest == first) continue;
        isKept[farthest] = true;
        spans.emplace_back(first, farthest);
        spans.emplace_back(farthest, last);
    }
    Points kept;
    for (size_t i = 0; i < points.size(); i++)
        if (isKept[i]) kept.push_back(points[i]);
    return kept;
}

Simplify::Points Simplify::Ring(const Points& points, double tolerance)
{
    if (points.size() < 4) return points;
    const auto distance = [&](glm::dvec2 p) { return glm::distance(p, points[0]); };
    // Line needs two fixed ends, so the ring is split at its first point and the one farthest from
    // it.
    const auto opposite = std::ranges::max_element(points, {}, distance);
    Points there(points.begin(), opposite + 1), back(opposite, points.end());
    back.push_back(points[0]);
    there = Line(there, tolerance);
    back = Line(back, tolerance);
    // Both ends of the way back are already in the first half or close the ring, so they are left
    // out.
    there.insert(there.end(), back.begin() + 1, back.end() - 1);
    return there;
}

// Positive when counterclockwise; an empty ring gives 0.
double Simplify::Area(const Points& ring)
{
    double sum = 0;
    for (size_t i = 0, j = ring.size() - 1; i < ring.size(); j = i++)
        sum += ring[j].x * ring[i].y - ring[i].x * ring[j].y;
    return sum / 2;
}
