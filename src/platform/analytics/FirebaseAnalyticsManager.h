#pragma once
#include "engine/base/Json.h"
#include <string_view>

// What players do, in numbers. Only of those who are signed in and older than 15.
class FirebaseAnalyticsManager {
public:
    static bool IsInitialized(); // events are taken
    static void CheckEnabled();  // after whatever changes who plays
    static void SetUserProperty(std::string_view name, const std::string& value);
    static void SetCurrentScreen(std::string_view state, std::string_view className);
    static void LogEvent(std::string_view eventName, const Json::Object& parameters);

private:
    static void SetUserProperties();
    static inline bool _isInitialized = false;
};
