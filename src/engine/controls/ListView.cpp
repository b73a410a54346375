/*
 * Shows rows of differing heights with a few recycled cells. Reload asks the owner for the heights
 * and sums them up in _tops; ShowCells then finds the rows in view there and has the owner fill a
 * cell for them. Scrolling and resizing only run ShowCells, so nothing appears before the first
 * Reload.
 */
#include "engine/controls/ListView.h"
#include "engine/canvas/LayoutNode.h"
#include <algorithm>

void ListView::Read(const LayoutNode& settings)
{
    ScrollView::Read(settings);
    // After the base class has read "scrolls", which this overrides.
    SetDirections(false, true);
    settings.Read("spacing", _spacing);
    settings.Link("template", _template);
}

void ListView::Created()
{
    if (!Content()) {
        Rectangle& content = Object::New("content", &Self()).Add<Rectangle>();
        // Hung from the top by its upper edge, so that the anchored y equals the distance
        // scrolled.
        content.SetAnchors({0, 1}, {1, 1});
        content.SetPivot({0.5f, 1});
        SetContent(&content);
    }
    if (_template) _template->SetActive(false);
}

void ListView::Reload()
{
    _tops->clear();
    float top = 0;
    int count = *_owner ? (*_owner)->RowCount() : 0;
    for (int row = 0; row < count; ++row) {
        _tops->push_back(top);
        top += (*_owner)->RowHeight(row) + _spacing;
    }
    // The end, without the spacing after the last row: heights 40 and 60 with spacing 10 give 0,
    // 50, 110. Without rows it is 0.
    _tops->push_back(std::max(top - _spacing, 0.0f));
    if (!Content()) return;
    Content()->SetHeight(_tops->back());
    float last = std::max(_tops->back() - Place().Height(), 0.0f);
    if (Position() > last) Content()->SetAnchoredY(last);
    ShowCells(true);
}

float ListView::Position() const
{
    return Content() ? Content()->AnchoredPosition().y : 0;
}

void ListView::SetPosition(float position)
{
    if (!Content()) return;
    Stop();
    Content()->SetAnchoredY(std::clamp(position, 0.0f, std::max(Content()->Height() - Place().Height(), 0.0f)));
    ShowCells(false);
}

Object* ListView::CellOf(int row) const
{
    for (const Cell& cell : *_cells)
        if (cell.row == row) return cell.object.Get();
    return nullptr;
}

// Needs template and content. The reference holds only until another cell is added.
ListView::Cell& ListView::FreeCell()
{
    for (Cell& cell : *_cells)
        if (cell.row < 0 && cell.object) return cell;
    Object& made = _template->Clone(&Content()->Self());
    Rectangle& place = *made.OwnRectangle();
    place.SetAnchors({0, 1}, {1, 1});
    place.SetPivot({0.5f, 1});
    place.SetSizeDifference({0, place.SizeDifference().y});
    _cells->push_back({made, -1});
    return _cells->back();
}

void ListView::ShowCells(bool anew)
{
    if (!*_owner || !_template || !Content() || _tops->empty()) return;
    float from = Position(), to = from + Place().Height();
    int count = int(_tops->size()) - 1;
    auto isSeen = [&](int row) { return row < count && (*_tops)[row + 1] > from && (*_tops)[row] < to; };
    // Cells are given up before new rows look for one, but switched off only at the end, so a
    // reused cell stays active throughout.
    for (Cell& cell : *_cells)
        if (cell.row >= 0 && !isSeen(cell.row)) cell.row = -1;
    // The last row starting at or above the upper edge: with tops 0, 50, 110 and position 60 it is
    // row 1. Pulled above the top it would be -1, hence the max below.
    int first = int(std::upper_bound(_tops->begin(), _tops->end(), from) - _tops->begin()) - 1;
    for (int row = std::max(first, 0); row < count && (*_tops)[row] < to; ++row) {
        Object* known = CellOf(row);
        if (known && !anew) continue;
        Cell& cell = known ? *std::find_if(_cells->begin(), _cells->end(), [&](Cell& one) { return one.row == row; })
                           : FreeCell();
        cell.row = row;
        Object& object = *cell.object;
        Rectangle& place = *object.OwnRectangle();
        place.SetHeight((*_tops)[row + 1] - (*_tops)[row] - (row + 1 < count ? _spacing : 0));
        place.SetAnchoredPosition({0, -(*_tops)[row]});
        object.SetActive(true);
        (*_owner)->ShowRow(row, object);
        if (_tops->empty() || count != int(_tops->size()) - 1) return; // it was reloaded meanwhile
    }
    for (Cell& cell : *_cells)
        if (cell.row < 0 && cell.object) cell.object->SetActive(false);
}
