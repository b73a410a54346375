/*
 * Loads a board's three pictures on threads of their own while the constructing thread reads the
 * geometry, then waits for each picture and makes its texture. The registered reader does all this
 * in its first step; the function it returns only hands the finished board out.
 */
#include "map/BoardAsset.h"
#include "engine/drawing/Noise.h"
#include "engine/scene/AssetStore.h"
#include "geometry/BoardFile.h"
#include <stdexcept>

static std::future<Picture> LoadPicture(const std::string& board, const char* ending)
{
    return std::async(std::launch::async, [path = board.substr(0, board.rfind('.')) + ending] {
        Picture picture = Picture::Load(path);
        // Thrown inside the task, this waits in the future and comes out of get() in the
        // constructor.
        if (picture.IsEmpty()) throw std::runtime_error(path + " is no picture");
        return picture;
    });
}

BoardAsset::BoardAsset(const std::string& file)
    : BoardAsset(file, LoadPicture(file, "_land.png"), LoadPicture(file, "_sea.png"), LoadPicture(file, "_ground.png"))
{
}

BoardAsset::BoardAsset(const std::string& file, std::future<Picture> land, std::future<Picture> sea,
                       std::future<Picture> ground)
    : hills(Hills()), cells(Cells()), geometry(BoardGeometry::Read(BoardFile::ReadGeometry(file))),
      land(land.get(), Texture::Filter::Mipmaps), sea(sea.get(), Texture::Filter::Linear),
      ground(ground.get(), Texture::Filter::Linear)
{
}

const Picture& BoardAsset::Hills()
{
    // Computed at the first call and kept until the program ends, so the references in the boards
    // stay valid.
    static const Picture hills = Noise::Tile(256, 6, 4);
    return hills;
}

const Picture& BoardAsset::Cells()
{
    static const Picture cells = Noise::Cells(512, 12);
    return cells;
}

void RegisterBoardReader()
{
    AssetStore::AddReader<BoardAsset>(".board", [](const std::string& file) -> AssetStore::Finish {
        return [board = std::make_shared<BoardAsset>(file)] { return board; };
    });
}
