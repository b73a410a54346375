#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/PartFinder.h"

// How many ideas the assistant has that nobody has asked for yet; gone without any.
class GameAIAssistantAdviceCounter final : public PartFinder {
public:
    void SetCounter(int counter);
    void Shake(); // nothing new came to his mind

private:
    void StopAnimations();
    void AnimateIn();
    void AnimateOut();
    void Bounce();

    int _counter = -1; // the first one is always shown
    Tween _scale, _turn;
};
