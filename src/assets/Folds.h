#pragma once
#include "engine/drawing/Mesh.h"

// For each vertex: 1 in the open, less in folds, where other parts of the thing stand close before it.
std::vector<float> Openness(const Mesh& mesh, float reach);
