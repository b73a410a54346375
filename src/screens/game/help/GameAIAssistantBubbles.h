#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/PartFinder.h"

struct AIAdvice;

// A bubble that pops out of the assistant's button and goes back into it.
class GameAIAssistantBubble : public PartFinder {
public:
    void AnimateIn();
    void AnimateOut();
    void HideAtOnce();

private:
    Tween _animateTween;
};

// What he says.
class GameAIAssistantMessageBubble final : public GameAIAssistantBubble {
public:
    void ShowMessage(const AIAdvice& advice);
};

// Three dots that pulse while he thinks.
class GameAIAssistantThinkingBubble final : public GameAIAssistantBubble {
public:
    void Open(); // for a few seconds at most, also while the match stands still
    void Step() override;

private:
    Tween _delayTween;
};
