/*
 * Five independent interfaces to Firebase: the dependency check, crash reports, remote settings,
 * statistics and push messages. Their base classes swallow what they are sent and answer requests
 * with failure or empty values, so the game can call them on platforms without Firebase.
 */
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Json.h"
#include "platform/services/OutsideService.h"
#include <exception>
#include <map>
#include <string>

// The five services of Firebase, on phones only.

class FirebaseApp : public OutsideService<FirebaseApp> {
public:
    // Unchecked lies outside the results of the check, so that a status can start with it before
    // there is an answer.
    enum class DependencyStatus {
        Unchecked = -1,
        Available = 0,
        UnavailableDisabled = 1,
        UnavailableInvalid = 2,
        UnavilableMissing = 3,
        UnavailablePermission = 4,
        UnavailableUpdaterequired = 5,
        UnavailableUpdating = 6,
        UnavailableOther = 7,
    };
    // From any thread.
    virtual void CheckAndFixDependencies(bool isLogging, std::function<void(DependencyStatus)> done)
    {
        // This is a definite answer and not Unchecked, so whoever waits for the check can go on.
        done(DependencyStatus::UnavilableMissing);
    }
    virtual void Dispose() {}
};

class FirebaseCrashlytics : public OutsideService<FirebaseCrashlytics> {
public:
    virtual void SetCollectionEnabled(bool isOn) {}
    virtual void SetUserId(const std::string& id) {}
    virtual void SetCustomKey(std::string_view key, std::string_view value) {}
    virtual void Log(std::string_view message) {}
    // Taken by reference, because a copy as std::exception would cut off the derived type and its
    // text.
    virtual void LogException(const std::exception& exception) {} // one that was caught
};

class FirebaseRemoteConfig : public OutsideService<FirebaseRemoteConfig> {
public:
    using Texts = std::map<std::string, std::string>;
    virtual void SetDefaults(const Texts& values) {}
    // Fetching alone changes nothing in force; Activate has to follow.
    virtual void Fetch(Answer done) { Refuse(done); }     // from any thread
    virtual void Activate() {}                            // what was fetched
    // Empty here even after SetDefaults, which keeps nothing in this class. Readers need a
    // fallback of their own for a missing key.
    virtual Texts Values() const { return {}; }           // in force
    virtual DateTime LastFetchTime() const { return {}; } // that went well; UTC
};

class FirebaseAnalytics : public OutsideService<FirebaseAnalytics> {
public:
    virtual void SetCollectionEnabled(bool isOn) {}
    virtual void SetPersonalizesAds(bool isOn) {} // advertising may use the events
    virtual void SetUserId(const std::string& id) {}
    virtual void SetUserProperty(std::string_view name, const std::string& value) {}
    virtual void ResetAnalyticsData() {}
    virtual void LogEvent(std::string_view name, const Json::Object& parameters) {}
};

class FirebaseMessaging : public OutsideService<FirebaseMessaging> {
public:
    // Neither function is ever called here, so nothing may wait for a token.
    virtual void Subscribe(std::function<void(const std::string& token)> onToken,
                           std::function<void(const Json& data)> onMessage)
    {
    }
    virtual void SetTokenRegistrationOnInit(bool isOn) {}
};
