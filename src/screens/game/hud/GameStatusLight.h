#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

class Graphic;

// One step of a turn in the status panel. The present one blinks in the player's colour.
class GameStatusLight final : public UIComponent {
public:
    enum class State { Inactive = 0, Active = 1 };

    void Initialize();
    void SetState(State state);
    void SetColor(const glm::vec4& color); // of the blinking

private:
    void Blink();

    State _state = State::Inactive;
    Ref<Graphic> _active, _highlight;
    Tween _blink;
};
