/*
 * Plain arithmetic on two corners, which nothing here puts in order.
 */
#pragma once
#include <glm/glm.hpp>

// An upright rectangle, from its lower left to its upper right corner.
struct Rect {
    glm::vec2 low{0}, high{0};

    glm::vec2 Size() const { return high - low; }
    float Width() const { return high.x - low.x; }
    float Height() const { return high.y - low.y; }
    glm::vec2 Center() const { return (low + high) * 0.5f; }
    // Also true when the corners are swapped, as Overlap may leave them.
    bool IsEmpty() const { return high.x <= low.x || high.y <= low.y; }
    bool Contains(glm::vec2 point) const
    {
        // The upper edges are outside, so a point on the border of two neighbours is in just one.
        return point.x >= low.x && point.x < high.x && point.y >= low.y && point.y < high.y;
    }
    bool Touches(const Rect& other) const
    {
        return low.x < other.high.x && other.low.x < high.x && low.y < other.high.y && other.low.y < high.y;
    }
    // Of 0 to 1 and 2 to 3 comes 2 to 1, which IsEmpty recognizes.
    Rect Overlap(const Rect& other) const { return {glm::max(low, other.low), glm::min(high, other.high)}; }
    Rect Grown(float by) const { return {low - by, high + by}; }
    friend bool operator==(const Rect&, const Rect&) = default;
};
