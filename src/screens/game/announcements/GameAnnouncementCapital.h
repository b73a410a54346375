#pragma once
#include "screens/game/announcements/GameAnnouncementBase.h"

// What capitals mean now: one has to be chosen, they count later, or they count from now on.
class GameAnnouncementCapital final : public GameAnnouncementBase {
public:
    void Open(const GameAnnouncementCall& call) override;
    double Duration() const override { return 3; }
    bool ClosesOnTap() const override { return true; }
};
