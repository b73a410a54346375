#pragma once
#include "engine/controls/Selectable.h"

// Picks a value from 0 to 1 by a handle on a track, and reports every change of a drag. The fill reaches from the start
// to the handle; both are placed by their anchors, so each needs a parent as long as the track.
class Slider : public Selectable, public DragHandler {
public:
    Event<float> ValueChanged;

    float Value() const { return _value; }
    void SetValue(float value);         // raises the event if that changes it
    void SetValueSilently(float value); // never does
    bool IsDragged() const { return _isDragged; }
    Rectangle* Handle() const { return _handle.Get(); }
    Rectangle* FillBar() const { return _fill.Get(); }

    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void Disabled() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnMove(Direction direction) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;

private:
    void Set(float value, bool tells);
    void ShowValue();
    void Follow(glm::vec2 pixel);
    Rectangle& Track() const;

    float _value = 0;
    int _steps = 0;  // 0: any value
    float _grip = 0; // from the handle's middle to where it is held, in units of the track
    Fresh<bool> _isDragged;
    Ref<Rectangle> _handle, _fill;
};
