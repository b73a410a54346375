/*
 * Puts members into cells of one size, row by row. ColumnsNow settles the columns, and the size
 * wish and Arrange derive the rest from them. Fixed lines win over fixed columns; without either
 * the present width decides, so it must be settled before rows are counted.
 */
#include "engine/canvas/GridLayout.h"
#include "engine/canvas/LayoutNode.h"

int GridLayout::MemberCount() const
{
    int count = 0;
    ForMembers([&](const Rectangle&) { ++count; });
    return count;
}

int GridLayout::ColumnsNow() const
{
    // Rounded up: 7 members on 3 lines need (7 + 2) / 3 = 3 columns. At least 1, as others divide
    // by it.
    if (_lines > 0) return std::max((MemberCount() + _lines - 1) / _lines, 1);
    if (_columns > 0) return _columns;
    float room = Place().Width() - PaddingAlong(0) + _spacing.x;
    // The room got one spacing more because the last cell has none behind it: (320 + 10) / (100 +
    // 10) gives 3 columns.
    return std::max(int((room + 0.01f) / std::max(_cell.x + _spacing.x, 1.0f)), 1);
}

SizeWish GridLayout::SizeWished(Axis along) const
{
    int axis = int(along), count = MemberCount();
    auto length = [&](int cells) {
        return PaddingAlong(axis) + float(cells) * _cell[axis] + float(std::max(cells - 1, 0)) * _spacing[axis];
    };
    if (along == Axis::Horizontal) {
        if (_columns > 0 || _lines > 0) return {length(ColumnsNow()), length(ColumnsNow()), 0};
        // Prefers about a square: 10 members wish for 4 columns.
        return {length(std::min(count, 1)), length(int(std::ceil(std::sqrt(float(count))))), 0};
    }
    int columns = ColumnsNow(), rows = (count + columns - 1) / columns;
    return {length(rows), length(rows), 0};
}

void GridLayout::Arrange(Axis along)
{
    int axis = int(along), columns = ColumnsNow(), count = MemberCount();
    // With fewer members than columns only the cells in use are aligned.
    int lines = axis == 0 ? std::min(columns, std::max(count, 1)) : (count + columns - 1) / columns;
    float room = (axis == 0 ? Place().Width() : Place().Height()) - PaddingAlong(axis);
    float cell = _cell[axis];
    int shares = axis == 0 ? columns : std::max(lines, 1);
    // Three columns in a room of 320 with a spacing of 10 get (320 - 20) / 3 = 100 each.
    if (cell <= 0) cell = (room - float(shares - 1) * _spacing[axis]) / float(shares);
    float used = float(lines) * cell + float(std::max(lines - 1, 0)) * _spacing[axis];
    float start = PaddingBefore(axis) + (room - used) * AlignedBefore(axis);
    int number = 0;
    ForMembers([&](Rectangle& member) {
        int line = axis == 0 ? number % columns : number / columns;
        Put(member, axis, start + float(line) * (cell + _spacing[axis]), cell);
        ++number;
    });
}

void GridLayout::Read(const LayoutNode& settings)
{
    LayoutGroup::Read(settings);
    settings.Read("cell", _cell);
    settings.Read("columns", _columns);
    settings.Read("lines", _lines);
}
