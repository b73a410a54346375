/*
 * Goes through the achievements once and evens out each one between the game and the service,
 * whichever is ahead.
 */
#include "platform/links/AchievementSync.h"
#include "data/GameData.h"

void SyncAchievements(const DAchievements& gift,
                      const std::function<std::optional<bool>(const DAchievements&)>& isUnlockedThere)
{
    for (const DAchievements* row : GameData::achievements()) {
        if (!row->IsPluginValid()) continue;
        // Before the service is asked, so the gift counts as reached here and is unlocked there in
        // the same pass.
        if (row == &gift && !row->IsUnlockedLocal()) row->UnlockLocal();
        const std::optional<bool> isUnlocked = isUnlockedThere(*row);
        if (!isUnlocked) continue;
        if (*isUnlocked) {
            row->SetUnlockedPlugin();
            if (!row->IsUnlockedLocal()) row->UnlockLocal();
        } else if (row->IsUnlockedLocal()) {
            row->UnlockPlugin();
        }
    }
}

void CountLink(std::string_view service)
{
    GameData::achievements().a_connectSocialProfiles2()->AddUniqueItem(
        service, DAchievements::UniqueItemAchievementCondition::UseCountOfItems);
}
