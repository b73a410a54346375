/*
 * Keeps the current host; null brings back the silent one.
 */
#include "ui/screens/UIHost.h"

namespace {
UIHost nobody;
UIHost* host = &nobody;
} // namespace

UIHost& UIHost::Get()
{
    return *host;
}

void UIHost::Set(UIHost* newHost)
{
    host = newHost ? newHost : &nobody;
}
