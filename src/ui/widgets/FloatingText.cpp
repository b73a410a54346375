#include "ui/widgets/FloatingText.h"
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
    _label->SetText(text);
    Self().SetPosition(worldPosition);
    Place().SetAnchoredPosition(Place().AnchoredPosition() + anchoredOffset);
    StayInWindow(alignment.x);
    Animate();
}

void FloatingText::Reset()
{
    Reset("", _initialPosition, {0, 0}, {0.5f, 0.5f});
}

// What asked for it may stand at the window's edge. A text that is longer than the window breaks.
void FloatingText::StayInWindow(float alignment)
{
    constexpr float margin = 14;
    const Rect place = Place().Pixels();
    const float pixelsPerUnit = place.Width() / Place().Width();
    const float room = float(Window::Size().x) / pixelsPerUnit - 2 * margin;
    _label->Place().SetWidest(-1);
    const float around = _ground->PreferredWidth() - _label->Place().PreferredWidth();
    _label->Place().SetWidest(room - around);
    const float width = _ground->PreferredWidth();
    const float left = glm::mix(place.low.x, place.high.x, alignment) / pixelsPerUnit - width * alignment;
    const float inside = std::max(std::min(left, margin + room - width), margin);
    Place().SetAnchoredX(Place().AnchoredPosition().x + inside - left);
}

void FloatingText::Animate()
{
    float start = Place().AnchoredPosition().y;
    Sequence sequence;
    sequence.Append(Tween::AnchoredY(Place(), start + 10, 2).SetEase(Ease::CubicOut));
    sequence.Join(Tween::Alpha(*_group, 1, 0.5));
    sequence.Append(Tween::AnchoredY(Place(), start + 30, 0.25).SetEase(Ease::CubicOut));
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
