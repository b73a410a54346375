#pragma once
#include <string>
#include <string_view>

// Texts for clocks, and texts without what a label can't show.
class ToolsString {
public:
    static std::string GetCamelCase(std::string_view text);        // "hello big world" is "helloBigWorld"
    static std::string GetOnlyAlphabetical(std::string_view text); // without the digits 0 to 9
    // "01:02:05"; below an hour "02:05" when hours are omitted.
    static std::string SecondsToTimeString(float seconds, bool omitHours);
    static std::string FilterOutEmoji(std::string_view text); // those beyond the basic plane, as most are
};
