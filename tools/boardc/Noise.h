#pragma once
#include <glm/glm.hpp>

// Smooth random heights, the same on every machine.
class Noise {
public:
    static double At(glm::dvec2 point, unsigned seed);                   // -1 to 1, hills about one unit wide
    static double Layers(glm::dvec2 point, int layers, unsigned seed);   // finer and lower with each layer
};
