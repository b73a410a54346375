#pragma once
#include "engine/controls/Selectable.h"
#include "ui/focus/HoverSelectable.h"
#include <memory>

class MapViewerBaseModule;

// Gives the focus of a TV's remote to the cards of the map viewer: up and down go through the list.
class HoverMapSelect final : public Selectable, public SubmitHandler {
public:
    HoverMapSelect() = default;
    HoverMapSelect(const HoverMapSelect& original) : Selectable(original) {}
    void SetMapViewer(MapViewerBaseModule& viewer);
    void GetGraphicForSelection(); // the card that is shown now has the focus look

    void Created() override;
    void Started() override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;
    void OnMove(Direction direction) override;
    void OnSubmit() override;

private:
    std::unique_ptr<HoverSelectable> hover;
    Ref<MapViewerBaseModule> mapViewer;
};
