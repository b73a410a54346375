#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

// Rays of light that turn slowly behind something precious.
class RaySpinner final : public UIComponent {
public:
    void ToggleVisible(bool visible, bool animate, float alpha = 1);
    void SetAlpha(float alpha);

    void Read(const LayoutNode& settings) override;
    void Created() override { _speed = _rotationSpeed; }
    void Step() override;

private:
    void Move(float speed, float alpha);

    Ref<Group> _canvasGroup;
    Ref<Object> _rayContainer;
    float _rotationSpeed = -7.5f; // degrees a second
    Fresh<float> _speed;          // now
    Fresh<Tween> _speedTween, _fade;
};
