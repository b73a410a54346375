#include "ui/focus/HoverSlider.h"
#include "core/Platform.h"
#include "ui/focus/HoverManager.h"

HoverSelectable& HoverSlider::hover()
{
    if (!_hover) _hover = std::make_unique<HoverSelectable>(*this);
    return *_hover;
}

void HoverSlider::Created()
{
    Slider::Created();
    hover();
    _changed = ValueChanged.Add([this](float) { // the light goes with the handle
        HoverManager* manager = Platform::isTvOS() ? hover().hoverManager() : nullptr;
        if (manager) manager->Glow().Set(hover().selectedGraphic.Get(), nullptr);
    });
}

void HoverSlider::OnSelect(const SelectEvent& event)
{
    Slider::OnSelect(event);
    hover().SetFocus(true);
}

void HoverSlider::OnDeselect()
{
    Slider::OnDeselect();
    hover().SetFocus(false);
}
