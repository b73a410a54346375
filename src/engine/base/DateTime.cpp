/*
 * Converts between ticks and calendar dates by way of the C++20 chrono calendar. A count outside
 * 0..maxTicks becomes 0 in the tick constructor, which the calendar constructor, ToLocal and the
 * sum all go through.
 */
#include "engine/base/DateTime.h"
#include <chrono>
#include <cmath>
#include <ctime>

namespace {
constexpr int64_t ticksPerDay = TimeSpan::ticksPerSecond * 86400;
constexpr int64_t maxTicks = 3'155'378'975'999'999'999; // the last one of the year 9999

std::chrono::year_month_day DateOf(int64_t ticks)
{
    auto days = std::chrono::days((ticks - DateTime::unixEpochTicks) / ticksPerDay);
    // Division rounds toward zero, so a moment before 1970 would land a day late: one tick before
    // the epoch gives day 0, and this step makes it day -1, 31 December 1969.
    if ((ticks - DateTime::unixEpochTicks) % ticksPerDay < 0) --days;
    return std::chrono::sys_days(days);
}
} // namespace

TimeSpan TimeSpan::FromSeconds(double seconds)
{
    return TimeSpan(std::llround(seconds * ticksPerSecond));
}

DateTime::DateTime(int64_t ticks) : _ticks(ticks < 0 || ticks > maxTicks ? 0 : ticks) {}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
{
    std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                                     std::chrono::day(unsigned(day))};
    // A date that is in no calendar, such as 30 February, leaves the minimum. The time of day
    // isn't checked: hour 24 gives midnight of the next day.
    if (!date.ok() || year < 1 || year > 9999) return;
    int64_t days = std::chrono::sys_days(date).time_since_epoch().count();
    _ticks = DateTime(unixEpochTicks + days * ticksPerDay +
                      (int64_t(hour) * 3600 + minute * 60 + second) * TimeSpan::ticksPerSecond)
                 ._ticks;
}

int DateTime::Year() const
{
    return int(DateOf(_ticks).year());
}

int DateTime::Month() const
{
    return int(unsigned(DateOf(_ticks).month()));
}

int DateTime::Day() const
{
    return int(unsigned(DateOf(_ticks).day()));
}

DateTime DateTime::ToLocal() const
{
    std::time_t seconds = UnixSeconds();
    std::tm local{};
    if (!localtime_r(&seconds, &local)) return {};
    // The offset is in seconds east of UTC, daylight saving included.
    return DateTime(_ticks + local.tm_gmtoff * TimeSpan::ticksPerSecond);
}

DateTime operator+(DateTime a, TimeSpan b)
{
    int64_t sum;
    // Checked first, as a signed overflow is undefined and the range check would come too late.
    if (__builtin_add_overflow(a._ticks, b.Ticks(), &sum)) return {};
    return DateTime(sum);
}
