#pragma once
#include "Recipe.h"
#include "Stereo.h"

// Renders a sound whole: all its layers in their room, at its loudness, with ends that don't click.
Stereo Mix(const Recipe& recipe);
