/*
 * Turns integers into text and back. Parsing goes through one template that checks the range of
 * the wanted type, and the texts of small numbers are made once and then handed out by reference.
 */
#include "core/IntUtil.h"
#include "engine/NumberText.h"
#include <array>
#include <utility>

namespace {
constexpr int Lowest = -199, Highest = 399;

template <class Number> bool Read(std::string_view text, Number& value)
{
    value = 0;
    std::optional<int64_t> read = NumberText::ReadInteger(text);
    // A number too big for the type counts as unreadable instead of being cut: 3000000000 fails
    // for int but passes for int64_t. The value then stays 0.
    if (!read || !std::in_range<Number>(*read)) return false;
    value = Number(*read);
    return true;
}
} // namespace

const std::string& IntUtil::ToString(int value)
{
    static const auto small = [] {
        std::array<std::string, Highest - Lowest + 1> texts;
        for (int i = Lowest; i <= Highest; ++i) texts[i - Lowest] = std::to_string(i);
        return texts;
    }();
    // Lowest is the offset into the table: -199 is at 0, 0 at 199 and 399 at 598.
    if (value >= Lowest && value <= Highest) return small[value - Lowest];
    // A few at a time are in use, in one expression.
    thread_local std::array<std::string, 16> large;
    thread_local unsigned next = 0;
    // The reference holds until the same thread has asked for 16 more numbers outside the table;
    // then its slot is written again. Keep a copy for longer use.
    return large[next++ % large.size()] = std::to_string(value);
}

std::string IntUtil::ToString(int64_t value)
{
    return std::to_string(value);
}

int IntUtil::ParseInt(std::string_view text, int otherwise)
{
    int value;
    return Read(text, value) ? value : otherwise;
}

bool IntUtil::TryParseInt(std::string_view text, int& value)
{
    return Read(text, value);
}

bool IntUtil::TryParseInt(std::string_view text, int64_t& value)
{
    return Read(text, value);
}

std::string IntUtil::ToJoinedString(std::string_view separator, std::span<const int> values)
{
    std::string joined;
    for (std::size_t i = 0; i < values.size(); ++i) {
        if (i > 0) joined += separator;
        joined += ToString(values[i]);
    }
    return joined;
}
