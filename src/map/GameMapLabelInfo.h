#pragma once
#include "engine/drawing/Camera.h"
#include "map/GameMapPuck.h"
#include "match/MapInfo.h"

// What stands over one territory on the canvas: the piece with the number of units, and the name below it.
class GameMapLabelInfo {
public:
    GameMapLabelInfo(const MapTerritoryInfo& territory, GameMapPuck& puck, Label& name);

    int Units() const { return _units; }
    void SetUnits(int units);
    void SetColor(const glm::vec4& color); // the owner's
    void TerritoryNameVisible(bool visible);
    void UpdatePosition(const Camera& camera, const Canvas& canvas, float labelScale); // when the camera has moved

private:
    const MapTerritoryInfo* _territory;
    int _units = 0;
    Ref<GameMapPuck> _puck;
    Ref<Label> _territoryLabel;
};
