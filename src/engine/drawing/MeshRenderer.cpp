/*
 * Draws a mesh part by part, taking for each part the renderer's own copy of a material if there
 * is one, else the shared one. The list of surfaces grows only when a material is set or copied,
 * so a part beyond its end has no material and Draw skips it. GetBounds, PartCount and CastsShadow
 * allow for a missing mesh, while DrawShape and ShapeVersion need one.
 */
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Shader.h"
#include <stdexcept>

Material* MeshRenderer::GetMaterial(int part) const
{
    if (part >= int(_surfaces.size())) return nullptr;
    const Surface& surface = _surfaces[part];
    return surface.own ? surface.own.get() : surface.shared.Get();
}

MeshRenderer::Surface& MeshRenderer::SurfaceOf(int part)
{
    if (part >= int(_surfaces.size())) _surfaces.resize(part + 1);
    return _surfaces[part];
}

void MeshRenderer::SetMaterial(Material* material, int part)
{
    Surface& surface = SurfaceOf(part);
    // Handing back the own copy changes nothing; going on would destroy that very material in the
    // reset below.
    if (material && material == surface.own.get()) return;
    surface.shared = material;
    surface.own.reset();
}

Material& MeshRenderer::OwnMaterial(int part)
{
    Surface& surface = SurfaceOf(part);
    if (!surface.own) surface.own = std::make_unique<Material>(*surface.shared);
    return *surface.own;
}

Bounds MeshRenderer::GetBounds() const
{
    return _mesh ? _mesh->GetBounds().Transformed(Self().ToWorld()) : Bounds();
}

int MeshRenderer::PartCount() const
{
    return _mesh ? _mesh->SubMeshCount() : 0;
}

int MeshRenderer::Queue(int part) const
{
    const Material* material = GetMaterial(part);
    return material ? material->Queue() : 0;
}

void MeshRenderer::Draw(const View& view, int part)
{
    const Material* material = GetMaterial(part);
    if (!material) return;
    glm::mat4 place = view.Relative(Self().ToWorld());
    if (Shader::Use(*material, &_overrides, nullptr, &place)) _mesh->Draw(part);
}

bool MeshRenderer::CastsShadow() const
{
    // Part 0 decides for the whole mesh; DrawShape then leaves out single parts that are sorted.
    return castsShadow && _mesh && Queue(0) < sortedQueue;
}

void MeshRenderer::DrawShape(const View& view, const Material& material)
{
    glm::mat4 place = view.Relative(Self().ToWorld());
    if (!Shader::Use(material, nullptr, nullptr, &place)) return;
    for (int part = 0; part < _mesh->SubMeshCount(); ++part)
        if (Queue(part) < sortedQueue) _mesh->Draw(part);
}

unsigned MeshRenderer::ShapeVersion() const
{
    // The factor keeps opposite steps apart: 2 and 5 give 67, 3 and 4 give 97, where a plain sum
    // gives 7 twice.
    return Self().PlaceVersion() * 31 + _mesh->ShapeVersion();
}
