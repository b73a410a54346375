#include "map/GameMapLabelInfo.h"
#include "core/Settings.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/text/Literal.h"
#include "ui/elements/UIExtension.h"
#include "ui/elements/UITools.h"
#include <algorithm>

GameMapLabelInfo::GameMapLabelInfo(const MapTerritoryInfo& territory, GameMapPuck& puck, Label& name)
    : _territory(&territory), _puck(puck), _territoryLabel(name)
{
    name.SetText(Literal(territory.DisplayName()));
    SetUnits(0);
}

void GameMapLabelInfo::SetUnits(int units)
{
    _units = std::max(units, 0);
    if (_units)
        _puck->SetUnits(_units);
    else
        _puck->SetUnits("");
    _puck->SetBackgroundOpacity(_units ? 1 : 0);
}

void GameMapLabelInfo::SetColor(const glm::vec4& color)
{
    _puck->SetBackgroundColor(color);
}

void GameMapLabelInfo::TerritoryNameVisible(bool visible)
{
    UIExtension::SetVisible(*_territoryLabel, visible);
}

void GameMapLabelInfo::UpdatePosition(const Camera& camera, const Canvas& canvas, float labelScale)
{
    constexpr float rise = 1, backgroundScale = 0.9f, nameDistance = 44; // of a round piece
    const float scale = labelScale * (Settings::UIScale() * 0.6f + 0.55f);
    const glm::vec2 place = UITools::GetWorldPosViaWorldCamToGuiCam(
        camera, canvas, _territory->startPosition + _territory->mapLabelPosition);
    UIExtension::SetPosition(*_puck, place.x, place.y + rise);
    UIExtension::SetScale(_puck->Background(), scale * backgroundScale);
    _puck->SetUnitsFontScale(scale);
    UIExtension::SetY(_puck->UnitsLabel(), -rise);
    UIExtension::SetPosition(*_territoryLabel, place.x, place.y - nameDistance * scale);
}
