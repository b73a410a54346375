#pragma once
#include "ui/focus/InvisibleHoverSelectable.h"

// On TVs: stands for the whole leaderboard, left of its rows. Up and down move it five players on, and the list
// follows. What shows that it has the focus is named by the layout.
class HoverLeaderboardSelect final : public InvisibleHoverSelectable {
public:
    void ResetPosition();

    void Read(const LayoutNode& settings) override;
    void Started() override;
    void Step() override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;
    void OnMove(Direction direction) override;

private:
    void MoveSelection(int direction);

    Ref<Object> _sign;
    int currentIndex = 0;
};
