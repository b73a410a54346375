#pragma once
#include "engine/scene/Object.h"
#include <cstdint>

// The layers that have a name: the board, and what is only seen in pictures on the canvas. Things are put on the number
// of one, cameras see its mask.
class Layer {
public:
    static constexpr std::string_view Map = "Map", UI3D = "UI3D", UI3D_Dice = "UI3D Dice",
                                      UI3D_TroopPiece = "UI3D Troop Piece";

    static int Map_ID() { return LayerNumber(Map); }
    static int UI3D_ID() { return LayerNumber(UI3D); }
    static int UI3D_DiceID() { return LayerNumber(UI3D_Dice); }
    static int UI3D_TroopPieceID() { return LayerNumber(UI3D_TroopPiece); }

    static uint32_t Map_Mask() { return 1u << Map_ID(); }
    static uint32_t UI3D_Mask() { return 1u << UI3D_ID(); }
    static uint32_t UI3D_DiceMask() { return 1u << UI3D_DiceID(); }
    static uint32_t UI3D_TroopPieceMask() { return 1u << UI3D_TroopPieceID(); }
};
