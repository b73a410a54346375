#pragma once
#include "Board.h"

// The board as the game reads it.
std::string WriteDescription(const Board& board);
