#pragma once
#include "engine/Mesh.h"

// Darkens the folds of a solid thing: where other parts of it stand close before a vertex, less light gets there.
void DarkenFolds(Mesh& mesh, float reach);
