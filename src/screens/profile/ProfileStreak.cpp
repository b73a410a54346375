/*
 * Both streaks count up through ShowCount, each under its own path.
 */
#include "screens/profile/ProfileStreak.h"

void ProfileStreak::Enter(int win, int lose)
{
    ShowCount("win/texts/value", win);
    ShowCount("lose/texts/value", lose);
}
