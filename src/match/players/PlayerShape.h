#pragma once
#include <string_view>

// The sign of a seat for colour-blind players.
enum class PlayerShape { Circle = 0, Triangle = 1, Square = 2, Hexagon = 3, Diamond = 4, Cloud = 5 };

std::string_view GetName(PlayerShape shape); // of its sprite
