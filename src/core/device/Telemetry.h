#pragma once
#include <string_view>

// Where analytics events and the keys of crash reports go. Nowhere, until platform/ registers its own.
class Telemetry {
public:
    virtual ~Telemetry() = default;
    virtual void SendEvent(std::string_view name) {} // the name of an AnalyticsEvent
    virtual void SendEvent(std::string_view name, std::string_view parameter, std::string_view value) {}
    virtual void SetCurrentScreen(std::string_view state, std::string_view screenClass) {}
    virtual void Log(std::string_view line) {} // comes with the next crash report
    virtual void SetCrashKey(std::string_view key, std::string_view value) {}

    static Telemetry& Get();
    static void Set(Telemetry* telemetry); // none gives back the one that does nothing
};
