#pragma once
#include "engine/base/Bounds.h"
#include "engine/base/Ref.h"
#include "engine/drawing/GpuName.h"
#include <cstdint>
#include <memory>
#include <vector>

class TriangleTree;

// A body or surface of triangles, shared by all that show it. Each vertex has a position and, where wanted, a normal,
// a texture position and a colour. Sub-meshes share the vertices and can each have a material of their own.
class Mesh : public Referable {
public:
    Mesh();
    ~Mesh();

    const std::vector<glm::vec3>& Vertices() const { return _vertices; }
    void SetVertices(std::vector<glm::vec3> vertices);
    const std::vector<glm::vec3>& Normals() const { return _normals; }
    void SetNormals(std::vector<glm::vec3> normals);
    const std::vector<glm::vec2>& Uvs() const { return _uvs; }
    void SetUvs(std::vector<glm::vec2> uvs);

    const std::vector<glm::vec4>& Colors() const { return _colors; }
    void SetColors(std::vector<glm::vec4> colors);
    void SetColor(const glm::vec4& color); // of all vertices; cheap enough for every frame

    int SubMeshCount() const { return int(_triangles.size()); }
    void SetSubMeshCount(int count) { _triangles.resize(count); }
    const std::vector<uint32_t>& Triangles(int subMesh = 0) const { return _triangles.at(subMesh); }
    // Three corners a triangle. Makes the sub-mesh when needed.
    void SetTriangles(std::vector<uint32_t> corners, int subMesh = 0);

    const Bounds& GetBounds() const;
    const TriangleTree& Tree() const; // to find its triangles; made when first asked for

    unsigned ShapeVersion() const { return _shapeVersion; } // changes with the vertices' positions
    void Draw(int subMesh) const;                           // for the drawing classes

private:
    void Send() const;

    std::vector<glm::vec3> _vertices, _normals;
    std::vector<glm::vec2> _uvs;
    std::vector<glm::vec4> _colors;
    std::vector<std::vector<uint32_t>> _triangles;
    unsigned _shapeVersion = 0;
    mutable std::unique_ptr<TriangleTree> _tree;
    mutable Bounds _bounds;
    mutable bool _isShapeSent = false, _areColorsSent = false, _areBoundsKnown = false;
    mutable GpuName _layout{GpuName::Kind::Vertices};
    mutable GpuName _shape{GpuName::Kind::Buffer}, _colorBuffer{GpuName::Kind::Buffer}, _corners{GpuName::Kind::Buffer};
};
