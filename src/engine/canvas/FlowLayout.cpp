/*
 * Sets members side by side and breaks to a further line where the width ends. FindLines splits
 * them by the present width, and both the wished height and Arrange build on its lines, so the
 * width has to be settled before the height is asked for.
 */
#include "engine/canvas/FlowLayout.h"
#include <algorithm>

void FlowLayout::FindLines() const
{
    _members.clear();
    _lines.clear();
    ForMembers([this](Rectangle& member) { _members.push_back(&member); });
    float room = Place().Width() - PaddingAlong(0);
    for (std::size_t i = 0; i < _members.size(); ++i) {
        float width = std::min(WishOf(*_members[i], 0).preferred, room);
        // With room for 300 and a spacing of 10, two members of 140 take 290; a third would need
        // 440 and opens a new line. The small allowance keeps rounding from breaking a line that
        // just fits.
        if (_lines.empty() || _lines.back().width + _spacing.x + width > room + 0.05f) _lines.push_back({i, 0, 0});
        Line& line = _lines.back();
        line.width += (line.width > 0 ? _spacing.x : 0) + width;
        line.end = i + 1;
    }
}

SizeWish FlowLayout::SizeWished(Axis axis) const
{
    float sum = 0, widest = 0;
    if (axis == Axis::Horizontal) {
        ForMembers([&](const Rectangle& member) {
            SizeWish wish = WishOf(member, 0);
            widest = std::max(widest, wish.minimum);
            sum += (sum > 0 ? _spacing.x : 0) + wish.preferred;
        });
        // At the least the widest member must fit, as the others can move to further lines;
        // preferred is all of them in one line.
        return {widest + PaddingAlong(0), sum + PaddingAlong(0), 0};
    }
    FindLines();
    std::size_t next = 0;
    for (const Line& line : _lines) {
        float height = 0;
        for (; next < line.end; ++next) height = std::max(height, WishOf(*_members[next], 1).preferred);
        sum += (&line == &_lines.front() ? 0 : _spacing.y) + height;
    }
    return {sum + PaddingAlong(1), sum + PaddingAlong(1), 0};
}

void FlowLayout::Arrange(Axis along)
{
    FindLines();
    float room = Place().Width() - PaddingAlong(0);
    // SizeWished fills _lines and _members again, so it has to be called before the loop below
    // walks through them.
    float free = along == Axis::Vertical ? Place().Height() - SizeWished(along).preferred : 0;
    float top = PaddingBefore(1) + std::max(free, 0.0f) * AlignedBefore(1);
    std::size_t next = 0;
    for (const Line& line : _lines) {
        float left = PaddingBefore(0) + (room - line.width) * AlignedBefore(0), height = 0;
        std::size_t first = next;
        for (; next < line.end; ++next) {
            Rectangle& member = *_members[next];
            if (along == Axis::Vertical) {
                // The height of the line must be known before any member can be aligned in it, so
                // they are put in a second pass.
                height = std::max(height, WishOf(member, 1).preferred);
                continue;
            }
            float width = std::min(WishOf(member, 0).preferred, room);
            Put(member, 0, left, width);
            left += width + _spacing.x;
        }
        if (along == Axis::Horizontal) continue;
        for (std::size_t i = first; i < line.end; ++i) {
            float own = WishOf(*_members[i], 1).preferred;
            // A member 20 high in a line of 50, aligned by a half, starts 15 below the line's top.
            Put(*_members[i], 1, top + (height - own) * AlignedBefore(1), own);
        }
        top += height + _spacing.y;
    }
}
