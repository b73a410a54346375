#pragma once
#include "screens/profile/ProfilePanel.h"
#include <array>

// How often each face of the dice came up.
class ProfileDice final : public ProfilePanel {
public:
    void Enter(const std::array<float, 6>& percentages); // shares of all dice, from the one to the six
};
