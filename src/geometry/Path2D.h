#pragma once
#include <glm/glm.hpp>
#include <initializer_list>
#include <string_view>
#include <vector>

// A line of points in the plane, open or closed, from which the parts of a board are made. Indices wrap around.
class Path2D {
public:
    enum class eAxis { xy = 0, xz = 1 };

    Path2D() = default;
    Path2D(std::initializer_list<glm::vec2> points) : _points(points) {}
    explicit Path2D(std::vector<glm::vec2> points, bool isClosed = false)
        : isClosed(isClosed), _points(std::move(points))
    {
    }

    bool isClosed = false;

    int Length() const { return int(_points.size()); }
    glm::vec2 operator[](int index) const { return _points.empty() ? glm::vec2(0) : _points[Wrap(index)]; }
    void Set(int index, glm::vec2 point); // nothing on an empty path
    glm::vec2 Center() const;             // the mean of the points

    void Add(glm::vec2 point) { _points.push_back(point); }
    void Remove(int index); // throws std::out_of_range
    void Reverse();
    void Clear() { _points.clear(); }
    void Translate(glm::vec2 offset);
    Path2D Clone() const { return *this; }

    glm::vec2 Offset(int index, float offset) const; // the point moved along the bisector of its corner
    void Smooth(float amount);                       // each point toward the middle of its neighbours, 0 to 1

    static Path2D CreateCircle(glm::vec2 center, float radius, int steps);
    static Path2D CreateRectangle(glm::vec2 center, float width, float height);
    static Path2D CreateOffset(const Path2D& path, float offset, bool fixOverlap);
    static Path2D CreateBevel(const Path2D& path, float radius);
    static bool LineIntersection(glm::vec2 p1, glm::vec2 p2, glm::vec2 p3, glm::vec2 p4, glm::vec2& intersection);
    static glm::vec2 GetCurvePosition(glm::vec2 a, glm::vec2 b, glm::vec2 c, float p);

    // From the text of one SVG element. They throw std::invalid_argument at what is no number.
    static Path2D ParseSvgShape(std::string_view svg);
    static std::vector<Path2D> ParseSvgShapes(std::string_view svg);
    static std::vector<Path2D> ParseSvgStrokes(std::string_view svg, int curveSteps);

private:
    int Wrap(int index) const { return (index % Length() + Length()) % Length(); }
    static void FixOverlap(const Path2D& path, float offset, std::vector<glm::vec2>& moved);

    std::vector<glm::vec2> _points;
};
