#pragma once
#include "engine/base/DateTime.h"
#include <glm/vec4.hpp>
#include <span>
#include <string_view>

// A look of the loading screen, perhaps for some days of a year.
class DPreloaderTheme {
public:
    std::string_view id;
    std::string_view background, globe, dice; // its pictures
    std::span<const std::string_view> characters;
    std::string_view startDate, endDate;
    glm::vec4 barColor{0}, legalColor{0};

    bool HasDate() const { return !startDate.empty(); }
    DateTime StartDate() const { return ParseDate(startDate); }
    DateTime EndDate() const { return ParseDate(endDate); }

private:
    static DateTime ParseDate(std::string_view date); // day/month/year; the minimum for anything else
};
