/*
 * Picks the store link for the running platform; the order of the tests matters where two of them
 * hold.
 */
#include "data/DLink.h"
#include "core/device/Platform.h"

std::string_view DLink::PlatformLink() const
{
    if (Platform::isAmazon()) return amazonLink; // an Android build too
    if (Platform::isAndroid()) return androidLink;
    if (Platform::isIOS()) return iosLink;
    if (Platform::isTvOS()) return tvosLink;
    return Platform::isSteam() ? steamLink : std::string_view();
}
