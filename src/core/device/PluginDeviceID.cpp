#include "core/device/PluginDeviceID.h"
#include "core/device/Platform.h"
#include "core/settings/Des56Bit.h"
#include "core/values/StringUtil.h"
#include "engine/base/Device.h"
#include "engine/base/SecureRandom.h"
#include <array>
#include <fmt/format.h>

std::string PluginDeviceID::HardwareID()
{
    static const std::string hardwareID =
        fmt::format("{}_{}_{}", int(Platform::OS()), int(Platform::backend()), GenerateOldHardwareID());
    return hardwareID;
}

std::string PluginDeviceID::GenerateOldHardwareID()
{
    return Device::Id();
}

std::string PluginDeviceID::DeviceID()
{
    static const std::string deviceID = GenerateDeviceID();
    return deviceID;
}

std::string PluginDeviceID::GenerateDeviceID()
{
    std::array<uint8_t, 11> random;
    SecureRandom::Fill(random);
    std::string name;
    for (uint8_t byte : random) name += "abcdefghijklmnopqrstuvwxyz012345"[byte % 32];
    return StringUtil::ToLower(StringUtil::MD5Encode(Des56Bit::Encrypt(name + "_" + HardwareID())));
}
