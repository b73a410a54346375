#include "map/BoardAsset.h"
#include "engine/AssetStore.h"
#include "geometry/BoardFile.h"
#include <stdexcept>

namespace {
struct BoardFiles {
    BoardGeometry geometry;
    Picture land, sea;
};

Picture LoadPicture(const std::string& path)
{
    Picture picture = Picture::Load(path);
    if (picture.IsEmpty()) throw std::runtime_error(path + " is no picture");
    return picture;
}

// The board file has its pictures beside it.
AssetStore::Finish ReadBoard(const std::string& file)
{
    const std::string name = file.substr(0, file.rfind('.'));
    auto files =
        std::make_shared<BoardFiles>(BoardFiles{BoardGeometry::Read(BoardFile::ReadGeometry(file)),
                                                LoadPicture(name + "_land.png"), LoadPicture(name + "_sea.png")});
    return [files] {
        return std::make_shared<BoardAsset>(std::move(files->geometry), std::move(files->land), std::move(files->sea));
    };
}
} // namespace

BoardAsset::BoardAsset(BoardGeometry geometry, Picture land, Picture sea)
    : geometry(std::move(geometry)), land(std::move(land), Texture::Filter::Mipmaps),
      sea(std::move(sea), Texture::Filter::Mipmaps)
{
}

void RegisterBoardReader()
{
    AssetStore::AddReader<BoardAsset>(".board", ReadBoard);
}
