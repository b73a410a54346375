#pragma once
#include <string>

// The two identifiers of an installation. Each is made at the first question and kept for the run.
class PluginDeviceID {
public:
    static std::string HardwareID();            // build, backend and machine: "8_0_…"
    static std::string GenerateOldHardwareID(); // as earlier versions stored it: the machine alone
    static std::string DeviceID();              // 32 hexadecimal digits

    static std::string GenerateDeviceID(); // never the same twice: whoever needs it again has to store it
};
