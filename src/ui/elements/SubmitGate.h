#pragma once
#include "core/device/Platform.h"
#include "ui/screens/UIManager.h"

// On TVs the remote's button acts once while it is held down. Nowhere does a key press what lies under a cut's black.
class SubmitGate {
public:
    static bool IsOpen() { return !UIManager::IsTransitioning() && (!Platform::isTvOS() || UIManager::TvOSInput()); }
    // Nor what an open dialog covers, though it may still have the focus.
    static bool IsOpenTo(const Object& control);
};
