#pragma once
#include "ui/focus/HoverButton.h"

// A tab: its background shows whether it is the chosen one. Its owner chooses.
class NavigationTab final : public UIComponent {
public:
    Event<> OnClick;

    void Select() { Show(true); }
    void Deselect() { Show(false); }
    bool IsSelected() const { return _isSelected; }

    void Read(const LayoutNode& settings) override;
    void Created() override;

private:
    void Show(bool selected);

    Ref<HoverButton> _button;
    Ref<Graphic> _background;
    std::string _activeLook, _inactiveLook; // sprites, or shapes of the style sheet; either may be missing
    std::string _activeColor;               // of its title
    bool _isSelected = false;
    EventToken _clicked;
};
