#pragma once
#include <string_view>

// An achievement and how far it has to be brought.
class DAchievements {
public:
    std::string_view id;
    int valueToUnlock = 0;
    std::string_view idGooglePlay, idGameCenter, idSteam; // its names there
};
