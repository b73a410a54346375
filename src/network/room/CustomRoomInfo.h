#pragma once
#include "network/RelayClient.h"

// A room that the browser shows, also for a while after it has gone.
struct CustomRoomInfo {
    bool isAvailable = false; // still in the lobby's list
    RelayListing roomInfo;
};
