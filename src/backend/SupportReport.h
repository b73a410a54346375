#pragma once
#include <string>

// What the makers need to know of the program, the machine and the settings when a player reports a problem.
class SupportReport {
public:
    static std::string Write(); // as JSON that people read
};
