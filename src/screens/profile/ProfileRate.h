#pragma once
#include "screens/profile/ProfilePanel.h"

// What somebody won and lost in one kind of match, and the bar between them.
class ProfileRate final : public ProfilePanel {
public:
    void Enter(std::string_view title, int won, int lost);
};
