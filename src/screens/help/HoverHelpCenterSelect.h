#pragma once
#include "ui/focus/InvisibleHoverSelectable.h"

// On TVs: stands for a long page of help. Up and down move it over the page, which follows.
class HoverHelpCenterSelect final : public InvisibleHoverSelectable {
public:
    void ResetPosition(); // when a page has been loaded

    void Started() override;
    void OnMove(Direction direction) override;

private:
    void MoveSelection(int direction);
};
