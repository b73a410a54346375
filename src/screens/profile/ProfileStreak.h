#pragma once
#include "screens/profile/ProfilePanel.h"

// How many matches somebody won or lost in a row.
class ProfileStreak final : public ProfilePanel {
public:
    void Enter(int win, int lose);
};
