#pragma once
#include "map/MapScreen.h"

class GameScreen;

// Hands what the board asks of the screen around it to the module that does it.
class GameMapScreen final : public MapScreen {
public:
    explicit GameMapScreen(GameScreen& screen) : _screen(screen) {}

    void StartBattle() override;
    void SetHeaderButtonsVisible(bool visible) override;
    bool HasAnnouncement() const override;

private:
    GameScreen& _screen; // which owns this
};
