/*
 * Passes text to and from the device's clipboard. On tvOS a call logs an error instead, a write is
 * dropped and a read gives an empty text.
 */
#include "core/device/Clipboard.h"
#include "core/device/Platform.h"
#include "engine/base/Device.h"
#include "engine/base/Log.h"

namespace {
bool IsThere()
{
    if (Platform::isTvOS()) Log::Error("Clipboard not supported on tvOS");
    return !Platform::isTvOS();
}
} // namespace

void Clipboard::SetText(const std::string& text)
{
    if (IsThere()) Device::SetClipboardText(text);
}

std::string Clipboard::GetText()
{
    return IsThere() ? Device::ClipboardText() : "";
}
