#pragma once
#include "engine/drawing/Mesh.h"

// Small changes to meshes. Those that take a pointer do nothing for none.
class MeshExtentions {
public:
    static void OffsetVerts(Mesh& mesh, glm::vec3 offset);
    static void OffsetUV(Mesh& mesh, glm::vec2 offset);
    static void SetUVSize(Mesh& mesh, glm::vec4 uvRect); // x, y, width, height
    static void FlipNormals(Mesh& mesh);
    static void SetVertexColor(Mesh* mesh, const glm::vec4& color);
    // Afterwards all normals look up. Colours stay as they are unless every vertex gets one.
    static void AppendMesh(Mesh& mesh, const Mesh& meshAppend);
    static void AppendMesh(Mesh& mesh, const std::vector<glm::vec3>& addVerticies,
                           const std::vector<uint32_t>& addTriangles, const std::vector<glm::vec2>& addUVs,
                           const std::vector<glm::vec4>& addColors);
};
