#pragma once
#include "Recipe.h"
#include <vector>

// Plays one note of a layer, alone and in mono: `semitones` above its own pitch, held for `seconds`, touched so many
// decibels harder.
std::vector<float> PlayNote(const Layer& layer, double semitones, double seconds, double force, Random& random);
