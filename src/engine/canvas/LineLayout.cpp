/*
 * Measures its members and places them one after the other. SizeWished adds up their wishes along
 * the line and takes the greatest across it. ArrangeAlong starts from that same sum to find out
 * how much room is left or lacking, while ArrangeAcross fits each member by itself. Both hand the
 * result to Put, measured from the upper left.
 */
#include "engine/canvas/LineLayout.h"
#include "engine/canvas/LayoutNode.h"

SizeWish LineLayout::SizeWished(Axis along) const
{
    int axis = int(along);
    SizeWish sum;
    int count = 0;
    ForMembers([&](const Rectangle& member) {
        SizeWish wish = WishOf(member, axis);
        if (along == _along) {
            sum.minimum += wish.minimum;
            sum.preferred += wish.preferred;
            sum.flexible += wish.flexible;
        } else {
            sum.minimum = std::max(sum.minimum, wish.minimum);
            sum.preferred = std::max(sum.preferred, wish.preferred);
            sum.flexible = std::max(sum.flexible, wish.flexible);
        }
        ++count;
    });
    // Gaps lie only between members: three with a spacing of 10 and a padding of 5 on both sides
    // need 30 more. The max keeps an empty layout from subtracting a gap.
    float around = PaddingAlong(axis) + (along == _along ? _spacing[axis] * float(std::max(count - 1, 0)) : 0);
    sum.minimum += around;
    sum.preferred += around;
    return sum;
}

void LineLayout::Arrange(Axis axis)
{
    if (axis == _along)
        ArrangeAlong(int(axis));
    else
        ArrangeAcross(int(axis));
}

void LineLayout::ArrangeAlong(int axis)
{
    SizeWish sum = SizeWished(_along);
    float room = (axis == 0 ? Place().Width() : Place().Height()) - sum.preferred;
    int stretched = 0;
    // Stretching steps in only if no member is flexible, so the two never share out the same room
    // twice.
    if (_isStretched[axis] && sum.flexible == 0)
        ForMembers([&](const Rectangle& member) { stretched += !member.HasOwnLength(axis); });
    // Short of room: how far between minimum and preferred everybody gets.
    float share =
        room < 0 && sum.preferred > sum.minimum ? std::max(1 + room / (sum.preferred - sum.minimum), 0.0f) : 1;
    float at = PaddingBefore(axis);
    // Alignment matters only when nobody takes the free room.
    if (room > 0 && sum.flexible == 0 && stretched == 0) at += room * AlignedBefore(axis);
    ForMembers([&](Rectangle& member) {
        SizeWish wish = WishOf(member, axis);
        float length = wish.minimum + (wish.preferred - wish.minimum) * share;
        if (room > 0 && sum.flexible > 0) length += room * wish.flexible / sum.flexible;
        if (room > 0 && stretched > 0 && !member.HasOwnLength(axis)) length += room / float(stretched);
        length = std::min(length, wish.most);
        Put(member, axis, at, length);
        at += length + _spacing[axis];
    });
}

void LineLayout::ArrangeAcross(int axis)
{
    float room = (axis == 0 ? Place().Width() : Place().Height()) - PaddingAlong(axis);
    ForMembers([&](Rectangle& member) {
        SizeWish wish = WishOf(member, axis);
        bool fills = wish.flexible > 0 || (_isStretched[axis] && !member.HasOwnLength(axis));
        // A member that doesn't fill gets at most what it prefers: wishing 20 to 60, it gets 60 of
        // a room of 100, and 20 of a room of 10, where it sticks out.
        float length = fills ? std::max(room, wish.minimum) : std::clamp(room, wish.minimum, wish.preferred);
        length = std::min(length, wish.most);
        Put(member, axis, PaddingBefore(axis) + (room - length) * AlignedBefore(axis), length);
    });
}

void LineLayout::Read(const LayoutNode& settings)
{
    LayoutGroup::Read(settings);
    settings.Read(
        "stretch", _isStretched,
        {{"none", {false, false}}, {"width", {true, false}}, {"height", {false, true}}, {"both", {true, true}}});
}
