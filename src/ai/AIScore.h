#pragma once
#include <algorithm>

// What a candidate earns by weighted measures, and the most that it could earn.
struct AIScore {
    float value = 0, maximum = 0;

    void Add(float measure, float weight)
    {
        value += measure * weight;
        maximum += weight;
    }
    void Subtract(float measure, float weight) { value -= measure * weight; } // never part of the maximum
    void AtLeast(float floor) { value = std::max(value, floor); }
    AIScore& operator+=(const AIScore& other)
    {
        value += other.value;
        maximum += other.maximum;
        return *this;
    }

    float Normalized() const; // the share of the maximum
};
