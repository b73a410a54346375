#pragma once
#include "engine/Event.h"
#include "engine/Tween.h"
#include "ui/UIComponent.h"

// Something said beside a point. The next press, wherever it is, closes it.
class SpeechBubble : public UIComponent {
public:
    Event<SpeechBubble&> OnDestroyed;

    bool IsOpen() const { return _shownInFrame >= 0; }
    void ProcessInput() { Remove(); }
    void Remove();

    void Step() override;

protected:
    void Grow(); // into sight

private:
    int _shownInFrame = -1;
    Tween _growth;
};
