#pragma once
#include "engine/canvas/CanvasComponent.h"
#include "engine/controls/InputEvents.h"

// An element that can be dragged about, and enlarged by the wheel: for trying out layouts.
class Interactable final : public CanvasComponent, public DragHandler, public HoverHandler {
public:
    void Initialize(const class Canvas& canvas);
    void SetInteractable(bool interactable); // switched off, it goes back to where it was

    void Step() override;
    void OnDrag(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override { _isHovering = true; }
    void OnPointerExit(const PointerEvent& event) override { _isHovering = false; }

private:
    glm::vec3 _initialScale{1};
    glm::vec2 _initialPosition{0};
    Ref<const Canvas> _canvas;
    bool _isInteractable = false;
    Fresh<bool> _isHovering;
};
