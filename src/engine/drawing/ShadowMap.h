#pragma once
#include "engine/drawing/GpuName.h"
#include "engine/drawing/Renderer.h"
#include <span>

// What a light reaches: the distances of the solid things, seen from the light. Drawn anew only when one of them or the
// light has moved.
class ShadowMap {
public:
    void Update(const View& view, const glm::vec3& toLight, std::span<Renderer* const> casters);
    void Bind() const;
    // From positions relative to the view's eye to the map, 0 to 1.
    glm::mat4 ToMap(const View& view) const { return glm::translate(_toMap, view.eye - _origin); }

private:
    void Make(int size);
    void Fit(const glm::vec3& toLight, const Bounds& bounds);

    GpuName _depth{GpuName::Kind::Texture}, _frame{GpuName::Kind::Frame};
    int _size = 0;
    std::size_t _drawn = 0; // what the map shows
    glm::vec3 _origin{0};
    glm::mat4 _toClip{1}, _toMap{1}; // of positions relative to the origin
};
