/*
 * Hides a badge's graphics, waits, and shows them again as a scale punch begins. The static Bounce
 * does the work for any graphic; the other one applies it to this element, and an entered screen
 * triggers it if it is the one above this element and the setting asks for it.
 */
#include "ui/elements/NotificationBouncer.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/screens/BaseScreen.h"

void NotificationBouncer::Created()
{
    _parentScreen = Self().GetAbove<BaseScreen>();
    _entered = BaseScreen::NotifyScreenEntered.Add([this](BaseScreen& screen) { OnScreenEntered(screen); });
}

void NotificationBouncer::OnScreenEntered(const BaseScreen& screen)
{
    if (_bounceOnScreenEnter && _parentScreen == &screen) Bounce();
}

void NotificationBouncer::Bounce()
{
    Bounce(*Place().FirstGraphic(), 0.75f);
}

void NotificationBouncer::Bounce(Graphic& image, float delay)
{
    Object& object = image.Self();
    // A punch cut short would leave the object at some odd scale, so the scale is reset before the
    // new one starts from it.
    Tween::KillAll(object);
    object.SetLocalScale(glm::vec3(1));
    std::vector<Ref<Graphic>> hidden;
    for (Graphic* graphic = image.Place().FirstGraphic(); graphic; graphic = graphic->Next())
        hidden.push_back(*graphic);
    // The list is complete before the first graphic is switched off, so that cannot disturb the
    // walk. The same list goes into the callback, which switches on exactly these.
    for (const Ref<Graphic>& graphic : hidden) graphic->SetEnabled(false);
    Tween::PunchScale(object, {-0.5f, 0.5f, 1}, 0.225).SetDelay(delay).OnStart([hidden] {
        for (const Ref<Graphic>& graphic : hidden) graphic->SetEnabled(true);
    });
}

void NotificationBouncer::Read(const LayoutNode& settings)
{
    settings.Read("on-enter", _bounceOnScreenEnter);
}
