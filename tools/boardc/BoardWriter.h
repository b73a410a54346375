#pragma once
#include "Board.h"
#include "MapRow.h"

// The board's description as the match reads it.
std::string WriteDescription(const Board& board, const MapRow& map, double zoom);
