/*
 * Keeps an unowned pointer to the present host, or falls back on one that shows nothing.
 */
#include "network/talk/TalkHost.h"

static TalkHost* current = nullptr;

TalkHost::~TalkHost()
{
    // Another host may have been set since, and that one must stay.
    if (current == this) current = nullptr;
}

TalkHost& TalkHost::Current()
{
    static TalkHost nowhere;
    return current ? *current : nowhere;
}

void TalkHost::Set(TalkHost* host)
{
    current = host;
}
