#pragma once
#include <string>

// What was copied, on this device.
class Clipboard {
public:
    static void SetText(const std::string& text);
    static std::string GetText();
};
