/*
 * Keeps a mesh in main memory and sends it to the graphics card only when it is drawn. The setters
 * just mark what has changed; Draw then sends the shape, the colours or both. Colours have a
 * buffer of their own, so changing them doesn't send the shape again. Bounds and the triangle tree
 * are made when first asked for and dropped when the shape changes. Vertices have to be set before
 * triangles and before a single colour, as both go by their number.
 */
#include "engine/drawing/Mesh.h"
#include "engine/drawing/TriangleTree.h"
#include <epoxy/gl.h>
#include <stdexcept>

namespace {
struct Corner {
    glm::vec3 position, normal;
    glm::vec2 uv;
};
} // namespace

Mesh::Mesh() = default;

Mesh::~Mesh() = default;

void Mesh::SetVertices(std::vector<glm::vec3> vertices)
{
    _vertices = std::move(vertices);
    ++_shapeVersion;
    _tree.reset();
    _isShapeSent = _areBoundsKnown = false;
}

void Mesh::SetNormals(std::vector<glm::vec3> normals)
{
    _normals = std::move(normals);
    _isShapeSent = false;
}

void Mesh::SetUvs(std::vector<glm::vec2> uvs)
{
    _uvs = std::move(uvs);
    _isShapeSent = false;
}

void Mesh::SetColors(std::vector<glm::vec4> colors)
{
    _colors = std::move(colors);
    _areColorsSent = false;
}

void Mesh::SetColor(const glm::vec4& color)
{
    // One copy for each vertex there is now; vertices added later need another call.
    _colors.assign(_vertices.size(), color);
    _areColorsSent = false;
}

void Mesh::SetTriangles(std::vector<uint32_t> corners, int subMesh)
{
    if (corners.size() % 3) throw std::invalid_argument("a triangle has three corners");
    // Checked before anything is changed, so a throw leaves the mesh as it was.
    for (uint32_t corner : corners)
        if (corner >= _vertices.size()) throw std::out_of_range("a triangle uses a vertex that isn't there");
    // Makes room up to this index: setting part 2 of a mesh with one part gives it three.
    if (subMesh >= SubMeshCount()) SetSubMeshCount(subMesh + 1);
    _triangles[subMesh] = std::move(corners);
    _isShapeSent = false;
    ++_shapeVersion;
    _tree.reset();
}

const Bounds& Mesh::GetBounds() const
{
    if (!_areBoundsKnown) {
        _bounds = {};
        for (const glm::vec3& vertex : _vertices) _bounds.Add(vertex);
        _areBoundsKnown = true;
    }
    return _bounds;
}

const TriangleTree& Mesh::Tree() const
{
    if (!_tree) _tree = std::make_unique<TriangleTree>(*this);
    return *_tree;
}

void Mesh::Send() const
{
    std::vector<Corner> corners(_vertices.size());
    for (std::size_t i = 0; i < corners.size(); ++i) {
        corners[i].position = _vertices[i];
        // Vertices without a normal get one that points up, those without a uv get 0.
        corners[i].normal = i < _normals.size() ? _normals[i] : glm::vec3(0, 1, 0);
        corners[i].uv = i < _uvs.size() ? _uvs[i] : glm::vec2(0);
    }
    std::vector<uint32_t> triangles;
    // All parts lie one after another in a single buffer; Draw relies on this order to find where
    // one begins.
    for (auto& part : _triangles) triangles.insert(triangles.end(), part.begin(), part.end());

    glBindBuffer(GL_ARRAY_BUFFER, _shape.Get());
    glBufferData(GL_ARRAY_BUFFER, corners.size() * sizeof(Corner), corners.data(), GL_STATIC_DRAW);
    // While a buffer is bound, OpenGL takes these pointers as offsets into it, in bytes.
    auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, position)));
    glVertexAttribPointer(1, 3, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, normal)));
    glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), at(offsetof(Corner, uv)));
    for (int i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    // This binding is remembered by the vertex array, so Draw must have bound the layout before it
    // calls Send.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _corners.Get());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, triangles.size() * sizeof(uint32_t), triangles.data(), GL_STATIC_DRAW);
    _isShapeSent = true;
    _areColorsSent = false; // they may have become too few
}

void Mesh::Draw(int subMesh) const
{
    if (subMesh >= SubMeshCount() || _triangles[subMesh].empty()) return;
    // Asked before Get, which makes the layout. A new one, as after a change of window, knows no
    // buffers, so everything is sent again whatever the flags say.
    bool isNew = !_layout.IsMade();
    glBindVertexArray(_layout.Get());
    if (isNew || !_isShapeSent) Send();
    if (!_areColorsSent) {
        _areColorsSent = true;
        // With too few colours the card would read past the buffer's end, so they are switched off
        // and the constant white below is used.
        if (_colors.size() >= _vertices.size()) {
            glBindBuffer(GL_ARRAY_BUFFER, _colorBuffer.Get());
            glBufferData(GL_ARRAY_BUFFER, _colors.size() * sizeof(glm::vec4), _colors.data(), GL_DYNAMIC_DRAW);
            glVertexAttribPointer(4, 4, GL_FLOAT, GL_FALSE, 0, nullptr);
            glEnableVertexAttribArray(4);
        } else {
            glDisableVertexAttribArray(4);
        }
    }
    glVertexAttrib4f(4, 1, 1, 1, 1); // for those without colours; no part of the layout
    std::size_t first = 0;
    // After parts of 6 and 12 corners, the third begins at corner 18, which is byte 72.
    for (int i = 0; i < subMesh; ++i) first += _triangles[i].size();
    glDrawElements(GL_TRIANGLES, GLsizei(_triangles[subMesh].size()), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first * sizeof(uint32_t)));
}
