#pragma once
#include "engine/scene/Tween.h"

// Moves all tweens once a frame; Loop drives it.
class TweenRunner {
public:
    static void Run();
    static void KillEvery();
};
