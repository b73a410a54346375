#pragma once
#include "map/BoardCamera.h"
#include "map/BoardLabels.h"
#include "map/BoardView.h"

// A board to look at, with its camera: the map that --map names, or the classic one.
class BoardScene : public Component {
public:
    void Created() override;
    void ShowNames();               // over pieces in the continents' colours
    void ShowMatch(Object& screen); // land and pieces of four players, behind what stands on the screen

private:
    Ref<Camera> _camera;
    Ref<BoardView> _board;
};
