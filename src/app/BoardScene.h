#pragma once
#include "map/BoardLabels.h"
#include "map/BoardView.h"
#include "map/GameCamera.h"

// A board to look at, with its camera: the map that --map names, or the classic one. It appears when its files are
// read.
class BoardScene : public Component {
public:
    void Created() override;
    void ShowNames() { _showsNames = true; } // over the pieces of six players
    void Step() override;

    BoardView* Board() const { return _board.Get(); } // none while its files are read
    GameCamera& Camera() const { return *_camera; }

private:
    void AddNames();

    Ref<GameCamera> _camera;
    Ref<BoardView> _board;
    bool _showsNames = false;
};
