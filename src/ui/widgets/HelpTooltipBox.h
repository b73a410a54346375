#pragma once
#include "ui/widgets/TooltipBox.h"
#include <string>

class HoverButton;

// A button that explains something with a bubble beside it.
class HelpTooltipBox final : public UIComponent {
public:
    void SetCopy(std::string_view copyID) { _copyID = copyID; } // of the table of bubble texts
    void OnButtonClick();

    void Read(const LayoutNode& settings) override;
    void Created() override;

private:
    TooltipBox::Direction _direction = TooltipBox::Direction::Up, _expandDirection = TooltipBox::Direction::Center;
    float _width = 400, _offset = 30;
    std::string _copyID;
    Ref<HoverButton> _button;
    EventToken _clicked;
};
