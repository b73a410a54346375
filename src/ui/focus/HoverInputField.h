#pragma once
#include "engine/controls/TextField.h"
#include "ui/focus/HoverSelectable.h"
#include <memory>

// A text field that takes part in the focus of its screen.
class HoverInputField final : public TextField {
public:
    HoverInputField() = default;
    HoverInputField(const HoverInputField& original) : TextField(original) {}
    HoverSelectable* hover() const { return _hover.get(); } // only on TVs

    void Created() override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;

private:
    std::unique_ptr<HoverSelectable> _hover;
};
