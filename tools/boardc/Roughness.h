#pragma once
#include <glm/glm.hpp>

// Random hills from -1 to 1, about one unit wide, with finer ones on them. Each layer lies turned to the one before, so
// that no grid shows.
double GetRoughness(glm::dvec2 point, int layers, unsigned seed);
