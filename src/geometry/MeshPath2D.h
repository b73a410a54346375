#pragma once
#include "engine/drawing/Mesh.h"
#include "geometry/Path2D.h"
#include <cstdint>
#include <functional>
#include <memory>
#include <span>

// Meshes from paths. A path's x and y become the mesh's x and z.
class MeshPath2D {
public:
    // A position as a key: equal when it is the same to a hundred-thousandth.
    struct VertexKey {
        static constexpr int64_t Tolerance = 100000;
        int64_t _x, _y, _z;

        explicit VertexKey(glm::vec3 position);
        bool operator==(const VertexKey&) const = default;
        struct Hash {
            std::size_t operator()(const VertexKey& key) const
            {
                return std::hash<int64_t>()(key._y * 13 ^ key._x * 7 ^ key._z * 27);
            }
        };
    };
    // The triangles' corners at one position.
    struct VertexEntry {
        std::vector<int> TriangleIndex, VertexIndex;
        void Add(int vertIndex, int triIndex)
        {
            TriangleIndex.push_back(triIndex);
            VertexIndex.push_back(vertIndex);
        }
    };

    static std::unique_ptr<Mesh> Extrude(const Path2D& path, float offset, float uvSizeLength); // a wall
    static std::unique_ptr<Mesh> Inset(const Path2D& path, float offset, float smoothing, float uvSizeLength,
                                       bool fixOverlap);
    static std::unique_ptr<Mesh> Stroke(const Path2D& path, float thickness, float textureLength);
    static std::unique_ptr<Mesh> Fill(const Path2D& path, float uvSize);
    // The closed strip between two lines of equally many points; its texture's length is measured along the second.
    static std::unique_ptr<Mesh> Band(std::span<const glm::vec3> first, std::span<const glm::vec3> second,
                                      float uvSizeLength);

    static std::vector<uint32_t> Fill_GetTriangles(std::span<const glm::vec2> points); // by cutting off ears
    static bool Fill_Snip(std::span<const glm::vec2> points, std::span<const uint32_t> ring, int u, int v, int w);
    static bool Fill_InsideTriangle(glm::vec2 a, glm::vec2 b, glm::vec2 c, glm::vec2 point);
};
