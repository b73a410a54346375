#pragma once
#include <cmath>
#include <concepts>
#include <limits>
#include <span>
#include <type_traits>
#include <utility>

namespace Qel::Dice::Utility {

// The sums behind the odds. Lists hold whole or real numbers; where the values are said to be sorted, ascending.
class MathUtil {
public:
    static double Increment(double value); // the next number above
    static double Decrement(double value); // and below

    static double RoundToNearest(double source, double nearest); // halves away from zero
    static double RoundToNearest(double source, double nearest, double zeroOffset);
    static int FloorToInt(double value);
    static int CeilToInt(double value);
    static int RoundToInt(double value); // halves to the even neighbour

    static bool IsApproximatelyEqual(double a, double b, double tolerance = 0.0001);
    template <class Number> static constexpr Number Clamp(Number value, Number min, Number max)
    {
        return value > max ? max : value < min ? min : value;
    }
    static constexpr double Clamp01(double value) { return value >= 1 ? 1 : value <= 0 ? 0 : value; }
    static double Clamp01Exclusive(double value); // neither 0 nor 1

    static double Lerp(double min, double max, double t, bool clamp = false);
    static double Normalize(double source, double curMin, double curMax, double newMin, double newMax,
                            bool clamp = false);
    static double Normalize(double source, double curMin, double curMax, bool clamp = false);
    // Only a flag is a flag: three whole numbers are source, minimum and maximum.
    template <std::same_as<bool> Flag = bool> static double Normalize(double source, double curMax, Flag clamp = false)
    {
        return clamp ? Clamp01(source / curMax) : source / curMax;
    }

    static double PercentDifference(double a, double b);
    // The standard deviation of an even spread.
    template <class Number> static double UniformDeviation(Number min, Number max)
    {
        constexpr double rootOf12 = 3.4641016151377544;
        if constexpr (std::integral<Number>) {
            using Wrapping = std::make_unsigned_t<Number>;
            return double(Number(Wrapping(max) - Wrapping(min))) / rootOf12;
        } else {
            return (max - min) / rootOf12;
        }
    }

    template <class List> static double SumAsDouble(const List& values)
    {
        double sum = 0;
        for (auto value : values) sum += double(value);
        return sum;
    }
    // From the offset to the end, or for a length of 0 or more at most so many.
    static double SumAsDouble(std::span<const double> values, int offset, int length = -1);
    template <class List> static double Mean(const List& values) { return SumAsDouble(values) / double(values.size()); }
    // Of the deviations from the mean.
    template <class List> static double SumOfSquares(const List& values)
    {
        if (values.empty()) return 0;
        double sum = 0, mean = Mean(values);
        for (auto value : values) sum += double(value) * double(value);
        return sum - double(values.size()) * mean * mean;
    }
    static double Max(std::span<const double> values, int& index); // the first of the largest; -1 for none
    template <class List> static double Median(const List& sortedValues)
    {
        std::size_t middle = sortedValues.size() / 2;
        if (sortedValues.empty()) return 0;
        if (sortedValues.size() % 2) return double(sortedValues[middle]);
        return (double(sortedValues[middle - 1]) + double(sortedValues[middle])) / 2;
    }
    // Of a sample: a single value has none.
    template <class List> static double StandardDeviation(const List& values)
    {
        if (values.empty()) return 0;
        double sum = 0, mean = Mean(values);
        for (auto value : values) sum += (double(value) - mean) * (double(value) - mean);
        return std::sqrt(sum / (double(values.size()) - 1));
    }

    // Scales the values so that they add up to the sum; values without a sum share it evenly.
    static void NormalizeSum(std::span<double> values, double normalizedSum);
    static void NormalizeSum(std::span<double> values, double normalizedSum, int offset, int length = -1);
};

} // namespace Qel::Dice::Utility
