/*
 * Three separate interfaces to Facebook: the phone kit, and the cloud clients for Android and
 * Windows. Each base class reports that it isn't started and nobody is logged in, and finishes
 * each request that takes a callback at once, so callers go on without a special case.
 */
#pragma once
#include "platform/services/OutsideService.h"
#include <string>
#include <vector>

// Facebook's kit for phones.
class FacebookSdk : public OutsideService<FacebookSdk> {
public:
    virtual bool IsInitialized() const { return false; }
    // The callback carries no result and is called without a test for an empty one, unlike in
    // Refuse, so it has to be given.
    virtual void Init(std::function<void()> answered) { answered(); } // then IsInitialized tells
    virtual void ActivateApp() {}
    virtual bool IsLoggedIn() const { return false; }
    // It also answers after a failure; IsLoggedIn and AccessToken show how it went.
    virtual void LogIn(const std::vector<std::string_view>& permissions, std::function<void()> answered) { answered(); }
    virtual void LogOut() {}
    virtual std::string AccessToken() const { return {}; }
    virtual std::vector<std::string> Permissions() const { return {}; }
    virtual void SetTracking(bool isOn) {} // events, advertiser id and its tracking
    virtual void SetDataProcessingOptions(const std::vector<std::string_view>& options, int country, int state) {}
};

// Its cloud store on Android, which starts in two steps.
class FacebookCloudAndroidSocial : public OutsideService<FacebookCloudAndroidSocial> {
public:
    virtual bool IsSDKInitialized() const { return false; }
    // InitCloud is the second step, with its own answer and its own state to ask for.
    virtual void InitSDK(Answer done) { Refuse(done); }
    virtual bool IsCloudInitialized() const { return false; }
    virtual void InitCloud(Answer done) { Refuse(done); }
    virtual bool IsLoggedIn() const { return false; }
    virtual void LogIn(Answer done) { Refuse(done); }
    virtual void LogOut() {}
    virtual std::string AccessToken() const { return {}; }
    virtual bool HasPermission(std::string_view permission) const { return false; }
};

// And on Windows.
class FacebookCloudWindowsSocial : public OutsideService<FacebookCloudWindowsSocial> {
public:
    enum class ConnectionState { Uninitialized = 0, Initialized = 1, LoggedIn = 2, LoggingIn = 3 };
    virtual ConnectionState State() const { return ConnectionState::Uninitialized; }
    // A client that is still logging in counts as initialized but not as logged in: LoggingIn
    // gives true here and false from IsLoggedIn.
    bool IsInitialized() const { return State() != ConnectionState::Uninitialized; }
    virtual void Init(Answer done) { Refuse(done); }
    virtual void Uninitialize() {}
    bool IsLoggedIn() const { return State() == ConnectionState::LoggedIn; }
    virtual std::string AccessToken() const { return {}; }
    virtual bool HasUserData() const { return false; } // of the player there
    virtual void Login(Answer done) { Refuse(done); }
    virtual void Logout() {}
    virtual void Update() {} // in every frame
};
