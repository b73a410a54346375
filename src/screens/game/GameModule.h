#pragma once
#include "ui/screens/BaseModule.h"

class GameScreen;

// A part of the match screen, which hands itself in before it sets the part up.
class GameModule : public BaseModule {
public:
    GameScreen& Screen() const { return *_screen; }

private:
    friend class GameScreen;
    GameScreen* _screen = nullptr;
};
