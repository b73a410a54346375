#pragma once
#include <map>
#include <string>

// Which advertisement brought the player, and what came of it. Only of players who are signed in and older than 15.
class AppsFlyerManager {
public:
    static void Init(); // after whatever changes who plays
    static bool IsAvailable() { return _isAvailable; }
    static void SendEvent(std::string_view eventName, const std::map<std::string, std::string>& parameters);
    static void Dispose(); // a new run begins with nothing started

private:
    static inline bool _isInitialized = false, _isAvailable = false;
};
