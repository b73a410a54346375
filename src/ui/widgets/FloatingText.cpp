/*
 * Shows a short text at a point of the world, lets it rise and fade, then destroys its own object.
 * Show sets the size and passes on to Reset, which places the text and starts the animation
 * afresh. The end of the animation and an early Hide both finish in OnAnimationEnd.
 */
#include "ui/widgets/FloatingText.h"
#include "core/values/StringUtil.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/drawing/Window.h"
#include <algorithm>

void FloatingText::Show(std::string_view id, std::string_view text, const glm::vec3& worldPosition, glm::vec2 size,
                        glm::vec2 anchoredOffset, glm::vec2 alignment)
{
    _id = id;
    _initialPosition = worldPosition;
    Self().SetLocalScale(glm::vec3(1));
    // Has to precede Reset, because SetText takes the room for its lines from this size.
    Place().SetSizeDifference(size);
    Reset(text, worldPosition, anchoredOffset, alignment);
}

void FloatingText::Reset(std::string_view text, const glm::vec3& worldPosition, glm::vec2 anchoredOffset,
                         glm::vec2 alignment)
{
    KillAnimation();
    _group->SetAlpha(0);
    _ground->SetAnchors(alignment);
    _ground->SetPivot(alignment);
    SetText(text);
    // Setting the world position anew keeps the offsets of earlier calls from adding up.
    Self().SetPosition(worldPosition);
    Place().SetAnchoredPosition(Place().AnchoredPosition() + anchoredOffset);
    // Needs the final text, whose width it measures, and must come before Animate, which starts
    // from the position reached here.
    StayInWindow(alignment.x);
    Animate();
}

// A line that is wider than there is room becomes two.
void FloatingText::SetText(std::string_view text)
{
    constexpr float margins = 70; // of its ground and to the window's sides
    constexpr float oneLine = 40;
    const glm::vec2 room = Place().Size();
    const float window = Window::Size().x / Canvas::ScreenPixelsPerUnit() - margins;
    // The element's own width counts only if it is higher than one line: with 500 left in the
    // window, a room of 300 by 80 allows 300, one of 300 by 40 allows 500.
    const float widest = room.y > oneLine ? std::min(room.x, window) : window;
    std::string lines;
    for (std::string_view line : StringUtil::SplitAt(StringUtil::Trim(text), "\n")) {
        // The label serves as the ruler here, one line at a time; the whole text is set after the
        // loop.
        _label->SetText(line);
        if (!lines.empty()) lines += '\n';
        lines += _label->PreferredSize().x > widest ? StringUtil::InTwoLines(std::string(line)) : line;
    }
    _label->SetText(lines);
}

void FloatingText::Reset()
{
    Reset("", _initialPosition, {0, 0}, {0.5f, 0.5f});
}

// What asked for it may stand at the window's edge.
void FloatingText::StayInWindow(float alignment)
{
    constexpr float margin = 14;
    const Rect place = Place().Pixels();
    const float pixelsPerUnit = place.Width() / Place().Width();
    const float window = float(Window::Size().x) / pixelsPerUnit, width = _ground->PreferredWidth();
    // The ground's left edge in canvas units: alignment 0 puts it at the place's left side, 0.5
    // centres it, 1 ends it at the right side.
    const float left = glm::mix(place.low.x, place.high.x, alignment) / pixelsPerUnit - width * alignment;
    // With a window of 400 and a width of 100, a left edge of 330 becomes 286, so the text moves
    // by -44. If it is too wide to fit, the left margin wins.
    const float inside = std::max(std::min(left, window - margin - width), margin);
    Place().SetAnchoredX(Place().AnchoredPosition().x + inside - left);
}

void FloatingText::Animate()
{
    float start = Place().AnchoredPosition().y;
    Sequence sequence;
    sequence.Append(Tween::AnchoredY(Place(), start + 10, 2).SetEase(Ease::CubicOut));
    sequence.Join(Tween::Alpha(*_group, 1, 0.5));
    sequence.Append(Tween::AnchoredY(Place(), start + 30, 0.25).SetEase(Ease::CubicOut));
    // Slightly shorter than the rise beside it, so the text is invisible before its object goes.
    sequence.Join(Tween::Alpha(*_group, 0, 0.22).SetEase(Ease::CubicOut));
    sequence.OnDone([self = Ref<FloatingText>(this)] {
        if (self) self->OnAnimationEnd();
    });
    _sequence = sequence;
}

void FloatingText::Hide()
{
    KillAnimation();
    OnAnimationEnd();
}

void FloatingText::OnAnimationEnd()
{
    // A listener may destroy this object during the event, so the reference is checked before any
    // member is touched again.
    Ref<FloatingText> self = this;
    OnDestroyed.Raise(*this);
    if (self) Self().Destroy();
}

void FloatingText::Read(const LayoutNode& settings)
{
    settings.Link("group", _group);
    settings.Link("ground", _ground);
    settings.Link("message", _label);
}
