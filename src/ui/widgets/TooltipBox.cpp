/*
 * Sizes a bubble to its text and sets it beside a point, with its tip turned to suit the side.
 * Show sets the sizes first, because the alignment is worked out from them, and lets the bubble
 * grow last, because growth starts from a scale of 0 while StayInWindow divides by a width in
 * pixels.
 */
#include "ui/widgets/TooltipBox.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/drawing/Window.h"
#include "ui/elements/UIExtension.h"
#include <algorithm>

void TooltipBox::Show(std::string_view text, float width, Direction direction, Direction expandDirection,
                      const glm::vec3& worldPosition, float offset)
{
    _direction = direction;
    _expandDirection = expandDirection;
    _offset = offset;
    Self().SetPosition(worldPosition);
    // Kept so that PlaceTip adds the offset to the bare point and not to an earlier shift.
    _initialPosition = Place().AnchoredPosition();

    UIExtension::SetWidth(*_container, width);
    UIExtension::SetY(*_container, 25);
    _label->SetText(text);
    // Measured only after the text is in; a text 60 high gives a container of 105.
    UIExtension::SetHeight(*_container, _label->Place().PreferredHeight() + 45);
    AlignContainer();

    Grow();
}

// The two directions must be at right angles: Up with Left passes, Up with Down does not. A
// refused pair leaves container and tip unaligned.
bool TooltipBox::ValidateDirections() const
{
    using enum Direction;
    if (_direction == Center) return false;
    if (_expandDirection == Center) return true;
    bool isVertical = _direction == Up || _direction == Down;
    return isVertical == (_expandDirection == Left || _expandDirection == Right);
}

void TooltipBox::PlaceTip(float rotation, glm::vec2 way)
{
    _tip->Self().SetLocalEuler({0, 0, rotation});
    Place().SetAnchoredPosition(_initialPosition + way * _offset);
}

void TooltipBox::AlignContainer()
{
    if (!ValidateDirections()) return;
    glm::vec2 size = UIExtension::GetDimensions(*_container);
    switch (_direction) {
    case Direction::Up:
        UIExtension::SetY(*_container, size.y - 12);
        PlaceTip(90, {0, 1});
        return AlignVertical();
    case Direction::Down:
        UIExtension::SetY(*_container, -8);
        PlaceTip(270, {0, -1});
        return AlignVertical();
    case Direction::Left:
        UIExtension::SetX(*_container, -(size.x - 2));
        PlaceTip(180, {-1, 0});
        return AlignHorizontal();
    default:
        UIExtension::SetX(*_container, -5);
        PlaceTip(0, {1, 0});
        return AlignHorizontal();
    }
}

void TooltipBox::AlignVertical()
{
    float width = UIExtension::GetWidth(*_container);
    // A width of 300 gives -150 for Center, -60 for Right and -245 for Left.
    float x = _expandDirection == Direction::Center  ? -width / 2
              : _expandDirection == Direction::Right ? -60
                                                     : -(width - 55);
    UIExtension::SetX(*_container, x);
    StayInWindow();
}

// Its tip goes on pointing at the same place.
void TooltipBox::StayInWindow()
{
    constexpr float margin = 4;
    const Rect bubble = _container->Pixels();
    const float past = std::max(bubble.high.x + margin - float(Window::Size().x), 0.0f);
    const float before = std::max(margin - bubble.low.x, 0.0f);
    // Converts pixels to the container's units: 20 pixels too far right, with 300 units drawn over
    // 600 pixels, move it 10 units left. If both sides stick out, it moves by the difference.
    UIExtension::SetXRelative(*_container, (before - past) * _container->Width() / bubble.Width());
}

void TooltipBox::AlignHorizontal()
{
    float height = UIExtension::GetHeight(*_container);
    // A height of 105 gives 42.5 for Center, 35 for Down and 50 for Up.
    float y = _expandDirection == Direction::Center ? height / 2 - 10
              : _expandDirection == Direction::Down ? 35
                                                    : height - 55;
    UIExtension::SetY(*_container, y);
}

void TooltipBox::Read(const LayoutNode& settings)
{
    settings.Link("container", _container);
    settings.Link("tip", _tip);
    settings.Link("message", _label);
}
