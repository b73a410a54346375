#pragma once
#include "Recipe.h"

// Every touch of the sound's dice with the table: they land one after the other, jump on corners and edges, lower each
// time, and rock until they lie still. The same for all of its layers.
std::vector<Touch> Throw(const Recipe& recipe);
