#pragma once
#include "ui/screens/PresenceHost.h"

// What friends see of somebody who plays or watches a match.
Presence GetGamePresence();
