#pragma once
#include "engine/base/Ray.h"
#include "engine/drawing/Light.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/scene/Component.h"
#include <memory>

class ShadowMap;

// Looks along its object's z axis, x to the right and y up, and draws what stands on its layers: into the window, or
// into a texture of its own. It draws in the frames in which it is switched on; a texture keeps its picture meanwhile.
class Camera : public Component {
public:
    enum class Sorting {
        Distance, // of clear things: far ones first
        Height,   // low ones first: for the layers of a board seen from above
    };

    Camera();
    Camera(const Camera& original);
    ~Camera();

    float fieldOfView = 60; // degrees from the lower to the upper edge
    glm::vec2 shift{0};     // of the picture's middle from that of the window, in halves of it
    float nearClip = 1, farClip = 1000;
    uint32_t layers = ~0u; // a bit for each LayerNumber
    int order = 0;         // lower ones draw first
    bool clears = true;    // the colour and all depth, before it draws
    glm::vec4 clearColor{0, 0, 0, 0};
    Sorting sorting = Sorting::Distance;
    Light light;

    void UseTexture(glm::ivec2 size, int samples = 4); // it can change; the result stays the same object
    void UseWindow();
    const Texture* Result() const; // none when it draws into the window
    glm::ivec2 Size() const;       // of what it draws into, in pixels

    // Pixels count from the lower left; z is the distance in front of the camera.
    glm::vec3 ToPixel(const glm::vec3& position) const;
    glm::vec3 ToViewport(const glm::vec3& position) const; // 0 to 1 over the picture
    glm::vec3 FromPixel(const glm::vec3& pixel) const;
    Ray RayThrough(const glm::vec2& pixel) const;

    void Created() override;
    void Destroyed() override;

private:
    friend class Graphics;
    RenderTarget& Target() const;
    std::unique_ptr<RenderTarget> _target;
    mutable std::unique_ptr<ShadowMap> _shadows;
    bool _isDue = false; // it was on in a frame without a picture
};
