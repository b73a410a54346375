#pragma once
#include "screens/game/announcements/GameAnnouncementBase.h"

// Somebody has lost the last land.
class GameAnnouncementDefeated final : public GameAnnouncementBase {
public:
    void Open(const GameAnnouncementCall& call) override;
    double Duration() const override { return 2.5; }
};
