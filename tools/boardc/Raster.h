#pragma once
#include "Grid.h"
#include "Lines.h"
#include <functional>

// Adds to each cell the share of it that lies inside the rings (even and odd, so holes stay free).
void FillRings(const GridFrame& frame, const std::vector<Ring>& rings, Cells<float>& cells);

// Softens values as a bell curve would; the radius in cells is about its deviation.
void Blur(const GridFrame& frame, Cells<float>& cells, int radius);

// Calls for every row, on all cores.
void EachRow(const GridFrame& frame, const std::function<void(int y)>& call);
