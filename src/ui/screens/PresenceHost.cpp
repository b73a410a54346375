/*
 * Keeps the current host; null brings back the one that does nothing.
 */
#include "ui/screens/PresenceHost.h"

namespace {
PresenceHost nobody;
PresenceHost* host = &nobody;
} // namespace

PresenceHost& PresenceHost::Get()
{
    return *host;
}

void PresenceHost::Set(PresenceHost* newHost)
{
    host = newHost ? newHost : &nobody;
}
