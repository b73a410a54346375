#pragma once
#include "ui/elements/UIComponent.h"
#include "ui/screens/OverlayTooltip.h"
#include <string>

class HoverButton;
class Image;

// An info icon that explains an element with a text of the tooltip table.
class Tooltip : public UIComponent {
public:
    std::string id;        // of the text
    Ref<Rectangle> target; // that is explained; else what the icon stands in
    OverlayTooltip::eEdge eEdge = OverlayTooltip::eEdge::automatic;
    Event<> OnOpened;
    std::function<void()> OnClosed; // by the back key too

    void OnClickToolip();
    virtual void OnCloseToolTip(); // its bubble has gone

    void Read(const LayoutNode& settings) override;
    void Created() override;

private:
    void ShowIcon(std::string_view sprite);

    bool _useLightIcon = false;
    Ref<Image> _image;
    Ref<HoverButton> _button;
    EventToken _clicked;
};
