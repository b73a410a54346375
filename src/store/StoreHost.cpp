/*
 * Keeps the one current host; setting null brings back the silent one, so Get always has something
 * to return.
 */
#include "store/StoreHost.h"

namespace {
StoreHost silent;
StoreHost* current = &silent;
} // namespace

StoreHost& StoreHost::Get()
{
    return *current;
}

void StoreHost::Set(StoreHost* host)
{
    current = host ? host : &silent;
}
