#pragma once
#include <string_view>

// The progress of achievements, by their ids.
class MatchAchievements {
public:
    virtual ~MatchAchievements() = default;
    virtual void Increment(std::string_view id, int by = 1) {}
    virtual void SetValue(std::string_view id, int value) {}                  // also downwards
    virtual void AddUniqueItem(std::string_view id, std::string_view item) {} // counts different ones
    virtual void AddItem(std::string_view id, std::string_view item) {}       // counts how often this one came
};
