/*
 * On a TV only "Submit" counts; elsewhere the left button is asked first, then the touches. A
 * finger counts only in its first phase, so holding it down does not repeat the press.
 */
#include "ui/elements/AnyPress.h"
#include "core/device/Platform.h"
#include "engine/controls/Input.h"

bool AnyPress()
{
    if (Platform::isTvOS()) return Input::IsPressed("Submit");
    if (Input::IsPressed(PointerButton::Left)) return true;
    for (const Input::Touch& touch : Input::Touches())
        if (touch.phase == Input::Touch::Phase::Began) return true;
    return false;
}
