#pragma once
#include "Board.h"
#include "MapRow.h"

// What makes a board unfit for play, each fault with its place in the source.
std::vector<std::string> FindFaults(const Board& board, const MapRow& map);
