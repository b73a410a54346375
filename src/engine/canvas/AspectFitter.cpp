/*
 * Works out one length from the other, or both from the parent's room, and stores it as what the
 * anchors' span has to be changed by.
 */
#include "engine/canvas/AspectFitter.h"
#include "engine/canvas/LayoutNode.h"

void AspectFitter::Wish(int axis, SizeWish& wish) const
{
    if (axis == 1 && _side == Side::Height) wish.preferred = wish.minimum = Place()._size.x / _ratio;
    if (axis == 0 && _side == Side::Width && Place()._given.y > 0)
        wish.preferred = wish.minimum = Place()._given.y * _ratio;
}

void AspectFitter::Fit(int axis) const
{
    Rectangle& place = Place();
    if (_side == Side::Width || _side == Side::Height) {
        if (axis != int(_side)) return;
        // The other length is read next, so it must be settled first.
        place.Settle(1 - axis);
        float length = axis == 0 ? place._size.y * _ratio : place._size.x / _ratio;
        // A width of 100 between anchors that span a room of 300 gives a difference of -200.
        place._difference[axis] = length - (place._upperAnchor[axis] - place._lowerAnchor[axis]) * place.Room(axis);
        return;
    }
    glm::vec2 room(place.Room(0), place.Room(1));
    bool isWide = room.x > room.y * _ratio; // the parent is wider than the ratio
    // In a room of 400 by 100 with ratio 2, Inside gives 200 by 100 and Around 400 by 200.
    bool fitsWidth = isWide == (_side == Side::Around);
    glm::vec2 size = fitsWidth ? glm::vec2(room.x, room.x / _ratio) : glm::vec2(room.y * _ratio, room.y);
    place._lowerAnchor[axis] = place._upperAnchor[axis] = 0.5f;
    place._difference[axis] = size[axis];
}

void AspectFitter::Read(const LayoutNode& settings)
{
    settings.Read("ratio", _ratio);
    settings.Read(
        "side", _side,
        {{"width", Side::Width}, {"height", Side::Height}, {"inside", Side::Inside}, {"around", Side::Around}});
    // Written this way round, it also refuses a ratio that is not a number.
    if (!(_ratio > 0)) settings.Fail("ratio must be above 0");
}
