#pragma once
#include "ui/elements/PartFinder.h"

// A page of the settings. What the player changes on it is kept at once, or staged: then it counts and reaches the
// server when the settings are left.
class SettingsPage : public PartFinder {
public:
    virtual void Init() {} // once
    virtual void Open() {} // whenever it is shown

    virtual void InitSettings() {}                                     // what is staged is forgotten
    virtual bool ServerSyncedSettingsChanged() const { return false; } // by the player, since then
    virtual bool IsOutdated() const { return false; }                  // another device has changed them since then
    virtual void ApplySettings() {}                                    // what is staged is stored

    virtual bool CloseModule() { return false; } // its open dialog; false when there is none

    // It has sent the player to another screen, and is shown again on the way back.
    bool OpenedExternalScreen() const { return _openedExternalScreen; }
    void SetOpenedExternalScreen(bool opened) { _openedExternalScreen = opened; }

    static glm::vec4 PlayerGround(); // behind the player's figure, in the colour that the player has chosen

private:
    bool _openedExternalScreen = false;
};
