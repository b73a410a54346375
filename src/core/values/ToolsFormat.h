#pragma once
#include <string>

class ToolsFormat {
public:
    static std::string FormatTime(float seconds); // "01:01:49": minutes, seconds, and a last field from 0 to 98
    static std::string MakeDigits(int value, int numDigits); // zeros in front, a minus sign counts
};
