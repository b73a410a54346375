#include "engine/controls/Button.h"

void Button::Press()
{
    if (IsEnabledInTree() && IsInteractable()) Clicked.Raise();
}

void Button::OnClick(const PointerEvent& event)
{
    if (event.button == PointerButton::Left) Press();
}

void Button::OnSubmit()
{
    if (!IsInteractable()) return;
    ShowPressed(true);
    _release.Kill();
    _release = Delay(*this, 0.1, [this] { ShowPressed(false); });
    Press();
}
