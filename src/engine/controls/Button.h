#pragma once
#include "engine/controls/Selectable.h"

// Does something when it is clicked, or submitted by key.
class Button : public Selectable, public ClickHandler, public SubmitHandler {
public:
    Event<> Clicked;

    void OnClick(const PointerEvent& event) override;
    void OnSubmit() override;

private:
    void Press();
    Tween _release;
};
