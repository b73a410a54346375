#include "app/BoardScene.h"
#include "engine/CommandLine.h"
#include "engine/Resources.h"
#include <stdexcept>

void BoardScene::Created()
{
    Object::New("pivot", &Self()).Add<BoardCamera>();
    const std::string id = CommandLine::Has("--map") ? CommandLine::After("--map") : "classic";
    const MapInfo* info = MapsInfo::GetMapInfo(id);
    if (!info) throw std::invalid_argument("There is no map " + id);
    _board = BoardView::Create(*info, Resources::Load<BoardAsset>("boards/" + id), &Self());
}
