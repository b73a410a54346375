#pragma once
#include "engine/drawing/MeshRenderer.h"
#include "geometry/BoardGeometry.h"

struct BoardMaterials;
class MapRegionInfo;

// A continent as the board shows it: the line around it, in the colour of who holds all of it, and a cover in its own
// colour for the view of the continents.
class RegionView : public Component {
public:
    void Init(const MapRegionInfo& info, const BoardGeometry::Region& geometry, BoardMaterials& materials);
    int ID() const { return _id; }

    void SetColorBorder(const glm::vec4& color); // black: nobody holds it
    bool IsShowContinent() const;
    void SetShowContinent(bool value);

private:
    int _id = -1;
    glm::vec4 _color{1};
    Ref<MeshRenderer> _edge, _cover;
};
