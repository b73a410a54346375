/*
 * Keeps one current set of screens, at first a default that shows nothing.
 */
#include "network/NetworkScreens.h"

namespace {
NetworkScreens unseen;
NetworkScreens* current = &unseen;
} // namespace

NetworkScreens& NetworkScreens::Get()
{
    return *current;
}

void NetworkScreens::Set(NetworkScreens* screens)
{
    // Null restores the default.
    current = screens ? screens : &unseen;
}
