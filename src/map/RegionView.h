#pragma once
#include "engine/drawing/MeshRenderer.h"
#include "geometry/BoardGeometry.h"
#include "match/board/Region.h"

struct BoardMaterials;
class MapRegionInfo;

// A continent as the board shows it: the line around it, in the colour of whoever holds all of it, and a cover in its
// own colour for the view of the continents. When somebody completes it, the line flashes; so does that of each owner
// when the cover goes.
class RegionView final : public Component {
public:
    void Init(const MapRegionInfo& info, const BoardGeometry::Region& geometry, BoardMaterials& materials);
    int ID() const { return _id; }

    void Watch(Region* region); // of the match; none: nobody's any more
    void OnUpdate();            // after any change of the board

    void SetColorBorder(const glm::vec4& color); // black: nobody holds it
    void SetBorderForMapPreviewScreen() { SetColorBorder(_color); }
    bool IsShowContinent() const;
    void SetShowContinent(bool value);

    void Step() override; // the flash

private:
    void ClaimContinent(const glm::vec4& ownerColor);
    void Flash(const glm::vec4& ownerColor);
    void SetHeight(int step);
    bool HasBorder() const; // of an owner: only matches have them

    int _id = -1;
    glm::vec4 _color{1}, _colorBorder{0}, _flashColor{1};
    Ref<MeshRenderer> _edge, _cover;
    Ref<Region> _region;
    Ref<Player> _currentOwner; // whom the line has been shown for
    double _flashTime = -1;    // since it began; negative without one
    bool _wasCovered = false;  // at the last update
};
