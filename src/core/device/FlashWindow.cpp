/*
 * Switches the flashing of the window on or off. Count and timeout have no effect, so both ways to
 * start do the same.
 */
#include "core/device/FlashWindow.h"
#include "engine/drawing/Window.h"

bool FlashWindow::FlashUntilFocused(uint32_t count, uint32_t timeout)
{
    return Window::Flash(true);
}

bool FlashWindow::FlashUntilStopped(uint32_t count, uint32_t timeout)
{
    return Window::Flash(true);
}

bool FlashWindow::Stop()
{
    return Window::Flash(false);
}
