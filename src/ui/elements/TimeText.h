#pragma once
#include "engine/base/DateTime.h"
#include <string>

// A remaining time as players read it: "3d 4h", "5h 12m", "7m 30s". Two are equal when the first would be written
// alike.
struct TimeText {
    int days = 0, hours = 0, minutes = 0, seconds = 0;

    TimeText() = default;
    TimeText(int days, int hours, int minutes, int seconds);
    explicit TimeText(TimeSpan span);
    std::string ToString() const;
    bool Equals(const TimeText& other) const;
    std::size_t GetHashCode() const;
    friend bool operator==(const TimeText& a, const TimeText& b) { return a.Equals(b); }
};
