#pragma once
#include "platform/services/FacebookServices.h"
#include <string>
#include <vector>

// The player's session with Facebook on phones and tablets.
class FacebookSocial {
public:
    using Answer = FacebookSdk::Answer;
    enum class ConnectionState { Uninitialized = 0, Initializing = 1, Initialized = 2, LoggingIn = 3, LoggedIn = 4 };

    ConnectionState State() const { return _state; }
    bool IsInitialized() const { return _state >= ConnectionState::Initialized; }
    bool IsLoggedIn() const { return _state == ConnectionState::LoggedIn; }
    const std::string& AccessToken() const { return _accessToken; }
    bool HasPermission(std::string_view permission) const;

    void Init(Answer onInit); // once; says no afterwards
    void LogIn(Answer onLoggedIn);
    void LogOut();

private:
    static void UpdateTracking(); // only of players who are old enough and have agreed

    ConnectionState _state = ConnectionState::Uninitialized;
    std::string _accessToken;
    std::vector<std::string> _permissions;
};
