/*
 * Turns the backend's milestones into lists of items, one list for each trigger, and finds an item
 * by its number.
 */
#include "backend/matches/ZorvMilestones.h"
#include "core/values/DictionaryUtil.h"

// Searches all triggers in order and returns the first match. The pointer leads into _triggers, so
// it is only good until the next Parse, which clears them.
const ZorvMilestones::Item* ZorvMilestones::GetMilestone(int id) const
{
    for (const Trigger& trigger : _triggers)
        for (const Item& item : trigger)
            if (item.id == id) return &item;
    return nullptr;
}

void ZorvMilestones::Parse(const Json& reply)
{
    _triggers.clear();
    for (const auto& [name, trigger] : reply["userMilestones"].Members()) {
        if (!trigger.IsObject()) continue;
        // The trigger is added before its items are read, so one without usable items remains as
        // an empty list.
        Trigger& items = _triggers.emplace_back();
        for (const Json& item : trigger["milestone"].Items()) {
            if (!item.IsObject()) continue;
            auto text = [](const Json& from, std::string_view key) {
                return DictionaryUtil::Get<std::string>(from, key);
            };
            const Json& copy = item["copy"];
            items.push_back({DictionaryUtil::Get<int>(item, "milestoneID"), text(item, "milestoneName"),
                             text(copy, "title"), text(copy, "description"), text(copy, "banter")});
        }
    }
}
