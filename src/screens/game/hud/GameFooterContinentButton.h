#pragma once
#include "engine/base/Event.h"
#include "engine/controls/InputEvents.h"
#include "ui/elements/UIComponent.h"

class Button;

// Shows the continents while it is held; a tap shows them until the next one.
class GameFooterContinentButton final : public UIComponent, public PressHandler {
public:
    void Created() override;
    void Step() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

private:
    static constexpr double TIME_HOLD_THRESHOLD = 0.15; // seconds
    static void Show(bool isShown);

    Ref<Button> _button;
    double _timeDown = 0;
    bool _isDown = false;
    EventToken _clicked;
};
