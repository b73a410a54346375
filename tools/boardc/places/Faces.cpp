/*
 * Turns rectangles, discs and roofs into shapes and appends them to the faces or shadows of one
 * layer. Rectangles are given in the frame of a Spot, whose x runs along it, and spot.To brings
 * them onto the board. Both shadow methods hand their points to GetHull. Faces keep the order in
 * which they are added, so callers add first what lies underneath.
 */
#include "../Lines.h"
#include "Places.h"
#include <algorithm>
#include <cmath>

using glm::dvec2;

// What everything built is made of: faces, and the shadows that they cast.

static Ring GetHull(Ring points)
{
    std::ranges::sort(points, [](dvec2 a, dvec2 b) { return std::tie(a.x, a.y) < std::tie(b.x, b.y); });
    Ring hull;
    for (int side = 0; side < 2; side++) {
        const size_t first = hull.size();
        for (dvec2 point : points) {
            // Zero counts as inside too, so duplicates and points along a straight edge drop out
            // of the hull.
            const auto isInside = [&] {
                const dvec2 a = hull.back() - hull[hull.size() - 2], b = point - hull.back();
                return a.x * b.y - a.y * b.x <= 0;
            };
            while (hull.size() >= first + 2 && isInside()) hull.pop_back();
            hull.push_back(point);
        }
        // The last point of one pass is the first of the next and would otherwise be in the hull
        // twice.
        hull.pop_back();
        std::ranges::reverse(points);
    }
    return hull;
}

float Places::GetLight(dvec2 side, double slope)
{
    // Brightness relative to flat ground, where slope 0 gives 1; side has to be a unit vector. At
    // slope 0.26 a side of (0, 1) gets 1.019 / 0.878, about 1.16, and (0, -1) about 0.78.
    return float((glm::dot(side, dvec2(-0.55, 0.65)) * slope + 0.85) / (0.85 * std::sqrt(1 + slope * slope)));
}

void Places::Face(Height height, const Spot& spot, dvec2 low, dvec2 high, float light, Shape::Color color, float soft)
{
    Shape& shape = _layers[height].faces.emplace_back();
    shape.corners = {spot.To(low), spot.To({high.x, low.y}), spot.To(high), spot.To({low.x, high.y})};
    shape.light = light;
    shape.color = color;
    shape.soft = soft;
}

void Places::Block(const Spot& spot, dvec2 low, dvec2 high, double tall, float light)
{
    CastShadow(Low, {spot.To((low + high) / 2.0), spot.along}, (high - low) / 2.0, tall);
    Face(Low, spot, low, high, light);
}

void Places::Disc(Height height, dvec2 middle, double radius, double hole, float light, float bulge, Shape::Color color,
                  float soft)
{
    _layers[height].faces.push_back({{}, middle, radius, hole, light, bulge, soft, color});
}

void Places::CastShadow(Height height, const Spot& spot, dvec2 half, double tall)
{
    Ring corners{spot.To(-half), spot.To({half.x, -half.y}), spot.To(half), spot.To({-half.x, half.y})};
    // The foot and its copy, moved by the height, span the shadow; the bound stays 4 because the
    // ring grows meanwhile.
    for (int i = 0; i < 4; i++) corners.push_back(corners[i] + shadowWay * tall);
    _layers[height].shadows.push_back({GetHull(corners), {}, 0, 0, 0.36f, 0, 1.0f});
}

void Places::CastRoundShadow(Height height, dvec2 middle, double radius, double tall)
{
    Ring corners;
    for (int i = 0; i < 20; i++)
        for (double away : {0.0, tall}) corners.push_back(middle + radius * Turn(i * M_PI / 10) + shadowWay * away);
    _layers[height].shadows.push_back({GetHull(corners), {}, 0, 0, 0.36f, 0, 1.0f});
}

void Places::BuildRoof(Height height, const Spot& spot, dvec2 half, bool isHip, float tone, Shape::Color color)
{
    const dvec2 inward(-spot.along.y, spot.along.x);
    // A hip shortens the ridge at both ends by half the depth, but by at most 0.8 of half.x, so
    // that some ridge remains: half (7, 5) gives 5 and a ridge from -2 to 2. A gable gets 0, which
    // would leave its end triangles without area.
    const double slope = 0.26, end = isHip ? std::min(half.y, half.x * 0.8) : 0;
    const auto add = [&](std::initializer_list<dvec2> corners, dvec2 side) {
        Shape& shape = _layers[height].faces.emplace_back();
        for (dvec2 corner : corners) shape.corners.push_back(spot.To(corner));
        shape.light = tone * GetLight(side, slope);
        shape.color = color;
    };
    Face(height, spot, -half, half, tone * 0.9f, color);
    add({{-half.x, -half.y}, {half.x, -half.y}, {half.x - end, 0}, {end - half.x, 0}}, -inward);
    add({{half.x, half.y}, {-half.x, half.y}, {end - half.x, 0}, {half.x - end, 0}}, inward);
    if (!isHip) return;
    add({{half.x, -half.y}, {half.x, half.y}, {half.x - end, 0}}, spot.along);
    add({{-half.x, half.y}, {-half.x, -half.y}, {end - half.x, 0}}, -spot.along);
}
