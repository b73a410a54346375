#pragma once
#include "engine/base/HttpRequest.h"
#include "engine/base/Json.h"
#include "engine/scene/Component.h"
#include <cstdint>
#include <memory>
#include <optional>

// Asks Steam's shop what it tells of a game. Each is there for one question, and goes with its answer.
class SteamWebAPI final : public Component {
public:
    using AppDetailsDelegate = std::function<void(uint32_t appId, bool success, const Json& appData)>;
    static inline std::string API_BASE = "https://store.steampowered.com/api";
    static constexpr std::string_view API_APPDETAILS = "/appdetails?appids=";

    static SteamWebAPI& CreateNew(const std::string& name);                           // on an object of that name
    void CallAppDetails(uint32_t appId, AppDetailsDelegate callback, double timeout); // no while another one goes on
    void AbortCall();
    void Step() override;

    // What the shop's answer holds about it, or none.
    static std::optional<Json> ReadAppDetails(uint32_t appId, const std::string& answer);

private:
    void Finish(const std::optional<Json>& appData);

    uint32_t _appDetailsAppId = 0;
    AppDetailsDelegate _appDetailsCallback;
    std::shared_ptr<HttpRequest> _webRequest; // the running one
};
