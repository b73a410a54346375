#include "match/players/PlayerShape.h"

std::string_view GetName(PlayerShape shape)
{
    switch (shape) {
    case PlayerShape::Circle:
        return "game_map_pieces_circle";
    case PlayerShape::Triangle:
        return "game_map_pieces_triangle";
    case PlayerShape::Square:
        return "game_map_pieces_square";
    case PlayerShape::Hexagon:
        return "game_map_pieces_hexagon";
    case PlayerShape::Diamond:
        return "game_map_pieces_diamond";
    case PlayerShape::Cloud:
        return "game_map_pieces_cloud";
    }
    return {};
}
