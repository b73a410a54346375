/*
 * Shows both troop counts and fills the soldier's image by the share of defeated troops, growing
 * along with the counts.
 */
#include "screens/profile/ProfileTroops.h"
#include "engine/canvas/Image.h"
#include "screens/menus/TroopFigure.h"
#include "ui/elements/PartFinder.h"

float ProfileTroops::FillShare(int defeated, int lost)
{
    constexpr float chest = 0.75f; // above it every win shows
    if (defeated + lost <= 0) return 0;
    const float share = float(defeated) / float(defeated + lost);
    // Lower shares are pressed down: 0.5 fills 0.375 and 0.6 fills 0.45, while 0.75 and more stay
    // as they are.
    return share < chest ? share * chest : share;
}

void ProfileTroops::Enter(int defeated, int lost, const AvatarData& looks)
{
    ShowCount("left/defeated", defeated);
    ShowCount("right/lost", lost);
    for (const char* piece : {"shadow", "soldier"}) PartFinder::Get<TroopFigure>(Self(), piece)->Wear(looks);
    Image* soldier = PartFinder::Get<Image>(Self(), "soldier");
    const float share = FillShare(defeated, lost);
    Grow("soldier", [soldier, share](float grown) { soldier->SetFilledShare(share * grown); });
}
