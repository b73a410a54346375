#include "map/BoardAsset.h"
#include "engine/scene/AssetStore.h"
#include "geometry/BoardFile.h"
#include <stdexcept>

static Texture LoadPicture(const std::string& board, const char* ending, Texture::Filter filter)
{
    const std::string path = board.substr(0, board.rfind('.')) + ending;
    Picture picture = Picture::Load(path);
    if (picture.IsEmpty()) throw std::runtime_error(path + " is no picture");
    return Texture(std::move(picture), filter);
}

BoardAsset::BoardAsset(const std::string& file)
    : geometry(BoardGeometry::Read(BoardFile::ReadGeometry(file))),
      land(LoadPicture(file, "_land.png", Texture::Filter::Mipmaps)),
      sea(LoadPicture(file, "_sea.png", Texture::Filter::Linear)),
      ground(LoadPicture(file, "_ground.png", Texture::Filter::Linear))
{
}

void RegisterBoardReader()
{
    AssetStore::AddReader<BoardAsset>(".board", [](const std::string& file) -> AssetStore::Finish {
        return [board = std::make_shared<BoardAsset>(file)] { return board; };
    });
}
