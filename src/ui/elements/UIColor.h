#pragma once
#include <glm/vec4.hpp>

// Three tones that go together, from one colour.
class UIColor {
public:
    struct ColorGradientInfo {
        glm::vec4 highlight, main, outline;
    };
    static ColorGradientInfo GetGradient(const glm::vec4& primary);
};
