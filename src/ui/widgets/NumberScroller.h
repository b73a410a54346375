#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Event.h"
#include "engine/canvas/CanvasComponent.h"
#include "engine/canvas/Label.h"
#include "engine/controls/InputEvents.h"
#include <array>

// A wheel of numbers: the one in the middle is chosen. It is dragged, flung, clicked, turned by the mouse wheel or
// steered by a controller, and comes to rest on a number. It goes round, or it is clamped and stops at its ends.
class NumberScroller final : public CanvasComponent, public DragHandler, public WheelHandler, public ClickHandler {
public:
    enum class MovementType { Unrestricted, Elastic, Clamped }; // of the strip in its window

    Event<float> onValueChanged; // the number that is chosen now

    int MinValue() const { return _minValue; }
    int MaxValue() const { return _maxValue; } // the first one that can't be chosen
    void SetMinValue(int value) { _minValue = value; }
    void SetMaxValue(int value) { _maxValue = value; }
    bool Clamped() const { return _isClamped; }
    void SetClamped(bool clamped) { _isClamped = clamped; }
    int SelectedValue() const;
    void SetSelectedValue(int value);
    bool IsDragging() const { return _isDragging; }
    void ResetSound() { _hasBeenSetUp = false; } // the next number comes without a click
    void ControllerScroll(float amount);         // units a second; positive goes to lower numbers
    void StopMovement() { _velocity = 0; }

    // As of any view that scrolls.
    Rectangle* content() const { return _content.Get(); }
    Rectangle& viewRect() const { return _view ? *_view : Place(); }
    bool inertia() const { return _hasInertia; }
    void SetInertia(bool inertia) { _hasInertia = inertia; }
    float decelerationRate() const { return _decelerationRate; }
    void SetDecelerationRate(float rate) { _decelerationRate = rate; }
    float scrollSensitivity() const { return _scrollSensitivity; }
    void SetScrollSensitivity(float sensitivity) { _scrollSensitivity = sensitivity; }
    float velocity() const { return _velocity; }
    void SetVelocity(float velocity) { _velocity = velocity; }
    glm::vec2 normalizedPosition() const; // 0 to 1: how far the strip has moved
    void SetNormalizedPosition(float value, int axis);

    void Read(const LayoutNode& settings) override;
    void Enabled() override;
    void LateStep() override;
    void OnDragPrepared(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;
    void OnClick(const PointerEvent& event) override;

private:
    static constexpr int labelCount = 9; // they serve any range
    static constexpr int unknown = -1 << 30;

    bool IsUsable() const { return IsEnabledInTree() && _content; }
    void InitialiseNumbers();
    void UpdateNumbers();
    void ShowNumber(int place);
    void ShowDepth(Label& label) const;
    int ValueAt(int place) const; // 0 stands where the strip begins
    float StripX() const { return _content->AnchoredPosition().x; }
    void SetContentAnchoredPosition(float x);
    float CalculateOffset(float delta) const; // back to where its movement type wants the strip
    std::array<Rect, 2> Bounds() const;       // of the window and of the strip, in the window's space
    float HoldBackAtEnds(float x);
    float SlowDown(float x);

    Ref<Rectangle> _content, _view;
    Ref<Label> _template;
    MovementType _movementType = MovementType::Unrestricted;
    bool _hasInertia = true, _isClamped = false;
    float _decelerationRate = 0.135f; // what is left of the speed after a second
    float _scrollSensitivity = 1;
    int _minValue = 0, _maxValue = 100;
    float _visibleRange = 3, _minScale = 0.25f;
    Curve _falloff;

    Fresh<std::array<Ref<Label>, labelCount>> _numbers;
    float _spacing = 0;
    glm::vec4 _color{1};
    Fresh<int> _currentPos, _clampedValue, _selectedValue; // the place in the middle, and its values
    Fresh<float> _velocity, _previousX, _pointerStart, _contentStart;
    Fresh<bool> _isDragging, _isControllerScrolling, _hasBeenSetUp;
};
