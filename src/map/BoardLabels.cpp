/*
 * Keeps a piece and a name over each territory of a board. Create clones both from the templates
 * in the layout and hides the names; after that, LateStep projects the territories' places onto
 * the canvas whenever the camera or the canvas size has changed. Units, colour and the name's
 * visibility are set from outside and don't wait for that.
 */
#include "map/BoardLabels.h"
#include "core/Settings.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "engine/text/Literal.h"
#include "map/BoardView.h"
#include "map/GameCamera.h"
#include "ui/elements/UIExtension.h"
#include "ui/elements/UITools.h"
#include <algorithm>

BoardLabels& BoardLabels::Create(const BoardView& board, GameCamera& camera, Object& parent)
{
    Object& object = Layout::Build("map/labels", &parent);
    object.SetIndex(0);
    BoardLabels& labels = *object.Get<BoardLabels>();
    labels._camera = camera;
    Object &names = *object.Find("names"), &pucks = *object.Find("pucks");
    Object &name = *names.Find("name"), &puck = *pucks.Find("puck");
    // Label(id) uses the id as an index, so the territories must be listed by id, counting from 0.
    for (const MapTerritoryInfo& territory : board.Info().territories)
        labels._labels.emplace_back(territory, *puck.Clone(&pucks).Get<GameMapPuck>(),
                                    *name.Clone(&names).Get<::Label>());
    // The templates go only after the last clone is made; otherwise they would stay on the canvas
    // as an extra piece and name.
    name.Destroy();
    puck.Destroy();
    labels.ShowNames(false);
    return labels;
}

void BoardLabels::ShowNames(bool visible)
{
    for (Item& label : _labels) label.TerritoryNameVisible(visible);
}

void BoardLabels::LateStep()
{
    const Canvas* canvas = Place().NearestCanvas();
    if (!canvas || !_camera) return;
    const Camera& eye = _camera->Eye();
    // The stored canvas size starts at 0, so the first step on a canvas of some size places the
    // labels.
    if (_cameraPlace == eye.Self().PlaceVersion() && _canvasSize == canvas->Size()) return;
    _cameraPlace = eye.Self().PlaceVersion();
    _canvasSize = canvas->Size();
    for (Item& label : _labels) label.UpdatePosition(eye, *canvas, _camera->labelScale);
}

BoardLabels::Item::Item(const MapTerritoryInfo& territory, GameMapPuck& puck, ::Label& name)
    : _territory(&territory), _puck(puck), _territoryLabel(name)
{
    name.SetText(Literal(territory.DisplayName()));
    SetUnits(0);
}

void BoardLabels::Item::SetUnits(int units)
{
    // Negative counts become 0. With 0 the text is emptied and the background made transparent,
    // while the piece itself stays in place.
    _units = std::max(units, 0);
    if (_units)
        _puck->SetUnits(_units);
    else
        _puck->SetUnits("");
    _puck->SetBackgroundOpacity(_units ? 1 : 0);
}

void BoardLabels::Item::SetColor(const glm::vec4& color)
{
    _puck->SetBackgroundColor(color);
}

void BoardLabels::Item::TerritoryNameVisible(bool visible)
{
    UIExtension::SetVisible(*_territoryLabel, visible);
}

void BoardLabels::Item::UpdatePosition(const Camera& camera, const Canvas& canvas, float labelScale)
{
    constexpr float rise = 1, backgroundScale = 0.9f, nameDistance = 44; // of a round piece
    // At a UI scale of 1 the factor is 1.15, so a labelScale of 0.85 gives about 0.98.
    const float scale = labelScale * (Settings::UIScale() * 0.6f + 0.55f);
    const glm::vec2 place = UITools::GetWorldPosViaWorldCamToGuiCam(
        camera, canvas, _territory->startPosition + _territory->mapLabelPosition);
    UIExtension::SetPosition(*_puck, place.x, place.y + rise);
    UIExtension::SetScale(_puck->Background(), scale * backgroundScale);
    _puck->SetUnitsFontScale(scale);
    UIExtension::SetY(_puck->UnitsLabel(), -rise);
    UIExtension::SetPosition(*_territoryLabel, place.x, place.y - nameDistance * scale);
}
