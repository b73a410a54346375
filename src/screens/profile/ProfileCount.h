#pragma once
#include "screens/profile/ProfilePanel.h"

class ZorvGameStatsData;

// How much somebody has played.
class ProfileCount final : public ProfilePanel {
public:
    void Enter(const ZorvGameStatsData& data);
};
