#pragma once
#include "ui/focus/HoverSelectable.h"
#include <memory>

// A box that can have the focus; what a click does is up to its owner.
class Checkbox final : public Selectable {
public:
    Checkbox() = default;
    Checkbox(const Checkbox& original) : Selectable(original) {}
    void Started() override { _hover = std::make_unique<HoverSelectable>(*this); }

private:
    std::unique_ptr<HoverSelectable> _hover;
};
