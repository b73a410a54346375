/*
 * Counts progress in CachedPrefs and reports reached goals through DataHost. Increments and unique
 * items both end in SetAchievementValue, which reloads the stored progress, saves the new one and
 * calls UnlockPlugin when the goal is reached. The flags for the services live only in memory and
 * are set by the service's answer or by SetUnlockedPlugin.
 */
#include "data/DAchievements.h"
#include "core/device/Platform.h"
#include "core/settings/CachedPrefs.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "data/DataHost.h"
#include <algorithm>
#include <limits>

std::string_view DAchievements::PluginID() const
{
    if (Platform::isSteam()) return idSteam;
    if (Platform::SupportsGooglePlay()) return idGooglePlay;
    return Platform::SupportsGameCenter() ? idGameCenter : std::string_view();
}

bool DAchievements::IsUnlockedPlugin() const
{
    if (Platform::SupportsGameCenter()) return _unlockedOnGameCenter;
    if (Platform::SupportsGooglePlay()) return _unlockedOnGooglePlay;
    return Platform::isSteam() && _unlockedOnSteam;
}

// With a goal of 10 and a stored 4, a value of 12 is saved as 10 and starts the unlock, while a
// value of 3 leaves the 4 unless the caller allows going back.
void DAchievements::SetAchievementValue(int value, bool changeEvenIfExistingValueGreater, bool conditionCheck) const
{
    if (!conditionCheck) return;
    // The field is 0 until something loads it, so without this the comparison below would ignore
    // progress from earlier runs.
    LoadValue();
    if (value == _currentValue) return;
    StoreValue(changeEvenIfExistingValueGreater ? value : std::max(value, _currentValue));
    if (IsUnlockedLocal() && !IsUnlockedPlugin()) UnlockPlugin();
}

void DAchievements::IncrementAchievement(int incrementValue, bool conditionCheck) const
{
    if (!conditionCheck) return;
    LoadValue();
    // Added in 64 bits and capped, so that a large step can't overflow into a negative number.
    int64_t value = std::min<int64_t>(int64_t(_currentValue) + incrementValue, std::numeric_limits<int>::max());
    SetAchievementValue(int(value));
}

// Keeps a count for each item under a key of its own. Adding "a" to "a:3,b:1" stores "a:4,b:1",
// and the progress is 2 when items are counted or 4 for the single item. Item names must not
// contain a comma or colon, which separate the stored entries.
void DAchievements::AddUniqueItem(std::string_view item, UniqueItemAchievementCondition condition,
                                  bool changeEvenIfExistingValueGreater) const
{
    std::string key = Key() + "_UniqueItemDictionary";
    Counts counts = GetDict(CachedPrefs::Get(key, ""));
    auto found = std::ranges::find(counts, item, &Counts::value_type::first);
    // Adding may move the vector's storage, so the iterator has to be the one that emplace
    // returns.
    if (found == counts.end()) found = counts.emplace(counts.end(), item, 0);
    int progress = ++found->second;
    CachedPrefs::Set(key, GetLine(counts));
    if (condition == UniqueItemAchievementCondition::UseCountOfItems) progress = int(counts.size());
    SetAchievementValue(progress, changeEvenIfExistingValueGreater);
}

void DAchievements::UnlockLocal() const
{
    StoreValue(valueToUnlock);
}

void DAchievements::UnlockPlugin() const
{
    // Done before the checks, so the goal counts as reached on the device even in a build without
    // a service name.
    UnlockLocal();
    if (IsUnlockedPlugin() || !IsPluginValid()) return;
    auto unlock = [](DataHost::Service service, std::string_view name, bool& unlocked) {
        // The answer writes into this row by reference, so the row must outlive the request.
        DataHost::Get().UnlockAchievement(service, name, [&unlocked](bool isUnlocked) { unlocked = isUnlocked; });
    };
    if (Platform::SupportsGooglePlay()) unlock(DataHost::Service::GooglePlay, idGooglePlay, _unlockedOnGooglePlay);
    if (Platform::SupportsGameCenter()) unlock(DataHost::Service::GameCenter, idGameCenter, _unlockedOnGameCenter);
    if (Platform::isSteam()) unlock(DataHost::Service::Steam, idSteam, _unlockedOnSteam);
}

// Only raises flags, and leaves the local progress as it is.
void DAchievements::SetUnlockedPlugin() const
{
    _unlockedOnGooglePlay |= Platform::SupportsGooglePlay();
    _unlockedOnGameCenter |= Platform::SupportsGameCenter();
    _unlockedOnSteam |= Platform::isSteam();
}

void DAchievements::LoadValue() const
{
    _currentValue = CachedPrefs::Get(Key(), 0);
}

void DAchievements::StoreValue(int value) const
{
    // Progress stops at the goal, however large the value.
    _currentValue = std::min(value, valueToUnlock);
    CachedPrefs::Set(Key(), _currentValue);
}

std::string DAchievements::GetLine(const Counts& counts)
{
    std::string line;
    for (const auto& [item, count] : counts) line += (line.empty() ? "" : ",") + item + ":" + IntUtil::ToString(count);
    return line;
}

DAchievements::Counts DAchievements::GetDict(std::string_view line)
{
    Counts counts;
    for (std::string_view entry : StringUtil::SplitAt(line, ",")) {
        auto parts = StringUtil::SplitAt(entry, ":");
        int count = 0;
        if (parts.size() != 2 || parts[0].empty() || !IntUtil::TryParseInt(parts[1], count)) continue; // damaged
        auto found = std::ranges::find(counts, parts[0], &Counts::value_type::first);
        // Repeated items are merged: "a:1,b:2,a:3" gives 4 for "a" and 2 for "b".
        if (found == counts.end())
            counts.emplace_back(parts[0], count);
        else
            found->second += count;
    }
    return counts;
}
