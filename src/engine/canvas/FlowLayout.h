#pragma once
#include "engine/canvas/LayoutGroup.h"

// Members beside each other, and on further lines where the width ends: what stands in a row in a wide window stands in
// a column in a narrow one.
class FlowLayout final : public LayoutGroup {
public:
    SizeWish SizeWished(Axis axis) const override;
    void Arrange(Axis axis) override;

private:
    struct Line {
        std::size_t end; // member behind the last
        float width, height;
    };
    void FindLines() const;
    mutable std::vector<Rectangle*> _members;
    mutable std::vector<Line> _lines;
};
