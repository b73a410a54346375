/*
 * Strips digits or four-byte characters from texts and writes seconds as clock text.
 */
#include "core/values/ToolsString.h"
#include "core/values/ExtensionsString.h"
#include "engine/base/Maths.h"
#include <cmath>
#include <fmt/format.h>

namespace {
std::string TwoDigits(int value)
{
    // The sign stands outside the padding, so -5 gives "-05".
    return fmt::format("{}{:02}", value < 0 ? "-" : "", std::abs(value));
}
} // namespace

std::string ToolsString::GetCamelCase(std::string_view text)
{
    return Qel::Extensions::ExtensionsString::ToCamelCase(text);
}

std::string ToolsString::GetOnlyAlphabetical(std::string_view text)
{
    std::string letters(text);
    // Only the ASCII digits go; blanks and punctuation stay.
    std::erase_if(letters, [](char one) { return one >= '0' && one <= '9'; });
    return letters;
}

std::string ToolsString::SecondsToTimeString(float seconds, bool omitHours)
{
    int hours = Maths::RoundDown(seconds / 3600);
    int minutes = Maths::RoundDown(std::fmod(seconds / 60, 60.0f));
    int rest = Maths::RoundDown(std::fmod(seconds, 60.0f));
    std::string time = TwoDigits(minutes) + ":" + TwoDigits(rest);
    // Hours are left out only below one hour: 125 gives "02:05", but 3725 gives "01:02:05" either
    // way.
    return omitHours && seconds < 3600 ? time : TwoDigits(hours) + ":" + time;
}

std::string ToolsString::FilterOutEmoji(std::string_view text)
{
    // Characters beyond the basic plane are the ones of four bytes.
    std::string filtered;
    for (std::size_t at = 0; at < text.size();) {
        // A first byte from 0xF0 on starts a four-byte character, skipped whole. Symbols in the
        // basic plane, such as U+2764, stay.
        bool isBeyond = static_cast<unsigned char>(text[at]) >= 0xF0;
        if (!isBeyond) filtered += text[at];
        at += isBeyond ? 4 : 1;
    }
    return filtered;
}
