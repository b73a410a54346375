/*
 * Swaps an element between its wide look and the one its settings give for tall windows. Read
 * fills _tall with only the values that are written. On the way to tall, Show has Now save what is
 * about to change and then applies _tall; on the way back it applies the saved look and forgets
 * it. An empty optional means that the value is left alone, so both directions can go through the
 * same Apply.
 */
#include "ui/elements/TallPlace.h"
#include "engine/canvas/GridLayout.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"

void TallPlace::Read(const LayoutNode& settings)
{
    // T follows from the optional passed in, so a setting is read as its field's type; a missing
    // one leaves the optional empty.
    auto read = [&settings]<class T>(const std::string& name, std::optional<T>& into) {
        T value{};
        if (settings.Read("TallPlace." + name, value)) into = value; // "at" alone is that for wide windows
    };
    read("anchors", _tall.anchors);
    read("pivot", _tall.pivot);
    read("at", _tall.at);
    read("size", _tall.size);
    read("width", _tall.width);
    read("height", _tall.height);
    read("margin", _tall.margin);
    read("scale", _tall.scale);
    if (glm::vec4 sides; settings.Read("TallPlace.padding", sides)) _tall.padding = LayoutGroup::Sides(sides);
    read("spacing", _tall.spacing);
    read("cell", _tall.cell);
    read("columns", _tall.columns);
    read("lines", _tall.lines);
    read("font-size", _tall.fontSize);
    read("align", _tall.alignment); // of a text: 0 is left, 1 right
    read("active", _tall.active);
}

void TallPlace::Show(bool isTall)
{
    // _wide is filled exactly while the tall look is shown, so a repeated call stops here;
    // otherwise a second Show(true) would save the tall look as the wide one.
    if (isTall == _wide.has_value()) return;
    if (isTall) {
        _wide = Now();
        Apply(_tall);
    } else {
        Apply(*std::exchange(_wide, std::nullopt));
    }
}

TallPlace::Look TallPlace::Now() const
{
    Look now;
    const Rectangle& place = Place();
    if (_tall.anchors) now.anchors = glm::vec4(place.LowerAnchor(), place.UpperAnchor());
    if (_tall.pivot) now.pivot = place.Pivot();
    // A margin changes place and size together, so both are saved for it.
    if (_tall.at || _tall.margin) now.at = place.AnchoredPosition();
    if (_tall.size || _tall.width || _tall.height || _tall.margin) {
        now.size = place.SizeDifference();
        // An axis with a length of its own saves the length it prefers, not the one it has now.
        for (int axis : {0, 1}) // the narrow window may have squeezed it already
            if (place.HasOwnLength(axis)) (*now.size)[axis] = LayoutGroup::WishOf(place, axis).preferred;
    }
    now.isFitted = {place.IsFitted(Axis::Horizontal), place.IsFitted(Axis::Vertical)};
    if (_tall.scale) now.scale = Self().LocalScale();
    if (const auto* layout = Self().Get<LayoutGroup>()) {
        now.padding = layout->Padding();
        now.spacing = layout->Spacing();
    }
    if (const auto* grid = Self().Get<GridLayout>()) {
        now.cell = grid->CellSize();
        now.columns = grid->Columns();
        now.lines = grid->Lines();
    }
    if (const auto* label = Self().Get<Label>()) {
        now.fontSize = label->FontSize();
        now.alignment = label->Alignment().x;
    }
    if (_tall.active) now.active = Self().IsActive();
    return now;
}

void TallPlace::Apply(const Look& look)
{
    Rectangle& place = Place();
    if (look.anchors) place.SetAnchors({look.anchors->x, look.anchors->y}, {look.anchors->z, look.anchors->w});
    if (look.pivot) place.SetPivot(*look.pivot);
    if (look.size) place.SetSizeDifference(*look.size);
    if (look.width) place.SetWidth(*look.width);
    if (look.height) place.SetHeight(*look.height);
    // The margin goes before the position: where both are written, "at" has the last word.
    if (look.margin) place.SetMargin(*look.margin);
    if (look.at) place.SetAnchoredPosition(*look.at);
    // Read never sets isFitted, so this acts only on the way back to wide.
    if (look.isFitted[0] || look.isFitted[1]) place.SetFitted(look.isFitted[0], look.isFitted[1]);
    if (look.scale) Self().SetLocalScale({*look.scale, 1});
    if (auto* layout = Self().Get<LayoutGroup>()) {
        if (look.padding) layout->SetPadding(*look.padding);
        if (look.spacing) layout->SetSpacing(*look.spacing);
    }
    if (auto* grid = Self().Get<GridLayout>()) {
        if (look.cell) grid->SetCellSize(*look.cell);
        if (look.columns) grid->SetColumns(*look.columns);
        if (look.lines) grid->SetLines(*look.lines);
    }
    if (auto* label = Self().Get<Label>()) {
        if (look.fontSize) label->SetFontSize(*look.fontSize);
        if (look.alignment) label->SetAlignment({*look.alignment, label->Alignment().y});
    }
    if (look.active) Self().SetActive(*look.active);
}
