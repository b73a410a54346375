/*
 * Loads the files of one board, shows it under a camera, and on request puts a made-up match of
 * six players on it. Created only starts the load, so the board is null until the callback has
 * run. A call to ShowNames is remembered until then, and Step acts on it. From that point on, Step
 * also updates the labels. The match itself lives in the static state of MapManager and
 * GameManager, not in the scene.
 */
#include "app/scenes/BoardScene.h"
#include "data/DPlayerColor.h"
#include "engine/base/CommandLine.h"
#include "engine/base/SeededRandom.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/scene/Resources.h"
#include "map/GameMap.h"
#include "map/MapThemeInfo.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include <map>
#include <stdexcept>
#include <utility>

void BoardScene::Created()
{
    _camera = Object::New("camera", &Self()).Add<GameCamera>();
    _camera->Init();
    const std::string id = CommandLine::Has("--map") ? CommandLine::After("--map") : "classic";
    const MapInfo* info = MapsInfo::GetMapInfo(id);
    if (!info) throw std::invalid_argument("There is no map " + id);
    // The scene may be destroyed before the files arrive, so the callback holds a Ref and checks
    // it, along with the files, before it touches a member.
    Resources::Load<BoardAsset>("boards/" + id, [info, scene = Ref<BoardScene>(this)](Asset<BoardAsset> files) {
        if (!scene || !files) return;
        scene->_board = BoardView::Create(*info, std::move(files), &scene->Self());
        const std::string theme = CommandLine::Has("--theme") ? CommandLine::After("--theme") : info->themeID;
        // Without a theme of that name the board keeps the look it was created with.
        if (const auto look = Resources::Load<MapThemeInfo>("themes/" + theme)) scene->_board->SetTheme(*look);
        // Read after SetTheme, so that the background follows the theme in force.
        scene->_camera->Eye().clearColor = scene->_board->EdgeColor();
    });
}

void BoardScene::Step()
{
    _camera->OnUpdate();
    // The order of the test matters: exchange clears the request, so it must not run before there
    // is a board. AddNames runs once for each request that is taken up.
    if (_board && std::exchange(_showsNames, false)) AddNames();
    if (!_labels) return;
    _labels->OnUpdate();
    _labels->CheckUpdateState();
}

// Six players in the middle of a match: much land of one owner lies together.
static std::map<int, int> Conquests(const std::vector<MapTerritoryInfo>& lands)
{
    // The fixed seed gives the same match on every run. A land without an owner asks one random
    // neighbour: if that has an owner, the land takes the same one, except when draw(5) is 0, one
    // time in five, and any of the six seats gets it. That makes clusters with a few strays. The
    // size test counts ids, so they must be distinct.
    std::map<int, int> owners;
    SeededRandom random(7);
    const auto draw = [&random](std::size_t below) { return std::size_t(random.Range(0, int(below))); };
    for (int seat = 0; seat < 6; ++seat) owners[lands[draw(lands.size())].id] = seat;
    while (owners.size() < lands.size()) {
        const MapTerritoryInfo& land = lands[draw(lands.size())];
        if (owners.contains(land.id) || land.links.empty()) continue;
        const int next = land.links[draw(land.links.size())];
        if (owners.contains(next)) owners[land.id] = draw(5) ? owners[next] : int(draw(6));
    }
    return owners;
}

void BoardScene::StartMatch()
{
    // The map has to be loaded before its territories can be handed to InitializeControl, and the
    // seats have to be set before players.front() and players.at() can be used.
    MapManager::SetMap(_board->Info().MapSheetData());
    MapManager::Load();
    GameManager::InitializeMode();
    GameManager::InitializeControl(MapManager::Map()->Territories());
    GameManager::Seats seats;
    for (int place = 0; place < 6; ++place) {
        Player& player = *seats.emplace_back(std::make_unique<Player>(""));
        player.lobbyIndex = place;
        player.colorID = DPlayerColor::GetOriginalColor(place)->id;
    }
    GameManager::SetSeats(std::move(seats));
    GameManager::game()->SetPlayer(GameManager::players.front(), false);
    GameManager::game()->SetMode(GameControl::eMode::combat);
    for (const auto& [id, seat] : Conquests(_board->Info().territories)) {
        Territory& land = *MapManager::Map()->GetTerritoryByID(id);
        land.SetPlayer(GameManager::players.at(std::size_t(seat)));
        // The units follow from the id, so territory 7 has 8 and different lands show different
        // numbers.
        land.SetUnits(1 + id);
    }
    _board->Watch(MapManager::Map());
}

void BoardScene::AddNames()
{
    StartMatch();
    Object& canvas = Object::New("canvas");
    canvas.Add<Canvas>();
    _labels = Layout::Build("game/map", &canvas).Get<GameMap>();
    _labels->Init();
    _labels->Enter();
    _labels->OnUpdateState();
    _camera->ForceTerritoryLabel = true;
    // Every territory needs its label by now, as the result of Label is used unchecked.
    for (const Territory* land : MapManager::Map()->Territories()) _labels->Label(*land)->SetForceTerritoryLabel(true);
}
