#pragma once
#include "screens/game/GameModule.h"

class Graphic;

// How much of the turn has passed: a line along the top edge in the colour of the player on turn.
class GameTimer final : public GameModule {
public:
    float timeRemaining() const; // seconds; 60 without a limit
    void OnUpdateState();
    void SetTimeBar(float share);

    void Init() override;
    void OnUpdate() override;

private:
    Ref<Rectangle> _background;
    Ref<Graphic> _bar, _highlight;
};
