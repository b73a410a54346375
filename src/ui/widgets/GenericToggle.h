#pragma once
#include "ui/focus/HoverToggle.h"
#include <string>

// The standard switch: its handle slides over, and it loses its colour when it is off.
class GenericToggle : public UIComponent {
public:
    Event<bool> OnToggled;

    bool IsOn() const { return _hoverToggle->IsOn(); }
    void SetOn(bool on); // tells if that changes it
    HoverToggle* Toggle() const { return _hoverToggle.Get(); }

    void Toggled(bool on);
    void SetPosition(); // at once
    void SetMaterial();

    void Read(const LayoutNode& settings) override;
    void Created() override;

private:
    glm::vec2 PositionOf(bool on) const;

    Ref<HoverToggle> _hoverToggle;
    Ref<Graphic> _handle, _background;
    std::string _onShape, _offShape; // of a drawn background; without the second it turns grey
    Tween _slide;
    EventToken _changed;
};
