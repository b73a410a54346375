#pragma once
#include "screens/game/announcements/GameAnnouncementBase.h"

// The device is handed to the next player, who presses Next.
class GameAnnouncementNextPlayer final : public GameAnnouncementBase {
public:
    void Open(const GameAnnouncementCall& call) override;
    double Duration() const override { return waits; }
};
