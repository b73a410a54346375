#pragma once
#include "Grid.h"
#include <functional>

// Adds to each cell the share of it that lies inside the rings (even and odd, so holes stay free).
void FillRings(const GridFrame& frame, const std::vector<std::vector<glm::dvec2>>& rings, Cells<float>& cells);

// From a point to the line between two others.
double GetDistance(glm::dvec2 point, glm::dvec2 a, glm::dvec2 b);

// Softens values as a bell curve would; the radius in cells is about its deviation.
void Blur(const GridFrame& frame, Cells<float>& cells, int radius);

// Calls for every row, on all cores.
void EachRow(const GridFrame& frame, const std::function<void(int y)>& call);
