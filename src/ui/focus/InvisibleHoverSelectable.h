#pragma once
#include "ui/focus/HoverSelectable.h"
#include <memory>

// Takes the focus without showing it: a graphic of its own shrinks to nothing meanwhile.
class InvisibleHoverSelectable : public Selectable {
public:
    InvisibleHoverSelectable() = default;
    InvisibleHoverSelectable(const InvisibleHoverSelectable& original) : Selectable(original) {}
    HoverSelectable& hover() { return *_hover; }

    void Created() override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;

private:
    std::unique_ptr<HoverSelectable> _hover;
};
