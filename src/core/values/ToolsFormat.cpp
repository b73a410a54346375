/*
 * Turns seconds into clock-like text, with each field padded by MakeDigits.
 */
#include "core/values/ToolsFormat.h"
#include "core/values/IntUtil.h"
#include "engine/base/Maths.h"
#include <cmath>

std::string ToolsFormat::FormatTime(float seconds)
{
    int minutes = Maths::RoundDown(seconds / 60), whole = Maths::RoundDown(seconds);
    // Scaled by 99 so that the field keeps two digits: 61.5 leaves 0.5, which gives 49.5 and then
    // 49.
    int fraction = Maths::RoundDown(std::fmod(seconds, 1.0f) * 99);
    return MakeDigits(minutes, 2) + ":" + MakeDigits(whole - 60 * minutes, 2) + ":" + MakeDigits(fraction, 2);
}

std::string ToolsFormat::MakeDigits(int value, int numDigits)
{
    std::string digits = IntUtil::ToString(value);
    int missing = numDigits - int(digits.size());
    return missing > 0 ? std::string(std::size_t(missing), '0') + digits : digits;
}
