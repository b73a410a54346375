/*
 * Reads facts about a Linux machine from system files and its network interfaces, and hands the
 * desktop services to SDL. Clipboard and display calls check first that SDL's video is running;
 * without it the clipboard is a string of this process. Id keeps its result for the whole run,
 * IsOnline looks at the interfaces again after a second.
 */
#include "engine/base/Device.h"
#include "engine/base/Clock.h"
#include "engine/base/Crypto.h"
#include "engine/base/DataFolder.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "engine/base/SecureRandom.h"
#include "engine/base/WebAddress.h"
#include <SDL.h>
#include <fmt/ranges.h>
#include <ifaddrs.h>
#include <net/if.h>

namespace {
std::string FirstLine(const std::string& path)
{
    std::string text = SafeFile::Read(path).value_or("");
    // Without a line break find gives npos, and substr takes the whole text.
    return text.substr(0, text.find('\n'));
}

template <class Bytes> std::string ToHex(const Bytes& bytes)
{
    return fmt::format("{:02x}", fmt::join(bytes, ""));
}

// For a machine that has no id of its own. Where nothing can be written it lasts as long as the program.
std::string OwnId()
{
    std::array<uint8_t, 16> random;
    SecureRandom::Fill(random);
    std::string id = ToHex(random);
    try {
        std::string file = DataFolder::File("machine-id"), known = FirstLine(file);
        // An id stored by an earlier run wins over the new random one.
        if (!known.empty()) return known;
        SafeFile::Write(file, id + "\n");
    } catch (const std::exception& failure) {
        Log::Warning(std::string("This machine gets another id next time: ") + failure.what());
    }
    return id;
}

bool HasNetwork()
{
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return false;
    bool isFound = false;
    for (ifaddrs* one = all; one; one = one->ifa_next) {
        // The loopback interface is up even on a machine without a network, so it must not count.
        bool isUp = (one->ifa_flags & IFF_UP) && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
        // An interface without an address has a null ifa_addr.
        int family = one->ifa_addr ? one->ifa_addr->sa_family : AF_UNSPEC;
        isFound |= isUp && (family == AF_INET || family == AF_INET6);
    }
    freeifaddrs(all);
    return isFound;
}

std::string ownClipboard; // without a desktop
} // namespace

std::string Device::Model()
{
    return FirstLine("/sys/class/dmi/id/product_name");
}

std::string Device::Id()
{
    static const std::string id = [] {
        std::string machine = FirstLine("/etc/machine-id");
        // The text before the machine's id is part of the hash: changing it would give every
        // machine another id.
        return ToHex(Crypto::Md5("zorv " + (machine.empty() ? OwnId() : machine)));
    }();
    return id;
}

bool Device::IsOnline(const std::string& serverAddress)
{
    static double asked = -1;
    static bool hasNetwork = false, isServerHere = false;
    static std::string known; // screens ask in every frame
    // The address is parsed only when it differs from the last one.
    if (serverAddress != known) isServerHere = WebAddress(known = serverAddress).IsOnThisMachine();
    if (isServerHere) return true;
    // Asks at first, after a second, and when the clock has gone back, which would otherwise keep
    // the old answer for long.
    if (asked < 0 || Clock::Real() - asked > 1 || Clock::Real() < asked) {
        asked = Clock::Real();
        hasNetwork = HasNetwork();
    }
    return hasNetwork;
}

std::string Device::ClipboardText()
{
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return ownClipboard;
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    // SDL leaves the text to the caller, so it is copied and then freed.
    SDL_free(text);
    return copy;
}

void Device::SetClipboardText(const std::string& text)
{
    ownClipboard = text;
    if (SDL_WasInit(SDL_INIT_VIDEO) && SDL_SetClipboardText(text.c_str()) != 0)
        Log::Warning(std::string("Nothing was copied: ") + SDL_GetError());
}

bool Device::OpenInBrowser(const std::string& address)
{
    // Checked before SDL sees it, since the desktop would also open other kinds of address, such
    // as files.
    if (const WebAddress page(address); !page.isWeb && !page.isStore) {
        Log::Warning("This is no web address: " + address);
        return false;
    }
    return SDL_OpenURL(address.c_str()) == 0; // starts the program without a shell
}

void Device::KeepDisplayAwake(bool awake)
{
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    if (awake)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}
