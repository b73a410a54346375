#pragma once
#include "core/objects/Registered.h"
#include "engine/base/Json.h"
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Where analytics events and the keys of crash reports go. Nowhere, until platform/ registers its own.
class Telemetry : public Registered<Telemetry> {
public:
    using Parameters = std::vector<std::pair<std::string_view, Json>>;             // texts, numbers and flags
    virtual void SendEvent(std::string_view name, const Parameters& parameters) {} // the name of an AnalyticsEvent
    virtual void SetCurrentScreen(std::string_view state, std::string_view screenClass) {}
    virtual void Log(std::string_view line) {} // comes with the next crash report
    virtual void SetCrashKey(std::string_view key, std::string_view value) {}

    virtual void CheckEnabled() {} // somebody else plays now, or nobody: perhaps it may no longer know

    void SendEvent(std::string_view name) { SendEvent(name, Parameters()); }
    void SendEvent(std::string_view name, std::string_view parameter, std::string_view value)
    {
        SendEvent(name, {{parameter, value}});
    }
};
