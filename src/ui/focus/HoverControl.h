#pragma once
#include "engine/canvas/LayoutNode.h"
#include "ui/focus/HoverSelectable.h"
#include <memory>

// A control that takes part in the focus of its screen. A copy has a focus record of its own.
template <class Control> class HoverControl : public Control {
public:
    HoverControl() = default;
    HoverControl(const HoverControl& original) : Control(original), _focusScale(original._focusScale) {}

    HoverSelectable& hover()
    {
        if (!_hover) {
            _hover = std::make_unique<HoverSelectable>(*this);
            SetUpHover(*_hover);
        }
        return *_hover;
    }

    void Read(const LayoutNode& settings) override
    {
        Control::Read(settings);
        settings.Read("focus-scale", _focusScale);
    }
    void Created() override
    {
        Control::Created();
        hover();
    }
    void Disabled() override // a control that is off never hears that it loses the focus
    {
        if (_hover && _hover->isFocused()) _hover->Reset();
        Control::Disabled();
    }
    void OnSelect(const SelectEvent& event) override
    {
        Control::OnSelect(event);
        hover().SetFocus(true);
    }
    void OnDeselect() override
    {
        Control::OnDeselect();
        hover().SetFocus(false);
    }

protected:
    virtual void SetUpHover(HoverSelectable& hover) { hover.scaleHover = _focusScale; } // when it is new

private:
    std::unique_ptr<HoverSelectable> _hover;
    float _focusScale = 1.18f; // large controls need less
};
