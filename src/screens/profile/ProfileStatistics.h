#pragma once
#include "ui/elements/UIComponent.h"

class AvatarData;
class ZorvGameStatsData;

// All panels that tell how somebody has fought so far. Every profile has them: the own one, that of another player and
// the one in a match.
class ProfileStatistics final : public UIComponent {
public:
    void Enter(const ZorvGameStatsData& stats, const AvatarData& looks);
};
