#pragma once
#include <cstdint>

// Makes the window's entry in the task bar flash. False, and nothing happens, without a desktop window. The desktop
// decides how often and how fast.
class FlashWindow {
public:
    static constexpr uint32_t noLimit = 0xFFFFFFFF;
    static bool FlashUntilFocused(uint32_t count = noLimit, uint32_t timeout = 0);
    static bool FlashUntilStopped(uint32_t count = noLimit, uint32_t timeout = 0);
    static bool Stop();
};
