#pragma once
#include "platform/services/OutsideService.h"
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

// The program that lights keyboards, mice and headsets. There is none for Linux.
class GameSenseClient : public OutsideService<GameSenseClient> {
public:
    struct Color {
        uint8_t red = 0, green = 0, blue = 0;
        bool operator==(const Color&) const = default;
    };
    enum class Zone { AllKeys, EachKey, Mouse, Earcups };

    virtual bool IsAvailable() const { return false; }
    virtual void RegisterGame(std::string_view name, std::string_view displayName, int iconColor,
                              std::string_view developer)
    {
    }
    virtual void SetEnabled(bool isOn) {}
    // The zone takes the colour at the value that is sent; each key has its own colour, from a picture.
    virtual void BindEvent(std::string_view name, int maximum, Zone zone, const std::vector<Color>& colors) {}
    virtual void SendEvent(std::string_view name, int value, std::span<const Color> picture) {}
    virtual void RemoveEvent(std::string_view name) {}
    virtual void RemoveGame() {}
};
