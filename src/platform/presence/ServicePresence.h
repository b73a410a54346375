#pragma once
#include "ui/screens/PresenceHost.h"

// Shows on Steam and Discord what the player does.
class ServicePresence final : public PresenceHost {
public:
    void Show(const Presence& presence) override;
};
