#pragma once
#include <string>
#include <vector>

// What options of the command line can name.
class Names {
public:
    static std::vector<std::string> Maps(); // whose boards are there
    static std::vector<std::string> Scenes();
    static std::vector<std::string> Languages();

    // Ends the program with one line that lists them when the option names none of these.
    static void Check(const std::string& option, const std::vector<std::string>& known);
};
