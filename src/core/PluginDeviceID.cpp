#include "core/PluginDeviceID.h"
#include "core/Platform.h"
#include "engine/SecureRandom.h"
#include <array>
#include <fmt/format.h>

std::string PluginDeviceID::HardwareID()
{
    return fmt::format("{}_{}_{}", int(Platform::OS()), int(Platform::backend()), GenerateOldHardwareID());
}

std::string PluginDeviceID::GenerateOldHardwareID()
{
    return {};
}

std::string PluginDeviceID::DeviceID()
{
    static const std::string id = [] {
        std::array<uint8_t, 16> bytes;
        SecureRandom::Fill(bytes);
        std::string digits;
        for (uint8_t byte : bytes) digits += fmt::format("{:02x}", byte);
        return digits;
    }();
    return id;
}
