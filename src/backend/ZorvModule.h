#pragma once
#include <span>

class Json;

// A service of the hub. Zorv sets it up once, steps it in every frame and puts it back when another player signs in.
class ZorvModule {
public:
    virtual ~ZorvModule() = default;
    virtual void Initialize(); // loads what it keeps, if somebody is signed in
    virtual void Update() {}
    virtual void Reset() { ClearPrefs(); }
    virtual void OnUserData(const Json& reply) {} // the backend has told about the player
    virtual void OnLogout() {}                    // the player signs out; Reset follows

    virtual void LoadPrefs() {}
    virtual void SavePrefs() {}
    virtual void ClearPrefs() {}

    // One that fails is logged by its name and doesn't stop the others.
    static void Each(std::span<ZorvModule* const> modules, void (ZorvModule::*step)());
};
