#pragma once
#include "engine/canvas/LayoutGroup.h"

// Members in cells of one size, row by row from the upper left.
class GridLayout final : public LayoutGroup {
public:
    glm::vec2 CellSize() const { return _cell; }
    void SetCellSize(glm::vec2 size) { Change(_cell, size); } // 0: columns or rows share the room
    int Columns() const { return _columns; }
    void SetColumns(int columns) { Change(_columns, columns); } // 0: as many as fit
    int Lines() const { return _lines; }
    void SetLines(int lines) { Change(_lines, lines); } // all members share so many lines; 0: as many as columns leave

    SizeWish SizeWished(Axis axis) const override;
    void Arrange(Axis axis) override;
    void Read(const LayoutNode& settings) override;

private:
    int ColumnsNow() const;
    int MemberCount() const;
    glm::vec2 _cell{100};
    int _columns = 0, _lines = 0;
};
