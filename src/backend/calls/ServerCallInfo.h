#pragma once
#include "core/settings/Config.h"
#include "engine/base/Json.h"
#include "match/state/GameState.h"
#include <functional>
#include <string>

// One call to the backend, from the moment it was made until its caller has heard how it ended.
struct ServerCallInfo {
    using delegateResultRecieved = std::function<void(const Json* payload, int error)>;

    std::string id;   // of the operation
    std::string data; // the body, before it is enciphered
    int64_t time = 0; // Unix seconds by the network clock
    int serverVersion = Config::serverVersion;
    std::string appVersion{GameState::appVersion};
    double waitsSince = 0; // real seconds
    int64_t player = 0;    // who was signed in when it was made
    delegateResultRecieved onResultsRecieved;

    bool IsSessionInit() const { return id == "SessionInit"; }
    bool HasSecret() const; // a password, a mailed code or a platform's token: it is never written down
    void InvokeCallback(const Json* payload, int error); // once
};
