#pragma once
#include <algorithm>

class AIDebuggerStats;

// What a candidate earns by weighted measures, and the most that it could earn.
struct AIScore {
    float value = 0, maximum = 0;
    static inline AIDebuggerStats* record = nullptr; // writes the factors down by name, while somebody wants to know

    void Add(const char* factor, float measure, float weight)
    {
        value += measure * weight;
        maximum += weight;
        if (record) [[unlikely]]
            Record(factor, measure, weight, false);
    }
    void Subtract(const char* factor, float measure, float weight) // never part of the maximum
    {
        value -= measure * weight;
        if (record) [[unlikely]]
            Record(factor, measure, weight, true);
    }
    void Deduct(const char* factor, float amount) // the same without a weight
    {
        value -= amount;
        if (record) [[unlikely]]
            Record(factor, amount, -1, true);
    }
    void Note(const char* factor, float measure) const // changes nothing
    {
        if (record) [[unlikely]]
            Record(factor, measure, 0, false);
    }
    void AtLeast(float floor) { value = std::max(value, floor); }
    AIScore& operator+=(const AIScore& other)
    {
        value += other.value;
        maximum += other.maximum;
        return *this;
    }

    float Normalized() const; // the share of the maximum

private:
    static void Record(const char* factor, float measure, float weight, bool isNegative);
};
