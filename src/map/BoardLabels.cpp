#include "map/BoardLabels.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layout.h"
#include "map/BoardCamera.h"
#include "map/BoardView.h"

BoardLabels& BoardLabels::Create(const BoardView& board, BoardCamera& camera, Object& parent)
{
    Object& object = Layout::Build("map/labels", &parent);
    object.SetIndex(0);
    BoardLabels& labels = *object.Get<BoardLabels>();
    labels._camera = camera;
    Object &names = *object.Find("names"), &pucks = *object.Find("pucks");
    Object &name = *names.Find("name"), &puck = *pucks.Find("puck");
    for (const MapTerritoryInfo& territory : board.Info().territories)
        labels._labels.emplace_back(territory, *puck.Clone(&pucks).Get<GameMapPuck>(),
                                    *name.Clone(&names).Get<::Label>());
    name.Destroy();
    puck.Destroy();
    labels.ShowNames(false);
    return labels;
}

void BoardLabels::ShowNames(bool visible)
{
    for (GameMapLabelInfo& label : _labels) label.TerritoryNameVisible(visible);
}

void BoardLabels::LateStep()
{
    const Canvas* canvas = Place().NearestCanvas();
    if (!canvas || !_camera) return;
    const Camera& eye = _camera->Eye();
    if (_cameraPlace == eye.Self().PlaceVersion() && _canvasSize == canvas->Size()) return;
    _cameraPlace = eye.Self().PlaceVersion();
    _canvasSize = canvas->Size();
    for (GameMapLabelInfo& label : _labels) label.UpdatePosition(eye, *canvas, _camera->LabelScale());
}
