#pragma once
#include "Grid.h"

// For each cell the distance, in board units, to the nearest marked cell.
Cells<float> GetDistances(const GridFrame& frame, const Cells<char>& isMarked);
