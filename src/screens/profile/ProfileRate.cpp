/*
 * Shows a title, two counts and the share of wins as a bar.
 */
#include "screens/profile/ProfileRate.h"

void ProfileRate::Enter(std::string_view title, int won, int lost)
{
    ShowText("head/title", title);
    ShowCount("rate/won", won);
    ShowCount("rate/lost", lost);
    if (Object* whole = Self().Find("rate/track/played")) whole->SetActive(won + lost > 0); // the losses behind the bar
    // Without matches this is 0 / 0, a NaN for which BarShare returns 0.
    ShowBar("rate/track/bar", float(won) / float(won + lost));
}
