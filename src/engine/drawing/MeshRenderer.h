#pragma once
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Renderer.h"
#include <memory>
#include <vector>

// Shows a mesh where its object stands, each sub-mesh with its material. Mesh and materials are shared, so their owner
// must keep them; what differs here alone are overrides.
class MeshRenderer : public Renderer {
public:
    bool castsShadow = true;

    Mesh* GetMesh() const { return _mesh.Get(); }
    void SetMesh(Mesh* mesh) { _mesh = mesh; }

    Material* GetMaterial(int part = 0) const;
    void SetMaterial(Material* material, int part = 0);
    Material& OwnMaterial(int part = 0); // a copy for this renderer alone, made when it is first asked for

    MaterialValues& Overrides() { return _overrides; } // small differences from the materials, for all parts
    const MaterialValues& Overrides() const { return _overrides; }

    Bounds GetBounds() const override;
    int PartCount() const override;
    int Queue(int part) const override;
    void Draw(const View& view, int part) override;
    bool CastsShadow() const override;
    void DrawShape(const View& view, const Material& material) override;
    unsigned ShapeVersion() const override;

private:
    struct Surface {
        Surface() = default;
        Surface(const Surface& other) : shared(other.shared), own(other.own ? new Material(*other.own) : nullptr) {}
        Surface(Surface&&) = default;
        Ref<Material> shared;
        std::unique_ptr<Material> own;
    };
    Surface& SurfaceOf(int part);

    Ref<Mesh> _mesh;
    std::vector<Surface> _surfaces;
    MaterialValues _overrides;
};
