#include "screens/profile/ProfileRate.h"

void ProfileRate::Enter(std::string_view title, int won, int lost)
{
    ShowText("head/title", title);
    ShowCount("rate/won", won);
    ShowCount("rate/lost", lost);
    ShowBar("rate/track/bar", float(won) / float(won + lost));
}
