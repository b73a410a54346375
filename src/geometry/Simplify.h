#pragma once
#include <glm/glm.hpp>
#include <vector>

// Fewer points for the same line: what stays lies nowhere farther from the original than the tolerance.
class Simplify {
public:
    using Points = std::vector<glm::dvec2>;
    static Points Line(const Points& points, double tolerance); // keeps both ends
    static Points Ring(const Points& points, double tolerance); // closed; the first point is not repeated
    static double Area(const Points& ring);                     // above 0 when counter-clockwise
};
