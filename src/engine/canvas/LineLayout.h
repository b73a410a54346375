#pragma once
#include "engine/canvas/LayoutGroup.h"

// Members beside each other (RowLayout) or below each other (ColumnLayout). They get what they prefer; room that is
// left goes to the flexible ones, and where it is short, all give way toward their minimum.
class LineLayout : public LayoutGroup {
public:
    SizeWish SizeWished(Axis axis) const override;
    void Arrange(Axis axis) override;
    void Read(const LayoutNode& settings) override;

protected:
    LineLayout(Axis along, glm::bvec2 stretched) : _along(along), _isStretched(stretched) {}

private:
    void ArrangeAlong(int axis);
    void ArrangeAcross(int axis);
    Axis _along;
    // Members fill the room along an axis even if they aren't flexible; those with a size of their own don't.
    glm::bvec2 _isStretched;
};

class RowLayout final : public LineLayout {
public:
    RowLayout() : LineLayout(Axis::Horizontal, {false, false}) { _alignment = {0, 0.5f}; }
};

// Its members are as wide as itself, unless told otherwise.
class ColumnLayout final : public LineLayout {
public:
    ColumnLayout() : LineLayout(Axis::Vertical, {true, false}) {}
};
