#pragma once
#include "map/BoardView.h"
#include "map/GameCamera.h"

class GameMap;

// A board to look at, with its camera: the map that --map names, or the classic one. It appears when its files are
// read.
class BoardScene final : public Component {
public:
    void Created() override;
    void ShowNames() { _showsNames = true; } // over the pieces of six players
    void Step() override;

    BoardView* Board() const { return _board.Get(); } // none while its files are read
    GameCamera& Camera() const { return *_camera; }

private:
    void AddNames();
    void StartMatch();

    Ref<GameCamera> _camera;
    Ref<BoardView> _board;
    Ref<GameMap> _labels;
    bool _showsNames = false;
};
