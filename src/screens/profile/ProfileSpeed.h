#pragma once
#include "screens/profile/ProfilePanel.h"

// The fastest and the slowest win, by time and by turns.
class ProfileSpeed final : public ProfilePanel {
public:
    void Enter(int fastestTime, int fastestTurn, int slowestTime, int slowestTurn); // seconds
};
