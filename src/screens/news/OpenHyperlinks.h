#pragma once
#include "engine/base/Event.h"
#include "engine/controls/InputEvents.h"
#include "ui/elements/UIComponent.h"

class Label;

// Opens the links of the text beside it, and tells of clicks on the rest of it.
class OpenHyperlinks final : public UIComponent, public ClickHandler {
public:
    Event<> OnNonLinkClicked;

    void Created() override;
    void OnClick(const PointerEvent& event) override;

private:
    Ref<Label> textComponent;
};
