#pragma once
#include "platform/services/OutsideService.h"
#include <map>
#include <string>

// Tells which advertisement brought a player, on phones only.
class AppsFlyer : public OutsideService<AppsFlyer> {
public:
    using Texts = std::map<std::string, std::string>;
    // What the kit tells by itself, with the name that it has for that: onConversionDataSuccess, onConversionDataFail,
    // onAppOpenAttribution or onAppOpenAttributionFailure.
    using Callback = std::function<void(std::string_view name, const std::string& text)>;
    virtual void Start(const std::string& devKey, const std::string& appID, Callback told) {} // once
    virtual void SetStopped(bool isStopped) {}
    virtual void SetDebug(bool isOn) {}
    virtual void SetCustomerUserId(const std::string& id) {}
    virtual void SetUninstallToken(const std::string& pushToken) {}
    virtual void SendEvent(const std::string& name, const Texts& parameters) {}
};
