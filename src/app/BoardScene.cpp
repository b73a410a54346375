#include "app/BoardScene.h"
#include "data/DPlayerColor.h"
#include "engine/Canvas.h"
#include "engine/CommandLine.h"
#include "engine/Resources.h"
#include "match/GamePlayerColor.h"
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
    if (!_board) return;
    if (std::exchange(_showsNames, false)) AddNames();
    if (Object* screen = std::exchange(_matchScreen, nullptr).Get()) AddPlayers(*screen);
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

void BoardScene::AddPlayers(Object& screen)
{
    struct Seat {
        const char* color;
        int lands, units;
    };
    constexpr Seat seats[] = {
        {"color_red", 14, 41}, {"color_blue", 9, 36}, {"color_green", 10, 33}, {"color_yellow", 9, 22}};
    BoardLabels& labels = BoardLabels::Create(*_board, *_camera, screen);
    int seat = 0, lands = seats[0].lands, units = seats[0].units;
    for (const auto& territory : _board->Territories()) {
        const DPlayerColor& row = *DPlayerColor::GetColor(seats[seat].color, true);
        GamePlayerColor color(seats[seat].color, seat);
        const bool isChoosable = seat == 0;
        territory->ChangeTargetTilingColor(
            isChoosable
                ? TerritoryView::Shifted(color.Game(), row.HighlightStateSaturation(), row.HighlightStateBrightness())
                : TerritoryView::Shifted(color.Game(), row.RegularStateSaturation(), row.RegularStateBrightness()),
            true);
        territory->SetHighlight(territory->ID() == 11);
        // Few here, many there.
        const int here = lands == 1 ? units : 1 + (units - lands) * (territory->ID() % 3) / lands;
        // The first player holds a whole continent.
        if (seat == 0) _board->GetRegionByID(0)->SetColorBorder(color.Game());
        labels.Label(territory->ID()).SetColor(color.UI());
        labels.Label(territory->ID()).SetUnits(here);
        units -= here;
        if (--lands > 0) continue;
        seat = (seat + 1) % int(std::size(seats));
        lands = seats[seat].lands;
        units = seats[seat].units;
    }
}
