#pragma once
#include <string>

// The match and its options as lines of text, for the battle log.
class GameMatchInfo {
public:
    static std::string ID(); // of its record on the backend; "-" without one
    static std::string Lines();
};
