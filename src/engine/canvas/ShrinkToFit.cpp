/*
 * Scales an element down to the room in its parent, and works again only when that room or the
 * preferred size has changed.
 */
#include "engine/canvas/ShrinkToFit.h"
#include "engine/canvas/LayoutNode.h"
#include <algorithm>

void ShrinkToFit::LateStep()
{
    Rectangle& place = Place();
    if (!place.Above()) return;
    glm::vec2 room = place.Above()->Size() - 2 * _margin;
    glm::vec2 wish(place.PreferredWidth(), place.PreferredHeight());
    if (room == *_room && wish == *_wish) return;
    place.Self().SetLocalScale(glm::vec3(ScaleFor(room)));
    _room = room;
    // Read again, since ScaleFor may have set another width and with it the preferred height; the
    // old wish would cause a new fit at each step.
    _wish = {place.PreferredWidth(), place.PreferredHeight()};
}

float ShrinkToFit::ScaleFor(glm::vec2 room)
{
    Rectangle& place = Place();
    if (!_widens)
        return std::min({1.0f, room.x / std::max(place.Width(), 1.0f), room.y / std::max(place.Height(), 1.0f)});
    constexpr float smallest = 0.3f, step = 0.97f;
    float scale = 1;
    for (; scale > smallest; scale *= step) {
        // The width is divided by the scale, so that it fills the room once drawn smaller: room
        // 300 at scale 0.5 gives 600.
        place.SetWidth(std::min(room.x / scale, _widest));
        if (place.PreferredHeight() * scale <= room.y && place.MinimumWidth() * scale <= room.x + 0.1f) break;
    }
    return scale;
}

void ShrinkToFit::Read(const LayoutNode& settings)
{
    settings.Read("margin", _margin);
    settings.Read("widens", _widens);
    settings.Read("widest", _widest);
}
