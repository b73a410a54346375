/*
 * Converts between Unix seconds, ticks and dates, and writes short dates. The integer methods tell
 * seconds from ticks by size alone, with one boundary between them.
 */
#include "core/values/DateTimeHelpers.h"
#include "engine/base/Culture.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <limits>

namespace {
constexpr int64_t boundary = 10'000'000'000'000; // far above all seconds, far below all ticks of real dates
constexpr int64_t ticksPerMillisecond = TimeSpan::ticksPerSecond / 1000;
} // namespace

int64_t DateTimeHelpers::UnixTimeToTicks(int64_t value, bool addBuffer)
{
    if (value > boundary) return value;
    // The product may leave 64 bits, so it is made in 128 and clamped. The buffer second comes off
    // only here, not from a value that is in ticks already.
    __int128 ticks = (__int128(value) - addBuffer) * TimeSpan::ticksPerSecond + Epoch;
    using Limits = std::numeric_limits<int64_t>;
    return int64_t(std::clamp<__int128>(ticks, Limits::min(), Limits::max()));
}

int64_t DateTimeHelpers::TicksToUnixTime(int64_t value)
{
    return value < boundary ? value : (value - Epoch) / TimeSpan::ticksPerSecond;
}

DateTime DateTimeHelpers::UnixTimestampToUTCDateTime(double seconds)
{
    double milliseconds = std::round(seconds * 1000);
    // Negated so that NaN, which fails every comparison, is turned away too.
    if (!(std::abs(milliseconds) < 3e14)) return {}; // beyond the year 9999
    return DateTime(Epoch + int64_t(milliseconds) * ticksPerMillisecond);
}

DateTime DateTimeHelpers::UnixTimestampToLocalDateTime(double seconds)
{
    DateTime utc = UnixTimestampToUTCDateTime(seconds);
    // The default date stands for failure and must not be shifted by the time zone.
    return utc == DateTime() ? utc : utc.ToLocal();
}

std::string DateTimeHelpers::ToShortDateString(DateTime date)
{
    std::string text = Culture::ShortDate(date);
    return text.empty() ? fmt::format("{:02}/{:02}/{:04}", date.Month(), date.Day(), date.Year()) : text;
}
