/*
 * Writes whole numbers as text and reads them back. The parsing methods share one template that
 * reads 64 bits and then checks the range of the type asked for.
 */
#include "core/values/IntUtil.h"
#include "engine/base/NumberText.h"
#include <utility>

namespace {
// On failure value is 0, so callers never see it unset. "3000000000" fails for an int but reads
// into an int64_t.
template <class Number> bool Read(std::string_view text, Number& value)
{
    value = 0;
    std::optional<int64_t> read = NumberText::ReadInteger(text);
    if (!read || !std::in_range<Number>(*read)) return false;
    value = Number(*read);
    return true;
}
} // namespace

std::string IntUtil::ToString(int value)
{
    return std::to_string(value);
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
        // No separator at either end; an empty list gives an empty text.
        if (i > 0) joined += separator;
        joined += ToString(values[i]);
    }
    return joined;
}
