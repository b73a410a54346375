/*
 * Makes the camera at once and the board later, when the load calls back; until then Board() gives
 * nothing. ShowNames only raises a flag that Step takes down once there is a board, so it may be
 * called before the files are read.
 */
#include "app/BoardScene.h"
#include "engine/base/CommandLine.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Resources.h"
#include <stdexcept>
#include <utility>

void BoardScene::Created()
{
    _camera = Object::New("pivot", &Self()).Add<BoardCamera>();
    const std::string id = CommandLine::Has("--map") ? CommandLine::After("--map") : "classic";
    const MapInfo* info = MapsInfo::GetMapInfo(id);
    if (!info) throw std::invalid_argument("There is no map " + id);
    Resources::Load<BoardAsset>("boards/" + id, [info, scene = Ref<BoardScene>(this)](Asset<BoardAsset> files) {
        if (!scene || !files) return;
        scene->_board = BoardView::Create(*info, std::move(files), &scene->Self());
        scene->_camera->Eye().clearColor = scene->_board->EdgeColor();
    });
}

void BoardScene::Step()
{
    // The board is asked first: in the other order the flag would be used up while the files are
    // still being read.
    if (_board && std::exchange(_showsNames, false)) AddNames();
}

void BoardScene::AddNames()
{
    Object& canvas = Object::New("canvas");
    canvas.Add<Canvas>();
    BoardLabels& labels = BoardLabels::Create(*_board, *_camera, canvas);
    labels.ShowNames(true);
    for (const MapTerritoryInfo& territory : _board->Info().territories) {
        labels.Label(territory.id).SetColor(_board->Info().GetRegionByID(territory.regionID)->color);
        labels.Label(territory.id).SetUnits(1 + territory.id);
    }
}
