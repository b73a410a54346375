#pragma once
#include <algorithm>
#include <span>
#include <string_view>

// A line for the loading screen.
class DPreloaderQuote {
public:
    std::string_view id;
    std::string_view copy; // key of its text
    std::span<const std::string_view> themes;

    bool HasTheme(std::string_view theme) const // without any it suits all
    {
        return themes.empty() || std::find(themes.begin(), themes.end(), theme) != themes.end();
    }
};
