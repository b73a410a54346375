#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

// Something said beside a point. The next press, wherever it is, closes it.
class SpeechBubble : public UIComponent {
public:
    Event<SpeechBubble&> OnDestroyed;

    bool IsOpen() const { return _shownInFrame >= 0; }
    void ProcessInput() { Remove(); }
    void Remove();

    void Step() override;
    void Disabled() override { _wasHidden = IsOpen(); }

protected:
    void Grow(); // into sight

private:
    int _shownInFrame = -1;
    bool _wasHidden = false; // with its screen: nobody waits for it any more
    Tween _growth;
};
