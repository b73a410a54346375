#pragma once
#include "Board.h"
#include "engine/drawing/Picture.h"
#include <functional>

// Draws links, pieces and names over a picture of the board. The function tells which pixel, from the upper left, shows
// a point of the board; the scale is the pieces'.
void DrawOverlay(const Board& board, Picture& picture, const std::function<glm::dvec2(glm::dvec2)>& place,
                 double scale);
