/*
 * Reports false from each call and flashes nothing, whatever count and timeout say.
 */
#include "core/FlashWindow.h"

bool FlashWindow::FlashUntilFocused(uint32_t count, uint32_t timeout)
{
    return false;
}

bool FlashWindow::FlashUntilStopped(uint32_t count, uint32_t timeout)
{
    return false;
}

bool FlashWindow::Stop()
{
    return false;
}
