#pragma once

// Turns what SDL hears from mouse, keyboard, touch screen and controllers into reports for Input.
class InputDevices {
public:
    static void Read();
};
