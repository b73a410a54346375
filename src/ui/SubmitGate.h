#pragma once
#include "core/Platform.h"
#include "ui/UIManager.h"

// On TVs the remote's button acts once while it is held down.
class SubmitGate {
public:
    static bool IsOpen() { return !Platform::isTvOS() || UIManager::TvOSInput(); }
};
