#pragma once

// Leads the player into online matches and out of them, and back into one whose line broke.
class OnlineMatchScreens {
public:
    static void Listen(); // once, after NetworkZorv::Initialize
};
