#pragma once
#include "engine/scene/Tween.h"
#include "screens/game/announcements/GameAnnouncementBase.h"

// A band that slides over the board with the name of the phase that begins, and the face of whose it is.
class GameAnnouncementPhaseChange final : public GameAnnouncementBase {
public:
    static bool ShouldShow(const Player& player);

    void Open(const GameAnnouncementCall& call) override;
    void Close() override;
    double Duration() const override { return 1.6; }
    bool ClosesOnTap() const override { return true; }

private:
    Tween _in, _out;
};
