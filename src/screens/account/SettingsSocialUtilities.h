#pragma once
#include "engine/base/Event.h"

// Signs the player out, with what belongs to it: nobody loses an account by accident.
class SettingsSocialUtilities {
public:
    static Event<> NotifyConnectionStateChanged; // the player has signed out

    static void AttemptLogout(); // who couldn't come back is asked for a password first
    static void Logout();
};
