/*
 * Splits one set of match statistics among the panels of a profile. Five categories fill the
 * panels of wins and losses, and the totals feed troops, speed and dice. Each panel is looked up
 * by its path beneath this element on every call and runs its own animation, so nothing is stored
 * here and Enter can be called again with other data.
 */
#include "screens/profile/ProfileStatistics.h"
#include "backend/matches/ZorvGameStatsData.h"
#include "data/DTranslation.h"
#include "screens/profile/ProfileCount.h"
#include "screens/profile/ProfileDice.h"
#include "screens/profile/ProfileRate.h"
#include "screens/profile/ProfileSpeed.h"
#include "screens/profile/ProfileStreak.h"
#include "screens/profile/ProfileTroops.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/UICopy.h"

void ProfileStatistics::Enter(const ZorvGameStatsData& stats, const AvatarData& looks)
{
    const auto rate = [this](const char* path, const char* title, const ZorvGameStatsData::Category& category) {
        // A missing category is replaced by default statistics, so its panel is filled as well and
        // doesn't keep the numbers of an earlier call.
        const ZorvGameCategoryStatsData games = category.value_or(ZorvGameCategoryStatsData());
        PartFinder::Get<ProfileRate>(Self(), path)
            ->Enter(UICopy::Row(title)->copy(), games.GamesWon(), games.GamesLost());
    };
    rate("rates/online", "ui_profile_gamesOnline", stats.Online());
    rate("rates/friends", "ui_profile_gamesFriends", stats.PlayFriends());
    rate("rates/passAndPlay", "ui_home_btnPassPlay", stats.PassAndPlay());
    rate("rates/singlePlayer", "ui_home_btnSinglePlayer", stats.Singleplayer());
    rate("rates/scenario", "ui_scenario_title", stats.Scenario());

    const ZorvGameCategoryStatsData& total = stats.Total();
    PartFinder::Get<ProfileCount>(Self(), "count")->Enter(stats);
    PartFinder::Get<ProfileTroops>(Self(), "troops/inside")->Enter(total.TroopsDefeated(), total.TroopsLost(), looks);
    PartFinder::Get<ProfileStreak>(Self(), "streak")->Enter(stats.WinStreak(), stats.LossStreak());
    PartFinder::Get<ProfileSpeed>(Self(), "speed")
        ->Enter(total.FastestWinTime(), total.FastestWinMoves(), total.SlowestWinTime(), total.SlowestWinMoves());
    std::array<float, 6> faces;
    // Index 0 ends up at die1 and index 5 at die6.
    for (int i = 0; i < 6; ++i) faces[std::size_t(i)] = total.GetDiceRollPercetage(i);
    PartFinder::Get<ProfileDice>(Self(), "dice")->Enter(faces);
}
