/*
 * Writes a time with its two largest units, or with days alone once there are more than 99. Equals
 * picks its units by the same limits as ToString, so a change to one needs the same change in the
 * other.
 */
#include "ui/elements/TimeText.h"
#include <cmath>
#include <cstdlib>
#include <fmt/format.h>
#include <functional>

TimeText::TimeText(int days, int hours, int minutes, int seconds)
    : days(days), hours(hours), minutes(minutes), seconds(seconds)
{
}

TimeText::TimeText(TimeSpan span)
    : days(int(std::abs(std::floor(span.TotalSeconds() / 86400)))), hours(std::abs(span.Hours())),
      minutes(std::abs(span.Minutes())), seconds(std::abs(span.Seconds()))
{
}

std::string TimeText::ToString() const
{
    // 99 days and 5 hours read "99d 5h", but 100 days and 5 hours just "100d".
    if (days > 99) return fmt::format("{}d", days);
    if (days >= 1) return fmt::format("{}d {}h", days, hours);
    if (hours >= 1) return fmt::format("{}h {}m", hours, minutes);
    return fmt::format("{}m {}s", minutes, seconds);
}

bool TimeText::Equals(const TimeText& other) const
{
    if (days > 99) return days == other.days;
    if (days >= 1) return days == other.days && hours == other.hours;
    if (hours >= 1) return hours == other.hours && minutes == other.minutes;
    return minutes == other.minutes && seconds == other.seconds;
}

std::size_t TimeText::GetHashCode() const
{
    // Hashing the written text gives 120d 3h and 120d 9h the same value, as Equals demands.
    return std::hash<std::string>()(ToString());
}
