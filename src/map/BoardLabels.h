#pragma once
#include "engine/drawing/Camera.h"
#include "map/GameMapPuck.h"
#include "match/MapInfo.h"

class GameCamera;
class BoardView;

// The pieces and names over a board, on the canvas before it. They follow the camera.
class BoardLabels final : public UIComponent {
public:
    class Item { // over one territory
    public:
        Item(const MapTerritoryInfo& territory, GameMapPuck& puck, Label& name);
        int Units() const { return _units; }
        void SetUnits(int units);
        void SetColor(const glm::vec4& color); // the owner's
        void TerritoryNameVisible(bool visible);
        void UpdatePosition(const Camera& camera, const Canvas& canvas, float labelScale);

    private:
        const MapTerritoryInfo* _territory;
        int _units = 0;
        Ref<GameMapPuck> _puck;
        Ref<::Label> _territoryLabel;
    };

    static BoardLabels& Create(const BoardView& board, GameCamera& camera, Object& parent); // behind what stands there

    Item& Label(int territoryID) { return _labels.at(territoryID); }
    void ShowNames(bool visible);

    void LateStep() override;

private:
    Ref<GameCamera> _camera;
    std::vector<Item> _labels; // by the territories' ids
    unsigned _cameraPlace = ~0u;
    glm::vec2 _canvasSize{0};
};
