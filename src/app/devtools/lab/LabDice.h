#pragma once
#include "app/devtools/lab/GameDie.h"

// The older dice of the game, as objects to look at.
namespace Lab {
Object& MakeGameDice(Object& parent); // glows
Object& MakeGameDie(Object& parent);  // a five in blue, from a picture of all faces
} // namespace Lab
