#pragma once
#include "map/GameMapLabelInfo.h"

class BoardCamera;
class BoardView;

// The pieces and names over a board, on the canvas before it. They follow the camera.
class BoardLabels final : public UIComponent {
public:
    static BoardLabels& Create(const BoardView& board, BoardCamera& camera, Object& parent); // behind what stands there

    GameMapLabelInfo& Label(int territoryID) { return _labels.at(territoryID); }
    void ShowNames(bool visible);

    void LateStep() override;

private:
    Ref<BoardCamera> _camera;
    std::vector<GameMapLabelInfo> _labels; // by the territories' ids
    unsigned _cameraPlace = ~0u;
    glm::vec2 _canvasSize{0};
};
