#pragma once
#include "engine/drawing/MeshRenderer.h"
#include "engine/scene/Tween.h"
#include "geometry/BoardGeometry.h"

struct BoardMaterials;
class MapTerritoryInfo;

// A territory as the board shows it: its ground, in one colour, and the bright line along its border. On maps that wrap
// around, the copy beyond the edge follows it.
class TerritoryView : public Component {
public:
    void Init(const MapTerritoryInfo& info, const BoardGeometry::Territory& geometry, BoardMaterials& materials);
    int ID() const { return _id; }

    // Of the ground. The second one gets there within a moment.
    void SetTilingColor(const glm::vec4& color);
    void ChangeTargetTilingColor(const glm::vec4& color, bool tween);
    const glm::vec4& TilingColor() const { return _tilingColor; }

    // More or less saturation and brightness, in points of 100: how the tables tell land that rests from land that can
    // be chosen.
    static glm::vec4 Shifted(const glm::vec4& color, float saturation, float brightness);

    void SetHighlight(bool visible);
    void SetHighlightColor(const glm::vec4& color);

private:
    struct Place { // the territory itself, and its copy
        Ref<MeshRenderer> tiling, highlight;
    };
    Place Show(Object& object, const BoardGeometry::Territory& geometry, BoardMaterials& materials);

    int _id = -1;
    Place _places[2];
    glm::vec4 _tilingColor{1}, _tweenStart{1}, _tweenTarget{1};
    Tween _tilingColorTween;
};
