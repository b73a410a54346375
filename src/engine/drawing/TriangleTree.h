#pragma once
#include "engine/base/Bounds.h"
#include "engine/base/Ray.h"
#include <cstdint>
#include <optional>
#include <vector>

class Mesh;

// The triangles of a mesh in nested boxes: finds quickly what a ray meets and what lies near a point.
class TriangleTree {
public:
    explicit TriangleTree(const Mesh& mesh);

    // How many lengths of its direction the ray goes until it meets a triangle, from either side.
    std::optional<float> Meet(const Ray& ray) const;
    bool IsNear(const glm::vec3& point, float radius) const;

private:
    struct Triangle {
        glm::vec3 a, b, c;
    };
    struct Node {
        Bounds bounds;
        int first = 0; // triangle, or the second of its two nodes; the first one follows it
        int count = 0; // of triangles; 0 with nodes below
    };
    void Build(int first, int count);
    template <class Wanted, class Visit> void Search(Wanted wanted, Visit visit) const;

    std::vector<Triangle> _triangles;
    std::vector<Node> _nodes;
};
