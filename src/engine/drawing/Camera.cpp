/*
 * Converts between positions in the world and places in a camera's picture, and chooses what the
 * camera draws into: its own texture if it has one, otherwise the window's frame. The conversions
 * work in the camera's own axes, where z is the distance ahead, and use the field of view to find
 * how much is seen there. Graphics holds the camera from Created to Destroyed.
 */
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/ShadowMap.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Object.h"

Camera::Camera() = default;

Camera::Camera(const Camera& original)
    : Component(original), fieldOfView(original.fieldOfView), shift(original.shift), nearClip(original.nearClip),
      farClip(original.farClip), layers(original.layers), order(original.order), clears(original.clears),
      clearColor(original.clearColor), sorting(original.sorting), light(original.light)
{
    // The copy gets a texture of its own, alike in size and samples; the picture in it and the
    // shadow map are not taken over.
    if (original._target) UseTexture(original._target->Size(), original._target->Samples());
}

Camera::~Camera() = default;

void Camera::UseTexture(glm::ivec2 size, int samples)
{
    if (!_target) _target = std::make_unique<RenderTarget>(size, samples);
    _target->SetSize(size);
    _target->SetSamples(samples);
}

void Camera::UseWindow()
{
    _target.reset();
}

const Texture* Camera::Result() const
{
    return _target ? &_target->Result() : nullptr;
}

RenderTarget& Camera::Target() const
{
    return _target ? *_target : Window::Frame();
}

glm::ivec2 Camera::Size() const
{
    return _target ? _target->Size() : Window::Size();
}

glm::vec3 Camera::ToPixel(const glm::vec3& position) const
{
    return ToViewport(position) * glm::vec3(Size(), 1);
}

glm::vec3 Camera::ToViewport(const glm::vec3& position) const
{
    glm::vec3 seen = glm::inverse(Self().Rotation()) * (position - Self().Position());
    // Half the height that is seen at this distance: with 60 degrees and z = 10, about 5.77.
    float reach = glm::tan(glm::radians(fieldOfView) / 2) * seen.z;
    float aspect = float(Size().x) / Size().y;
    return {glm::vec2(0.5f) + (glm::vec2(seen.x / aspect, seen.y) / reach + shift) / 2.0f, seen.z};
}

glm::vec3 Camera::FromPixel(const glm::vec3& pixel) const
{
    // Undoes ToViewport step by step: the middle pixel becomes 0, the edges -1 and 1, before the
    // shift is taken off.
    glm::vec2 place = glm::vec2(pixel) / glm::vec2(Size()) * 2.0f - 1.0f - shift;
    float reach = glm::tan(glm::radians(fieldOfView) / 2) * pixel.z;
    float aspect = float(Size().x) / Size().y;
    return Self().Position() + Self().Rotation() * glm::vec3(place.x * reach * aspect, place.y * reach, pixel.z);
}

Ray Camera::RayThrough(const glm::vec2& pixel) const
{
    glm::vec3 origin = Self().Position();
    return {origin, glm::normalize(FromPixel(glm::vec3(pixel, 1)) - origin)};
}

void Camera::Created()
{
    Graphics::Add(*this);
}

void Camera::Destroyed()
{
    Graphics::Remove(*this);
}
