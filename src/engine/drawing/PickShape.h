#pragma once
#include "engine/base/Bounds.h"
#include "engine/base/Ray.h"
#include "engine/drawing/Mesh.h"
#include "engine/scene/Component.h"
#include <optional>

// Lets its object be found by Pick, in the shape of a mesh, wherever the object stands at the moment.
class PickShape : public Component {
public:
    Mesh* GetMesh() const { return _mesh.Get(); }
    void SetMesh(Mesh* mesh);

    const Bounds& GetBounds() const;                 // in the world
    std::optional<float> Meet(const Ray& ray) const; // the distance to it
    bool IsNear(const glm::vec3& point, float radius) const;

    void Enabled() override;
    void Disabled() override;

private:
    void Follow() const;

    Ref<Mesh> _mesh;
    mutable Bounds _bounds;
    mutable glm::mat4 _fromWorld{1};
    mutable unsigned _place = 0, _shape = 0; // versions that these belong to
    mutable bool _isKnown = false;
};
