#pragma once
#include "ui/focus/HoverToggle.h"
#include <optional>

// A switch whose knob, its target graphic, can also be dragged from end to end.
class SlideToggle final : public HoverToggle, public DragHandler {
public:
    void SetInitPosition(); // back to where it first stood
    void AnimateToggle(bool on, bool instant);
    void SliderValueChanged(bool on) { AnimateToggle(on, false); }

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Enabled() override;
    void OnClick(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;

private:
    static constexpr float leastFill = 0.35f; // below it the bar would stick out from behind the knob

    float RestingPlace(bool on) const;
    void ShowFill(float share);
    void KillTweens();

    Ref<Graphic> _fillGraphic;
    float _xOffset = 5; // how far from the ends the knob rests
    Tween _slide, _fill;
    Fresh<std::optional<glm::vec2>> _initialPosition;
    Fresh<bool> _isDragging;
    Fresh<float> _normDragOffset; // 0 to 1
    EventToken _changed;
};
