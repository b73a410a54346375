#pragma once
#include "engine/Texture.h"
#include "geometry/BoardGeometry.h"

// All that a board is drawn with, shared by everyone who shows it. Loaded by the name "boards/" + the map's id.
class BoardAsset : public Referable {
public:
    BoardAsset(BoardGeometry geometry, Picture land, Picture sea);

    const BoardGeometry geometry;
    const Texture land; // the light on it, half as bright
    const Texture sea;  // where its coasts are
};

// Once, at start-up.
void RegisterBoardReader();
