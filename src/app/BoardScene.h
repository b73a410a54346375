#pragma once
#include "map/BoardCamera.h"
#include "map/BoardView.h"

// A board to look at, with its camera: the map that --map names, or the classic one.
class BoardScene : public Component {
public:
    void Created() override;

private:
    Ref<BoardView> _board;
};
