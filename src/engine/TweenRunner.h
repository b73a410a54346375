#pragma once
#include "engine/Tween.h"

// Moves all tweens once a frame; Loop drives it.
class TweenRunner {
public:
    static void Run();
    static void KillEvery();
};
