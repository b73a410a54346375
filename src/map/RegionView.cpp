#include "map/RegionView.h"
#include "map/BoardView.h"
#include "match/MapInfo.h"

void RegionView::Init(const MapRegionInfo& info, const BoardGeometry::Region& geometry, BoardMaterials& materials)
{
    _id = info.id;
    _color = info.color;
    _edge = Self().Add<MeshRenderer>();
    _edge->SetMesh(geometry.outline.get());
    _edge->SetMaterial(&materials.regionEdge);
    _edge->castsShadow = false;
    _cover = Object::New("continent", &Self()).Add<MeshRenderer>();
    _cover->SetMesh(geometry.fill.get());
    _cover->SetMaterial(&materials.region);
    _cover->Overrides().SetColor("_Color", info.color);
    SetShowContinent(false);
}

void RegionView::SetColorBorder(const glm::vec4& color)
{
    const bool isEmpty = glm::vec3(color) == glm::vec3(0);
    _edge->Overrides().SetColor("_Color", glm::vec4(glm::vec3(color), isEmpty ? 0.16f : 0.85f));
}

bool RegionView::IsShowContinent() const
{
    return _cover->Self().IsActive();
}

void RegionView::SetShowContinent(bool value)
{
    _cover->Self().SetActive(value);
    SetColorBorder(value ? glm::vec4(glm::vec3(_color) * 0.5f, 1) : glm::vec4(0, 0, 0, 1));
}
