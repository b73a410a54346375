#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// Whole numbers as texts, whatever the locale.
class IntUtil {
public:
    static std::string ToString(int value); // short enough to live inside the string: nothing is allocated
    static std::string ToString(int64_t value);
    static int ParseInt(std::string_view text, int otherwise = 0); // white space and a sign around are fine
    static bool TryParseInt(std::string_view text, int& value);
    static bool TryParseInt(std::string_view text, int64_t& value);

    // Sums and products that may leave the 32 bits wrap around.
    static constexpr int Add(int a, int b) { return int(uint32_t(a) + uint32_t(b)); }
    static constexpr int Multiply(int a, int b) { return int(uint32_t(a) * uint32_t(b)); }

    static std::string ToJoinedString(std::string_view separator, std::span<const int> values);
};
