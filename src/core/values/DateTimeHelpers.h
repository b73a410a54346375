#pragma once
#include "engine/base/DateTime.h"
#include <string>

// Between the seconds since 1970 of the backend and of match texts, the ticks of preferences, and dates to show.
class DateTimeHelpers {
public:
    static constexpr int64_t Epoch = DateTime::unixEpochTicks;

    // What is already in the other form comes back unchanged. The buffer takes one second off.
    static int64_t UnixTimeToTicks(int64_t value, bool addBuffer = false);
    static int64_t TicksToUnixTime(int64_t value);

    // To the nearest millisecond; the minimum for what no calendar has.
    static DateTime UnixTimestampToUTCDateTime(double seconds);
    static DateTime UnixTimestampToLocalDateTime(double seconds);

    static std::string ToShortDateString(DateTime date); // as the device's user writes dates
};
