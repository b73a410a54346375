#pragma once
#include <span>

// Ranges, rounding, and figures over lists of numbers, in single precision. A list function looks at length positions
// from the offset on, or at all that follow when the length is negative; over an empty list it gives 0.
class MathUtil {
public:
    static bool Equals(float source, float other, float tolerance);
    static bool IsApproximatelyEqual(float a, float b, float tolerance);
    static bool IsBetween(float source, float a, float b, bool inclusive); // a and b in either order
    static bool IsReal(float value);                                       // a number, and finite

    // From one range into another; the share in between is held in 0 to 1 when clamped.
    static float Normalize(float source, float curMin, float curMax, float newMin, float newMax, bool clamp);
    static float Normalize(float source, float curMin, float curMax, bool clamp);
    static float Normalize(float source, float curMax, bool clamp);

    // What is left of the value after whole mods: never negative. An int mod of 0 throws a std::domain_error.
    static float Modulo(float value, float mod);
    static int Modulo(int value, int mod);
    static float RoundToNearest(float source, float nearest); // the nearest multiple, halves away from zero
    static float RoundToNearest(float source, float nearest, float zeroOffset);
    static float Clamp01Exclusive(float value); // between 0 and 1, never at them

    static int Sum(std::span<const int> list);
    static float Sum(std::span<const float> list, int offset = 0, int length = -1);
    static float Average(std::span<const int> list);
    static float Average(std::span<const float> list, int offset = 0, int length = -1);
    static float SumOfSquares(std::span<const int> list); // of the distances from the average
    static float SumOfSquares(std::span<const float> list);
    static float CalculateStandardDeviation(std::span<const float> list, int offset = 0, int length = -1);
    // The last of the largest values; index -1 when there is none.
    static float Max(std::span<const float> list, int& index, int offset = 0, int length = -1);
    // The value at which the running sum reaches half of the whole; index -1 when it never does.
    static float MedianSum(std::span<const float> list, int& index, int offset = 0, int length = -1);
    // Rescales the values so that they add up to the sum; equal shares when they add up to nothing.
    static void NormalizeSum(std::span<float> list, float normalizedSum, int offset = 0, int length = -1);
    // From the first to the last value that reaches the threshold: how many positions. Indices -1 when none does.
    static int AboveRange(std::span<const float> list, float threshold, int& lowIndex, int& hiIndex);
};
