/*
 * Writes somebody's completed games and hours played into the panel's two values.
 */
#include "screens/profile/ProfileCount.h"
#include "backend/matches/ZorvGameStatsData.h"

void ProfileCount::Enter(const ZorvGameStatsData& data)
{
    ShowCount("games/texts/value", data.GamesCompleted());
    ShowCount("hours/texts/value", data.Total().HoursPlayed());
}
