/*
 * Changes meshes in place, mostly by copying an array out of the mesh, editing the copy and
 * setting it again. Moving the texture is a case of fitting it into a rectangle, and appending one
 * mesh to another hands its arrays to the overload that does the joining.
 */
#include "geometry/MeshExtentions.h"

void MeshExtentions::OffsetVerts(Mesh& mesh, glm::vec3 offset)
{
    auto vertices = mesh.Vertices();
    for (glm::vec3& vertex : vertices) vertex += offset;
    mesh.SetVertices(std::move(vertices));
}

void MeshExtentions::OffsetUV(Mesh& mesh, glm::vec2 offset)
{
    SetUVSize(mesh, {offset, 1, 1});
}

void MeshExtentions::SetUVSize(Mesh& mesh, glm::vec4 uvRect)
{
    auto uvs = mesh.Uvs();
    // Scales first, then moves: with the rectangle (0.5, 0, 0.5, 1) the corner (0, 0) goes to
    // (0.5, 0) and (1, 1) stays.
    for (glm::vec2& uv : uvs) uv = uv * glm::vec2(uvRect.z, uvRect.w) + glm::vec2(uvRect.x, uvRect.y);
    mesh.SetUvs(std::move(uvs));
}

void MeshExtentions::FlipNormals(Mesh& mesh)
{
    auto normals = mesh.Normals();
    for (glm::vec3& normal : normals) normal = -normal;
    mesh.SetNormals(std::move(normals));
    for (int part = 0; part < mesh.SubMeshCount(); part++) {
        auto triangles = mesh.Triangles(part);
        // Swapping two corners reverses the winding, so the faces turn together with their
        // normals.
        for (size_t i = 0; i + 2 < triangles.size(); i += 3) std::swap(triangles[i], triangles[i + 1]);
        mesh.SetTriangles(std::move(triangles), part);
    }
}

void MeshExtentions::SetVertexColor(Mesh* mesh, const glm::vec4& color)
{
    if (mesh) mesh->SetColor(color);
}

void MeshExtentions::AppendMesh(Mesh& mesh, const Mesh& meshAppend)
{
    AppendMesh(mesh, meshAppend.Vertices(),
               meshAppend.SubMeshCount() ? meshAppend.Triangles() : std::vector<uint32_t>(), meshAppend.Uvs(),
               meshAppend.Colors());
}

void MeshExtentions::AppendMesh(Mesh& mesh, const std::vector<glm::vec3>& addVerticies,
                                const std::vector<uint32_t>& addTriangles, const std::vector<glm::vec2>& addUVs,
                                const std::vector<glm::vec4>& addColors)
{
    // The added corners count from 0 in their own list, so they are shifted by the vertices
    // already here: after 4 vertices, corner 2 becomes 6.
    const auto first = uint32_t(mesh.Vertices().size());
    auto vertices = mesh.Vertices();
    auto triangles = mesh.SubMeshCount() && first ? mesh.Triangles() : std::vector<uint32_t>();
    auto uvs = mesh.Uvs();
    auto colors = mesh.Colors();
    vertices.insert(vertices.end(), addVerticies.begin(), addVerticies.end());
    for (uint32_t corner : addTriangles) triangles.push_back(first + corner);
    uvs.insert(uvs.end(), addUVs.begin(), addUVs.end());
    colors.insert(colors.end(), addColors.begin(), addColors.end());

    const size_t count = vertices.size();
    mesh.SetVertices(std::move(vertices));
    mesh.SetTriangles(std::move(triangles));
    mesh.SetUvs(std::move(uvs));
    // Four vertices without colours plus three with them give 3 colours for 7 vertices; such a
    // list is not set.
    if (!addColors.empty() && colors.size() == count) mesh.SetColors(std::move(colors));
    mesh.SetNormals(std::vector<glm::vec3>(count, glm::vec3(0, 1, 0)));
}
