/*
 * Pops a bubble up from nothing and removes it at the next press, or once it steps again after
 * being hidden.
 */
#include "ui/widgets/SpeechBubble.h"
#include "engine/base/Clock.h"
#include "ui/elements/AnyPress.h"

void SpeechBubble::Grow()
{
    _shownInFrame = Clock::Frame();
    Self().SetLocalScale(glm::vec3(0));
    _growth.Kill();
    _growth = Tween::Scale(Self(), 1, 0.2);
    _growth.SetEase(Ease::BackOut);
}

void SpeechBubble::Step()
{
    if (_wasHidden || (Clock::Frame() != _shownInFrame && AnyPress())) ProcessInput(); // not the press that opened it
}

void SpeechBubble::Remove()
{
    // A listener may destroy the bubble, so this reference is checked before Destroy is called.
    Ref<SpeechBubble> self = this;
    _growth.Kill();
    OnDestroyed.Raise(*this);
    if (self) Self().Destroy();
}
