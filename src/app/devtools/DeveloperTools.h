#pragma once
#include <string>

// The console that F12 opens in development builds, and the commands that it knows.
class DeveloperTools {
public:
    static constexpr const char* InGameConsoleAddressable = "Development/InGameConsole";
    static constexpr const char* FpsMonitorZorv = "Development/FrameRate";

    static void Init();

    static void ShowConsole(bool show);
    static bool IsConsoleOpen();
    static void SetFpsMonitorOnScreen(bool onscreen);
    static void SetMSAA(int msaaLevel);
    static void ConsoleMemoryBot(const std::string& value); // start, stop, fast or slow
    static void MemoryBotRun();                             // one at most
    static void MemoryBotStop();
    static void WhatScreen();
    static void WhatOverlay();
};
