#pragma once
#include "engine/drawing/Texture.h"
#include "geometry/BoardGeometry.h"
#include <future>

// All that a board is drawn with, shared by everyone who shows it. Loaded by the name "boards/" + the map's id.
class BoardAsset : public Referable {
public:
    explicit BoardAsset(const std::string& file); // the board's; its pictures lie beside it

    const Picture &hills, &cells; // the same for every board, and slow to compute
    const BoardGeometry geometry;
    const Texture land;   // the light on it
    const Texture sea;    // where its coasts are
    const Texture ground; // how high it is, how far the water and the next territory are

private:
    BoardAsset(const std::string& file, std::future<Picture> land, std::future<Picture> sea,
               std::future<Picture> ground);
    static const Picture& Hills();
    static const Picture& Cells();
};

// Once, at start-up.
void RegisterBoardReader();
