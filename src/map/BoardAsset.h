#pragma once
#include "engine/drawing/Texture.h"
#include "geometry/BoardGeometry.h"

// All that a board is drawn with, shared by everyone who shows it. Loaded by the name "boards/" + the map's id.
class BoardAsset : public Referable {
public:
    explicit BoardAsset(const std::string& file); // the board's; its pictures lie beside it

    const BoardGeometry geometry;
    const Texture land;   // the light on it
    const Texture sea;    // where its coasts are
    const Texture ground; // how high it is, how far the water and the next territory are
};

// Once, at start-up.
void RegisterBoardReader();
