#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// An achievement. Its progress is counted and kept on the device, and told to the service that the build supports.
class DAchievements {
public:
    enum class UniqueItemAchievementCondition {
        UseCountOfItems = 0,      // how many different ones
        UseValueOfSingleItem = 1, // how often the one that is added
    };

    std::string_view id;
    std::string_view idGooglePlay, idGameCenter, idSteam; // its names there; empty where it doesn't exist
    int valueToUnlock = 0;

    int CurrentValue() const { return _currentValue; } // 0 until the first progress in this run
    std::string_view PluginID() const;                 // its name at the service of this build
    bool IsPluginValid() const { return !PluginID().empty(); }
    bool IsUnlockedLocal() const { return _currentValue >= valueToUnlock; }
    bool IsUnlockedPlugin() const;

    // None of them does anything when the condition is false. Progress never goes back, unless it is asked to.
    void SetAchievementValue(int value, bool changeEvenIfExistingValueGreater = false,
                             bool conditionCheck = true) const;
    void IncrementAchievement(int incrementValue = 1, bool conditionCheck = true) const;
    void AddUniqueItem(std::string_view item, UniqueItemAchievementCondition condition,
                       bool changeEvenIfExistingValueGreater = false) const;

    void UnlockLocal() const;
    void UnlockPlugin() const;      // and locally
    void SetUnlockedPlugin() const; // the service says that it is

private:
    using Counts = std::vector<std::pair<std::string, int>>; // in the order in which the items came
    std::string Key() const { return "ach_" + std::string(id); }
    void LoadValue() const;
    void StoreValue(int value) const;
    static std::string GetLine(const Counts& counts);
    static Counts GetDict(std::string_view line);

    mutable int _currentValue = 0;
    mutable bool _unlockedOnGooglePlay = false, _unlockedOnGameCenter = false, _unlockedOnSteam = false;
};
