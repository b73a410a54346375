#pragma once
#include <exception>
#include <string_view>

// Reports of crashes, with what the program wrote down before. Only of adults who are signed in.
class FirebaseCrashlyticsManager {
public:
    static void CheckEnabled(); // after whatever changes who plays
    static void SetCustomKey(std::string_view key, std::string_view value);
    static void Log(std::string_view message);
    static void LogException(const std::exception& exception);

private:
    static inline bool _enabled = false;
};
