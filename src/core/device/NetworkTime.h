#pragma once
#include "engine/base/DateTime.h"
#include <cstdint>

// The program's clock, by which everything is compared with the backend and other devices: the time of a time server
// once that has answered, the device's own until then. A wrong device clock does not shift it.
class NetworkTime {
public:
    // Asks the time server in the background: at the start and whenever the window gets the focus.
    static void StartUpdateNetworkTime();
    // The question itself, for up to 3 seconds. Says whether the server's time was obtained.
    static bool UpdateNetworkTime();

    static DateTime UtcNow();
    static DateTime Now();         // in the device's time zone
    static DateTime LocalUtcNow(); // by the device's own clock
    static DateTime LocalNow();

    // The last answer of the server, and the device's time at that moment.
    static DateTime UtcStart();
    static DateTime Start();
    static DateTime LocalUtcStart();
    static DateTime LocalStart();
    static bool HasInitialized();

    static uint32_t SwapEndianness(uint64_t x);

    static void Init(); // as if never asked
};
