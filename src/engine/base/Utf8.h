#pragma once
#include <cstdint>
#include <string_view>

// Reads texts character by character.
namespace Utf8 {
// The character at a byte, which moves on behind it; a broken one reads as U+FFFD.
inline char32_t Next(std::string_view text, uint32_t& at)
{
    auto byte = [&](std::size_t i) { return i < text.size() ? uint8_t(text[i]) : 0; };
    uint8_t first = byte(at);
    int length = first < 0x80                    ? 1
                 : first >= 0xf0 && first < 0xf5 ? 4
                 : first >= 0xe0 && first < 0xf0 ? 3
                 : first >= 0xc2 && first < 0xe0 ? 2
                                                 : 0;
    char32_t character = length <= 1 ? first : first & (0x7f >> length);
    for (int i = 1; i < length; ++i) {
        if ((byte(at + i) & 0xc0) != 0x80)
            length = 0;
        else
            character = character << 6 | (byte(at + i) & 0x3f);
    }
    at += length ? length : 1;
    return length ? character : 0xfffd;
}

inline int CountUtf16(std::string_view text)
{
    int units = 0;
    for (uint32_t at = 0; at < text.size();) units += Next(text, at) > 0xffff ? 2 : 1;
    return units;
}
} // namespace Utf8
