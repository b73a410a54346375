#pragma once
#include <string>
#include <string_view>

// The machine that the program runs on, and the small services of its desktop.
class Device {
public:
    static std::string Model(); // "ThinkPad T14"; empty when unknown
    static std::string Id();    // stands for this machine, without telling what it is called elsewhere

    // A network is there, or the server meant is on this machine.
    static bool IsOnline(const std::string& serverAddress = {});

    static std::string ClipboardText();
    static void SetClipboardText(const std::string& text);
    // Shows a page in the user's browser. Refuses what is neither http or https nor a page of an app store.
    static bool OpenInBrowser(const std::string& address);

    static void KeepDisplayAwake(bool awake);
    static void Vibrate() {} // a desktop can't
};
