#pragma once
#include <string>

// The text that programs pass to each other.
class Clipboard {
public:
    static std::string Text();
    static void SetText(const std::string& text);
};
