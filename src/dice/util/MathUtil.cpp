/*
 * Helpers for doubles: neighbouring values, rounding, mapping between ranges, and sums over lists.
 * The forms that take an offset and a length cut out a part of the list first and then work like
 * the others.
 */
#include "dice/util/MathUtil.h"
#include "engine/base/Maths.h"
#include <algorithm>
#include <limits>

namespace Qel::Dice::Utility {

namespace {
// Clips to the list: of 5 values, offset 3 and length 4 give the last 2. A negative offset counts
// as 0, and a negative length reaches to the end.
template <class Number> std::span<Number> Part(std::span<Number> values, int offset, int length)
{
    auto rest = values.subspan(std::min(values.size(), std::size_t(std::max(offset, 0))));
    return length >= 0 ? rest.first(std::min(rest.size(), std::size_t(length))) : rest;
}
} // namespace

double MathUtil::Increment(double value)
{
    // Negative infinity would otherwise become the lowest finite number.
    if (std::isnan(value) || std::isinf(value)) return value;
    return std::nextafter(value, std::numeric_limits<double>::infinity());
}

double MathUtil::Decrement(double value)
{
    return -Increment(-value);
}

double MathUtil::RoundToNearest(double source, double nearest)
{
    // With 0.25, a source of 0.6 becomes 2.4, then 2, then 0.5. A nearest of 0 gives no number.
    double inverse = 1 / nearest;
    return std::round(inverse * source) / inverse;
}

double MathUtil::RoundToNearest(double source, double nearest, double zeroOffset)
{
    return RoundToNearest(source, nearest) + std::fmod(zeroOffset, nearest);
}

int MathUtil::FloorToInt(double value)
{
    return Maths::RoundDown(value);
}

int MathUtil::CeilToInt(double value)
{
    return Maths::RoundToEven(std::ceil(value));
}

int MathUtil::RoundToInt(double value)
{
    return Maths::RoundToEven(value);
}

bool MathUtil::IsApproximatelyEqual(double a, double b, double tolerance)
{
    return std::abs(a - b) <= tolerance;
}

double MathUtil::Clamp01Exclusive(double value)
{
    // Ends are replaced by their closest neighbours inside the range; NaN passes through.
    return value >= 1 ? Decrement(1) : value <= 0 ? Increment(0) : value;
}

double MathUtil::Lerp(double min, double max, double t, bool clamp)
{
    // Unclamped, t may go beyond the ends: from 10 to 20, 1.5 gives 25.
    return (max - min) * (clamp ? Clamp01(t) : t) + min;
}

double MathUtil::Normalize(double source, double curMin, double curMax, double newMin, double newMax, bool clamp)
{
    return (newMax - newMin) * Normalize(source, curMin, curMax, clamp) + newMin;
}

double MathUtil::Normalize(double source, double curMin, double curMax, bool clamp)
{
    return Normalize(source - curMin, curMax - curMin, clamp);
}

double MathUtil::PercentDifference(double a, double b)
{
    // Relative to the mean, so the order doesn't matter: 90 and 110 differ by 20.
    return std::abs((a - b) / ((a + b) * 0.5)) * 100;
}

double MathUtil::SumAsDouble(std::span<const double> values, int offset, int length)
{
    return SumAsDouble(Part(values, offset, length));
}

double MathUtil::Max(std::span<const double> values, int& index)
{
    double largest = -std::numeric_limits<double>::infinity();
    index = -1;
    for (std::size_t i = 0; i < values.size(); ++i) {
        // The first of equal values wins and NaN is skipped. An empty list leaves -1 and negative
        // infinity.
        if (!(values[i] > largest)) continue;
        largest = values[i];
        index = int(i);
    }
    return largest;
}

void MathUtil::NormalizeSum(std::span<double> values, double normalizedSum)
{
    if (normalizedSum <= 0) {
        std::ranges::fill(values, 0);
        return;
    }
    const double sum = SumAsDouble(values);
    if (sum <= 0) {
        // There is nothing to scale, so the sum is shared out evenly: 1 over four values gives
        // 0.25 each.
        std::ranges::fill(values, normalizedSum / double(values.size()));
        return;
    }
    // 1 and 3 with a wanted sum of 1 become 0.25 and 0.75.
    const double factor = normalizedSum / sum;
    for (double& value : values) value *= factor;
}

void MathUtil::NormalizeSum(std::span<double> values, double normalizedSum, int offset, int length)
{
    NormalizeSum(Part(values, offset, length), normalizedSum);
}

} // namespace Qel::Dice::Utility
