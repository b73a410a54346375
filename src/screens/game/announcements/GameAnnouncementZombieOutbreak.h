#pragma once
#include "screens/game/announcements/GameAnnouncementBase.h"

class Skeleton;

// The dead have taken land: a hand comes out of the ground.
class GameAnnouncementZombieOutbreak final : public GameAnnouncementBase {
public:
    void Initialize() override;
    void Open(const GameAnnouncementCall& call) override;
    double Duration() const override { return _duration; }
    bool ClosesOnTap() const override { return true; }

private:
    static std::string Message(const GameAnnouncementZombieOutbreakInfo& outbreak);

    double _duration = 0;
    Ref<Skeleton> _hand;
};
