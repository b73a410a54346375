#pragma once
#include "engine/controls/Input.h"
#include "engine/scene/Object.h"

enum class Direction { None, Left, Up, Right, Down };

// What the pointer does.
struct PointerEvent {
    PointerButton button = PointerButton::Left;
    glm::vec2 pixel{0};     // where it is now
    glm::vec2 pressedAt{0}; // where the button went down
    glm::vec2 movement{0};  // since the last frame
    glm::vec2 wheel{0};
    double time = 0;     // of the frame, unscaled
    bool isDrag = false; // it went past the threshold since the button went down
};

struct SelectEvent {
    Direction move = Direction::None; // that caused it, or none
};

// A component that wants an event derives from its handler beside Component. An event goes to the topmost element under
// the pointer, or to the selected one, and from there up to the first object that handles it.
class HoverHandler {
public:
    virtual ~HoverHandler() = default;
    virtual void OnPointerEnter(const PointerEvent& event) {} // also when it comes to something below
    virtual void OnPointerExit(const PointerEvent& event) {}
};

class PressHandler {
public:
    virtual ~PressHandler() = default;
    virtual void OnPointerDown(const PointerEvent& event) {}
    virtual void OnPointerUp(const PointerEvent& event) {} // wherever the pointer is by then
};

class ClickHandler {
public:
    virtual ~ClickHandler() = default;
    virtual void OnClick(const PointerEvent& event) = 0; // pressed and released here, without a drag taking it away
};

class DragHandler {
public:
    virtual ~DragHandler() = default;
    virtual void OnDragPrepared(const PointerEvent& event) {} // the button went down
    virtual void OnDragBegin(const PointerEvent& event) {}    // and the pointer moved past the threshold
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnDragEnd(const PointerEvent& event) {}
};

class WheelHandler {
public:
    virtual ~WheelHandler() = default;
    virtual void OnWheel(const PointerEvent& event) = 0;
};

class SelectHandler {
public:
    virtual ~SelectHandler() = default;
    virtual void OnSelect(const SelectEvent& event) {}
    virtual void OnDeselect() {}
};

class MoveHandler {
public:
    virtual ~MoveHandler() = default;
    virtual void OnMove(Direction direction) = 0;
};

class SubmitHandler {
public:
    virtual ~SubmitHandler() = default;
    virtual void OnSubmit() = 0;
};

class CancelHandler {
public:
    virtual ~CancelHandler() = default;
    virtual void OnCancel() = 0;
};
