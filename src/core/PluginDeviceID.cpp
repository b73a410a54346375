/*
 * Builds two identifiers: one derived from the platform and the machine, and one that also mixes
 * in random letters. Both are made at the first request and then stay the same until the program
 * ends.
 */
#include "core/PluginDeviceID.h"
#include "core/Des56Bit.h"
#include "core/Platform.h"
#include "core/StringUtil.h"
#include "engine/SecureRandom.h"
#include <array>
#include <fmt/format.h>
#include <fstream>
#include <unistd.h>

namespace {
std::string MachineName()
{
    std::string name;
    // The host name serves when the file is missing or holds no word.
    if (std::ifstream("/etc/machine-id") >> name) return name;
    char host[256] = {};
    // One byte less than the buffer, so a name that is cut still ends in a zero.
    gethostname(host, sizeof host - 1);
    return host;
}
} // namespace

std::string PluginDeviceID::HardwareID()
{
    // Platform must be set up before the first call, as later changes to it no longer show.
    static const std::string hardwareID =
        fmt::format("{}_{}_{}", int(Platform::OS()), int(Platform::backend()), GenerateOldHardwareID());
    return hardwareID;
}

std::string PluginDeviceID::GenerateOldHardwareID()
{
    // The machine's own name stays on the machine.
    return StringUtil::ToLower(StringUtil::MD5Encode("zorv " + MachineName()));
}

std::string PluginDeviceID::DeviceID()
{
    static const std::string deviceID = [] {
        std::array<uint8_t, 11> random;
        SecureRandom::Fill(random);
        std::string name;
        // There are 32 characters and 256 is a multiple of 32, so each is equally likely.
        for (uint8_t byte : random) name += "abcdefghijklmnopqrstuvwxyz012345"[byte % 32];
        return StringUtil::ToLower(StringUtil::MD5Encode(Des56Bit::Encrypt(name + "_" + HardwareID())));
    }();
    return deviceID;
}
