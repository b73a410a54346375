#include "engine/canvas/LayoutGroup.h"
#include "engine/canvas/LayoutNode.h"
#include <algorithm>

// A size that was set by hand counts before what the contents wish.
SizeWish LayoutGroup::WishOf(const Rectangle& member, int axis)
{
    SizeWish wish = member.Wish(Axis(axis));
    if (member.HasOwnLength(axis) && member._preferred[axis] < 0) {
        wish.minimum = wish.preferred = member._given[axis];
        wish.flexible = std::max(member._flexible[axis], 0.0f); // its own, not that of its contents
    }
    return wish;
}

void LayoutGroup::Read(const LayoutNode& settings)
{
    glm::vec4 padding;
    if (settings.Read("padding", padding)) {
        _padding = Sides(padding);
        if (glm::vec4(_padding.left, _padding.top, _padding.right, _padding.bottom) != padding)
            settings.Fail("padding must be whole numbers");
    }
    settings.Read("spacing", _spacing);
    settings.ReadAlignment("align", _alignment);
}
