#pragma once
#include "core/settings/GameEnums.h"
#include <glm/vec4.hpp>
#include <string>
#include <string_view>

class Graphic;

// A named colour of the board or the interface, with variants for people who see colours otherwise.
class DColorPreset {
public:
    std::string_view id;
    std::string_view group;                                             // no row has one
    glm::vec4 normal{0}, protanopia{0}, deuteranopia{0}, tritanopia{0}; // all zero: no variant
    std::string_view name;                                              // key of its text

    glm::vec4 GetColor() const; // as the player's settings want it
    glm::vec4 GetColor(ColorblindMode mode, float intensity) const;
    std::string HexString() const;
    std::string_view Name() const;
    void SetColor(Graphic* graphic) const; // nothing for none

    static const DColorPreset* GetContinentColor(int index); // white beyond the last
};
