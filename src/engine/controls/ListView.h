#pragma once
#include "engine/controls/ScrollView.h"
#include <vector>

// Tells a list view its rows.
class ListOwner {
public:
    virtual ~ListOwner() = default;
    virtual int RowCount() = 0;
    virtual float RowHeight(int row) = 0;
    virtual void ShowRow(int row, Object& cell) = 0; // the cell has shown another row before
};

// A long list below each other that needs only as many cells as are seen at once: copies of one template, which show
// other rows as they come in. Positions are canvas units from the list's top.
class ListView final : public ScrollView {
public:
    void SetOwner(ListOwner* owner) { _owner = owner; } // must outlive the list, or take itself away
    void SetTemplate(Object* cell) { _template = cell; }
    void Reload(); // rows, heights and contents; also inside the event of a row, and twice in one call
    float Position() const;
    void SetPosition(float position);
    Object* CellOf(int row) const; // none while it isn't seen

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void RectChanged() override { ShowCells(false); }

protected:
    void ContentMoved() override { ShowCells(false); }

private:
    struct Cell {
        Ref<Object> object;
        int row = -1;
    };
    void ShowCells(bool anew);
    Cell& FreeCell();

    Fresh<ListOwner*> _owner;
    Ref<Object> _template;
    Fresh<std::vector<Cell>> _cells;
    Fresh<std::vector<float>> _tops; // of each row, and of the end
    float _spacing = 0;
};
