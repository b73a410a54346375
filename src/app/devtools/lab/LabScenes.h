#pragma once
#include <array>
#include <string_view>

// The stand-alone scenes of developers: --development --scene lab.
class LabScenes {
public:
    static constexpr std::array<std::string_view, 3> Names() { return {"lab", "benchmark", "dice-simulator"}; }
    static void Open(std::string_view name);
};
