/*
 * On TVs, puts the glow on the slider's graphic again at each change of its value, through its
 * screen's manager.
 */
#include "ui/focus/HoverSlider.h"
#include "core/device/Platform.h"
#include "ui/focus/HoverManager.h"

void HoverSlider::Created()
{
    HoverControl::Created();
    _changed = ValueChanged.Add([this](float) { // the light goes with the handle
        HoverManager* manager = Platform::isTvOS() ? hover().hoverManager() : nullptr;
        if (manager) manager->Glow().Set(hover().selectedGraphic.Get(), nullptr);
    });
}
