/*
 * Compares, rescales and rounds single numbers, then works out statistics over spans. Functions
 * that take an offset and a length cut their window with Range, which shrinks it to what the list
 * holds. Averages, deviation and rescaling build on Sum, so a change there reaches them too.
 * Indices go out through reference parameters and count from the start of the whole list, not of
 * the window.
 */
#include "core/values/MathUtil.h"
#include "core/values/IntUtil.h"
#include "engine/base/Maths.h"
#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

namespace {
template <class Number> std::span<Number> Range(std::span<Number> list, int offset, int length)
{
    // Offsets outside the list are pulled to its ends, so the window may be empty but stays
    // inside: 5 items with offset 3 and length 10 give the last 2.
    std::size_t start = std::min(std::size_t(std::max(offset, 0)), list.size());
    return list.subspan(start, length < 0 ? std::dynamic_extent : std::min(std::size_t(length), list.size() - start));
}
} // namespace

bool MathUtil::Equals(float source, float other, float tolerance)
{
    // A difference of exactly the tolerance counts as equal; NaN and two equal infinities give
    // false.
    return std::abs(source - other) <= tolerance;
}

bool MathUtil::IsApproximatelyEqual(float a, float b, float tolerance)
{
    return Equals(a, b, tolerance);
}

bool MathUtil::IsBetween(float source, float a, float b, bool inclusive)
{
    float low = std::min(a, b), high = std::max(a, b);
    return inclusive ? low <= source && source <= high : low < source && source < high;
}

bool MathUtil::IsReal(float value)
{
    return std::isfinite(value);
}

float MathUtil::Normalize(float source, float curMin, float curMax, float newMin, float newMax, bool clamp)
{
    return newMin + (newMax - newMin) * Normalize(source, curMin, curMax, clamp);
}

float MathUtil::Normalize(float source, float curMin, float curMax, bool clamp)
{
    return Normalize(source - curMin, curMax - curMin, clamp);
}

float MathUtil::Normalize(float source, float curMax, bool clamp)
{
    float share = source / curMax;
    return clamp ? Maths::Clamp(share, 0, 1) : share;
}

float MathUtil::Modulo(float value, float mod)
{
    // fmod keeps the sign of the value, so a negative rest is lifted: -1 with mod 3 gives 2.
    float rest = std::fmod(value, mod);
    return rest < 0 ? rest + mod : rest;
}

int MathUtil::Modulo(int value, int mod)
{
    if (mod == 0) throw std::domain_error("modulo 0");
    // In 64 bits, because the smallest int % -1 overflows in 32.
    int64_t rest = int64_t(value) % mod;
    return int(rest < 0 ? rest + mod : rest);
}

float MathUtil::RoundToNearest(float source, float nearest)
{
    // With nearest 0.25 the inverse is 4: 0.6 becomes 2.4, rounds to 2 and comes back as 0.5.
    float inverse = 1 / nearest;
    return float(std::round(double(inverse * source)) / inverse);
}

float MathUtil::RoundToNearest(float source, float nearest, float zeroOffset)
{
    return RoundToNearest(source, nearest) + std::fmod(zeroOffset, nearest);
}

float MathUtil::Clamp01Exclusive(float value)
{
    if (value <= 0) return std::numeric_limits<float>::denorm_min();
    return value >= 1 ? std::nextafter(1.0f, 0.0f) : value;
}

int MathUtil::Sum(std::span<const int> list)
{
    int sum = 0;
    for (int value : list) sum = IntUtil::Add(sum, value);
    return sum;
}

float MathUtil::Sum(std::span<const float> list, int offset, int length)
{
    float sum = 0;
    for (float value : Range(list, offset, length)) sum += value;
    return sum;
}

float MathUtil::Average(std::span<const int> list)
{
    return list.empty() ? 0 : float(Sum(list)) / float(list.size());
}

float MathUtil::Average(std::span<const float> list, int offset, int length)
{
    auto range = Range(list, offset, length);
    return range.empty() ? 0 : Sum(range) / float(range.size());
}

float MathUtil::SumOfSquares(std::span<const int> list)
{
    float mean = Average(list), sum = 0;
    for (int value : list) sum += float(IntUtil::Multiply(value, value));
    // Gives the summed squared distances from the mean: 1, 2, 3 give 14 - 4 * 3 = 2.
    return sum - mean * mean * float(list.size());
}

float MathUtil::SumOfSquares(std::span<const float> list)
{
    float mean = Average(list), sum = 0;
    for (float value : list) sum += value * value;
    return sum - mean * mean * float(list.size());
}

float MathUtil::CalculateStandardDeviation(std::span<const float> list, int offset, int length)
{
    auto range = Range(list, offset, length);
    // Below two values, size - 1 would be 0 or wrap around.
    if (range.size() < 2) return 0;
    float mean = Average(range), sum = 0;
    for (float value : range) sum += (value - mean) * (value - mean);
    return std::sqrt(sum / float(range.size() - 1));
}

float MathUtil::Max(std::span<const float> list, int& index, int offset, int length)
{
    index = -1;
    if (list.empty()) return 0;
    float highest = -std::numeric_limits<float>::infinity();
    // By reference, so that the address gives the index in the whole list; >= lets the last of
    // equals win.
    for (const float& value : Range(list, offset, length))
        if (value >= highest) {
            highest = value;
            index = int(&value - list.data());
        }
    return highest;
}

float MathUtil::MedianSum(std::span<const float> list, int& index, int offset, int length)
{
    index = -1;
    float half = Sum(list, offset, length) * 0.5f, sum = 0;
    for (const float& value : Range(list, offset, length)) {
        sum += value;
        // Negated so that a NaN sum goes on and leaves the index at -1. For 1, 2, 3, 4 half is 5,
        // and the running sum 6 stops at the value 3.
        if (!(sum >= half)) continue;
        index = int(&value - list.data());
        return value;
    }
    return 0;
}

void MathUtil::NormalizeSum(std::span<float> list, float normalizedSum, int offset, int length)
{
    auto range = Range(list, offset, length);
    // Taken before the loop changes the values: 1 and 3 rescaled to 8 become 2 and 6.
    float sum = Sum(range);
    for (float& value : range) {
        if (normalizedSum <= 0)
            value = 0;
        else if (sum <= 0)
            value = normalizedSum / float(range.size());
        else
            value = normalizedSum / sum * value;
    }
}

int MathUtil::AboveRange(std::span<const float> list, float threshold, int& lowIndex, int& hiIndex)
{
    lowIndex = hiIndex = -1;
    for (int i = 0; i < int(list.size()); ++i) {
        if (!(list[std::size_t(i)] >= threshold)) continue;
        if (lowIndex < 0) lowIndex = i;
        hiIndex = i;
    }
    // Values below the threshold in between count too: 6, 1, 7 against 5 give 3.
    return lowIndex < 0 ? 0 : hiIndex - lowIndex + 1;
}
