#include "map/TerritoryView.h"
#include "engine/base/Color.h"
#include "map/BoardView.h"
#include "match/MapInfo.h"

static const PropertyName ground("_Color");

void TerritoryView::Init(const MapTerritoryInfo& info, const BoardGeometry::Territory& geometry,
                         BoardMaterials& materials)
{
    _id = info.id;
    Self().SetLocalPosition(info.startPosition);
    _places[0] = Show(Self(), geometry, materials);
    if (info.mirrorPosition) {
        Object& mirror = Object::New("#" + info.name, Self().Parent());
        mirror.SetLocalPosition(*info.mirrorPosition);
        _places[1] = Show(mirror, geometry, materials);
    }
    SetHighlight(false);
}

TerritoryView::Place TerritoryView::Show(Object& object, const BoardGeometry::Territory& geometry,
                                         BoardMaterials& materials)
{
    Place place;
    place.tiling = object.Add<MeshRenderer>();
    place.tiling->SetMesh(geometry.fill.get());
    place.tiling->SetMaterial(&materials.land);
    place.highlight = Object::New("highlight", &object).Add<MeshRenderer>();
    place.highlight->SetMesh(geometry.outline.get());
    place.highlight->SetMaterial(&materials.highlight);
    return place;
}

void TerritoryView::SetTilingColor(const glm::vec4& color)
{
    _tilingColor = color;
    for (Place& place : _places)
        if (place.tiling) place.tiling->Overrides().SetColor(ground, color);
}

void TerritoryView::ChangeTargetTilingColor(const glm::vec4& color, bool tween)
{
    constexpr double seconds = 0.6;
    _tweenStart = _tilingColor;
    _tweenTarget = color;
    if (!tween) {
        _tilingColorTween.Kill();
        SetTilingColor(color);
        return;
    }
    _tilingColorTween.Kill();
    _tilingColorTween = Tween::Value(
        0, 1, seconds, [this](float share) { SetTilingColor(glm::mix(_tweenStart, _tweenTarget, share)); });
    _tilingColorTween.SetOwner(*this);
}

glm::vec4 TerritoryView::Shifted(const glm::vec4& color, float saturation, float brightness)
{
    const glm::vec3 hsv = ::Color::ToHsv(color) + glm::vec3(0, saturation, brightness) / 100.0f;
    return ::Color::FromHsv({hsv.x, glm::clamp(hsv.y, 0.0f, 1.0f), glm::clamp(hsv.z, 0.0f, 1.0f)}, color.a);
}

void TerritoryView::SetHighlight(bool visible)
{
    for (Place& place : _places)
        if (place.highlight) place.highlight->SetEnabled(visible);
}

void TerritoryView::SetHighlightColor(const glm::vec4& color)
{
    for (Place& place : _places)
        if (place.highlight) place.highlight->Overrides().SetColor(ground, color);
}
