#pragma once
#include "engine/base/Event.h"
#include "engine/canvas/CanvasComponent.h"
#include "engine/controls/InputEvents.h"

// Shows a part of its content, which is moved by drag, wheel or code and runs on for a moment. The content's anchored y
// grows while scrolling down.
class ScrollView : public CanvasComponent, public DragHandler, public WheelHandler {
public:
    enum class Movement {
        Free,
        Elastic, // can be pulled beyond its ends and comes back
        Clamped,
    };
    Event<> Scrolled;
    Event<> Wheeled; // before it moves

    Rectangle* Content() const { return _content.Get(); }
    void SetContent(Rectangle* content);
    glm::bvec2 Directions() const { return _scrolls; } // across, up and down
    void SetDirections(bool horizontal, bool vertical) { _scrolls = {horizontal, vertical}; }
    void SetInertia(bool runsOn) { _hasInertia = runsOn; }

    glm::vec2 Velocity() const { return _velocity; } // units a second
    void SetVelocity(glm::vec2 velocity) { _velocity = velocity; }
    void Stop();
    bool IsDragged() const { return _isDragged; }

    // 0 is left and bottom, 1 right and top.
    glm::vec2 NormalizedPosition() const;
    void SetNormalizedPosition(glm::vec2 position);
    void ScrollBy(glm::vec2 units); // moves the content, whatever its ends are
    void GlideBy(glm::vec2 units) { *_wheelLeft += units; }
    // Moves the content just as far as needed to show the element, with some room around it.
    enum class Way { AtOnce, Smoothly };
    void ShowElement(const Rectangle& element, float margin = 0, Way way = Way::AtOnce);
    bool FollowsSelection() const { return _followsSelection; } // shows what arrows and sticks select in it

    void Read(const LayoutNode& settings) override;
    void LateStep() override;
    void Disabled() override;
    void OnDragPrepared(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;

protected:
    virtual void ContentMoved() {}

private:
    void MoveTo(glm::vec2 position);
    glm::vec2 Overshoot(glm::vec2 moved) const; // what would bring the content back inside, if it had moved so far
    Rect ContentRect() const;                   // in the view's space

    Ref<Rectangle> _content;
    Movement _movement = Movement::Elastic;
    glm::bvec2 _scrolls{true, true};
    bool _hasInertia = true, _followsSelection = true;
    float _notch = 90; // units that one of the wheel moves
    Fresh<bool> _isDragged;
    Fresh<glm::vec2> _velocity, _wheelLeft, _last;
    Fresh<glm::vec2> _dragStart, _contentStart;
};
