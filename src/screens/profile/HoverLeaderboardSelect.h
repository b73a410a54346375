#pragma once
#include "ui/focus/InvisibleHoverSelectable.h"

// On TVs: stands for the whole leaderboard. Up and down move it five players on, and the list follows.
class HoverLeaderboardSelect final : public InvisibleHoverSelectable {
public:
    void ResetPosition();

    void Started() override;
    void OnMove(Direction direction) override;

private:
    void MoveSelection(int direction);

    int currentIndex = 0;
};
