/*
 * Writes the two times at once as text, while the two numbers of turns go through ShowCount and
 * grow with the panel.
 */
#include "screens/profile/ProfileSpeed.h"
#include "core/values/ToolsString.h"

void ProfileSpeed::Enter(int fastestTime, int fastestTurn, int slowestTime, int slowestTurn)
{
    ShowText("fastest/texts/time", ToolsString::SecondsToTimeString(float(fastestTime), false));
    ShowText("slowest/texts/time", ToolsString::SecondsToTimeString(float(slowestTime), false));
    ShowCount("fastest/texts/turns/value", fastestTurn);
    ShowCount("slowest/texts/turns/value", slowestTurn);
}
