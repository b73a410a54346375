#pragma once
#include "match/turns/GameControl.h"

// World domination, with or without a limit of rounds or land.
class ClassicGameControl : public GameControl {
public:
    using GameControl::GameControl;
};
