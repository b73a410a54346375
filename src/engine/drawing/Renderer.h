#pragma once
#include "engine/base/Bounds.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

class Camera;
class Material;
class RenderTarget;

// What is known while a camera draws.
struct View {
    const Camera& camera;
    RenderTarget& target;
    glm::vec3 eye;    // its place in the world
    glm::mat4 toClip; // of positions relative to the eye: they stay exact far from the origin

    glm::mat4 Relative(glm::mat4 toWorld) const { return toWorld[3] -= glm::vec4(eye, 0), toWorld; }
    glm::mat4 ToClip(const glm::mat4& toWorld) const { return toClip * Relative(toWorld); }
};

// Something in the world that cameras see.
class Renderer : public Component {
public:
    static constexpr int sortedQueue = 2500; // from here on things are clear: drawn in order of place, without shadow

    int order = 0; // among those of the same queue: lower ones first

    virtual Bounds GetBounds() const = 0; // in the world; empty when there is nothing to see
    virtual int PartCount() const { return 1; }
    virtual int Queue(int part) const { return 3000; } // as Material::Queue
    virtual void Draw(const View& view, int part) = 0;

    // What casts shadows also draws its mere shape, with this material.
    virtual bool CastsShadow() const { return false; }
    virtual void DrawShape(const View& view, const Material& material) {}
    virtual unsigned ShapeVersion() const { return 0; } // changes whenever the shape may have moved

    void Enabled() override;
    void Disabled() override;
};
