#pragma once
#include "engine/scene/Tween.h"
#include "screens/game/announcements/GameAnnouncementBase.h"

// The greeting at the start of a match: who plays here, in which colour, and when it is their turn.
class GameAnnouncementGetReady final : public GameAnnouncementBase {
public:
    void Open(const GameAnnouncementCall& call) override;
    void Close() override { _flight.Kill(); }
    double Duration() const override { return Waits; }

private:
    void ShowPlayer(const Player& player);

    Tween _flight; // to the player's place beside the board
};
