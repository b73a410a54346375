#pragma once
#include "engine/base/Rect.h"

class Rectangle;
class Territory;

// Where land of the board is seen at the moment.
class GameMapArea {
public:
    static Rect Of(const Territory& territory, const Rectangle& space); // empty while it isn't shown
};
