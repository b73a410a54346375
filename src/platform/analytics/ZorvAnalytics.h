#pragma once
#include "backend/ZorvModule.h"
#include "core/device/Telemetry.h"
#include "match/host/MatchAnalytics.h"

// Hands on what players do, and what crash reports should know, to the services that count it. A desktop has none:
// there all of it ends here.
class ZorvAnalytics final : public ZorvModule, public Telemetry, public MatchAnalytics {
public:
    using Telemetry::SendEvent;
    bool IsAvailable() const override { return IsFirebaseAvailable() || IsAppsFlyerAvailable(); }
    static bool IsFirebaseAvailable();
    static bool IsAppsFlyerAvailable();

    void SendEvent(std::string_view name, const Telemetry::Parameters& parameters) override;
    void SetCurrentScreen(std::string_view state, std::string_view screenClass) override;
    void Log(std::string_view line) override;
    void SetCrashKey(std::string_view key, std::string_view value) override;

    void SendEvent(std::string_view name) override { SendEvent(name, Telemetry::Parameters()); }
    void SendEvent(std::string_view name, const MatchAnalytics::Parameters& parameters) override;
    void SendBattle(const Battle& battle) override;

    void CheckEnabled() override;
    void Initialize() override { CheckEnabled(); }
    void OnUserData(const Json& reply) override { CheckEnabled(); }
};
