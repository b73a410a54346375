/*
 * Answers queries by taking the ray or point into the mesh's own space and asking its triangle
 * tree there. Each query calls Follow first, which renews the bounds and the inverse matrix when
 * the object's place or the mesh's shape has a new version.
 */
#include "engine/drawing/PickShape.h"
#include "engine/drawing/Pick.h"
#include "engine/drawing/TriangleTree.h"
#include "engine/scene/Object.h"

void PickShape::SetMesh(Mesh* mesh)
{
    _mesh = mesh;
    // Another mesh may have the same version number, so comparing versions wouldn't notice the
    // change.
    _isKnown = false;
}

void PickShape::Follow() const
{
    const glm::mat4& place = Self().ToWorld(); // first: reading it settles the version
    if (_isKnown && _place == Self().PlaceVersion() && (!_mesh || _shape == _mesh->ShapeVersion())) return;
    _isKnown = true;
    _place = Self().PlaceVersion();
    _shape = _mesh ? _mesh->ShapeVersion() : 0;
    _bounds = _mesh ? _mesh->GetBounds().Transformed(place) : Bounds();
    _fromWorld = glm::inverse(place);
}

const Bounds& PickShape::GetBounds() const
{
    Follow();
    return _bounds;
}

std::optional<float> PickShape::Meet(const Ray& ray) const
{
    Follow();
    if (!_mesh) return {};
    // Its direction keeps its length in the world, so the result counts there.
    return _mesh->Tree().Meet(
        {glm::vec3(_fromWorld * glm::vec4(ray.origin, 1)), glm::mat3(_fromWorld) * ray.direction});
}

bool PickShape::IsNear(const glm::vec3& point, float radius) const
{
    Follow();
    if (!_mesh || _bounds.DistanceTo(point) > radius) return false;
    // The mean scale into the mesh's space: an object twice as large gives a determinant of 0.125
    // and a scale of 0.5, so radius 4 becomes 2.
    float scale = std::cbrt(std::abs(glm::determinant(glm::mat3(_fromWorld))));
    return _mesh->Tree().IsNear(glm::vec3(_fromWorld * glm::vec4(point, 1)), radius * scale);
}

void PickShape::Enabled()
{
    Pick::Add(*this);
}

void PickShape::Disabled()
{
    Pick::Remove(*this);
}
