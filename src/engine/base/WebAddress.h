#pragma once
#include <string>

// What must be known of a web address before it is used.
struct WebAddress {
    explicit WebAddress(const std::string& text);
    bool isWeb = false;   // well formed, and http or https
    bool isStore = false; // a page in the app store of a phone or TV
    bool isEncrypted = false;
    std::string host; // in lower case
    int port = 0;     // also when the address leaves it out
    bool IsOnThisMachine() const;
};
