#pragma once
#include <compare>
#include <cstdint>

// A length of time as a count of 100 ns.
class TimeSpan {
public:
    static constexpr int64_t ticksPerSecond = 10'000'000;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : _ticks(ticks) {}
    static TimeSpan FromSeconds(double seconds);

    constexpr int64_t Ticks() const { return _ticks; }
    constexpr double TotalSeconds() const { return double(_ticks) / ticksPerSecond; }
    constexpr int Hours() const { return int(_ticks / (ticksPerSecond * 3600) % 24); }
    constexpr int Minutes() const { return int(_ticks / (ticksPerSecond * 60) % 60); }
    constexpr int Seconds() const { return int(_ticks / ticksPerSecond % 60); }

    friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(a._ticks + b._ticks); }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return TimeSpan(a._ticks - b._ticks); }

private:
    int64_t _ticks = 0;
};

// A moment as a count of 100 ns since the year 1, in UTC or in the device's local time. The minimum is 0; whatever
// would leave the years 1 to 9999 gives the minimum.
class DateTime {
public:
    static constexpr int64_t unixEpochTicks = 621'355'968'000'000'000;

    constexpr DateTime() = default;
    explicit DateTime(int64_t ticks);
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    constexpr int64_t Ticks() const { return _ticks; }
    constexpr int64_t UnixSeconds() const { return (_ticks - unixEpochTicks) / TimeSpan::ticksPerSecond; }
    int Year() const;
    int Month() const;
    int Day() const;
    constexpr int Hour() const { return int(_ticks / (TimeSpan::ticksPerSecond * 3600) % 24); }
    constexpr int Minute() const { return int(_ticks / (TimeSpan::ticksPerSecond * 60) % 60); }
    constexpr int Second() const { return int(_ticks / TimeSpan::ticksPerSecond % 60); }

    DateTime ToLocal() const; // the device's time zone

    friend constexpr auto operator<=>(DateTime, DateTime) = default;
    friend TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a._ticks - b._ticks); }
    friend DateTime operator+(DateTime a, TimeSpan b);
    friend DateTime operator-(DateTime a, TimeSpan b) { return a + TimeSpan(-b.Ticks()); }

private:
    int64_t _ticks = 0;
};
