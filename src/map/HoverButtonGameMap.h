#pragma once
#include "engine/controls/Button.h"

class Territory;

// Stands for the whole board among the controls of the match screen: while it has the focus, the directions go from
// land to land instead.
class HoverButtonGameMap final : public Button {
public:
    double timeSinceHover() const;
    bool isHovered() const { return IsSelected(); }
    static bool IsFirstMove(); // of the player on turn, in this match

    void Created() override;
    void Step() override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;
    void OnClick(const PointerEvent& event) override;
    void OnSubmit() override;

private:
    void SetNavigationMode(Navigation::Mode mode);
    static bool HoverNear(glm::vec2 place);
    static bool HoverBeside(const Selectable& last);
    void CheckHovered();

    double _timeOpen = 0;
};
