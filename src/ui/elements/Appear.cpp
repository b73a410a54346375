/*
 * Hides the element when it is enabled and starts its entrance a little later. Enabled marks it as
 * due, the next Step passes the mark on, and the LateStep after that calls Begin, so layout has
 * had time to settle the resting place.
 */
#include "ui/elements/Appear.h"
#include "core/objects/GameObjectUtil.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/LayoutNode.h"

void Appear::Read(const LayoutNode& settings)
{
    settings.Read("delay", _delay);
    settings.Read("from", _from);
    settings.Read("grows-from", _scale);
    settings.Read("seconds", _seconds);
}

void Appear::Enabled()
{
    GameObjectUtil::GetOrAdd<Group>(Self()).SetAlpha(0);
    _isDue = true;
}

void Appear::LateStep()
{
    if (!*_isPlaced) return;
    _isDue = _isPlaced = false;
    Begin();
}

// Its place is known by now. The layout it stands in puts it right again at the end.
void Appear::Begin()
{
    // Older tweens are brought to their end first; otherwise the resting place below would be read
    // in the middle of a movement.
    Tween::CompleteAll(Place());
    Tween::CompleteAll(Self());
    Self().SetLocalScale({_scale, _scale, 1});
    Tween::Scale(Self(), glm::vec3(1), _seconds).SetDelay(_delay).SetEase(Ease::BackOut);
    // Fading takes 0.6 of the time, 0.252 seconds by default, so the element is fully visible
    // while it still grows.
    Tween::Alpha(*Self().Get<Group>(), 1, _seconds * 0.6).SetDelay(_delay);
    if (_from == glm::vec2(0)) return;
    glm::vec2 rest = Place().AnchoredPosition();
    Place().SetAnchoredPosition(rest + _from);
    Tween::AnchoredPosition(Place(), rest, _seconds)
        .SetDelay(_delay)
        .SetEase(Ease::CubicOut)
        .OnDone([place = Ref<Rectangle>(Place())] { place->ContentsChanged(); });
}
