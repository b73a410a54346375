#include "BoardWriter.h"
#include "CoastFile.h"
#include "geometry/BoardFile.h"
#include <filesystem>
#include <iostream>

namespace fs = std::filesystem;

constexpr const char* usage = R"(boardc builds the boards of the game.
  boardc SOURCE OUTPUT                 boards/<id>.toml to a board file
  boardc --coast DATA OUTPUT DEGREES [WEST SOUTH EAST NORTH]
                                       simplifies the outlines of a world-atlas file to a coast
)";

static void Build(const fs::path& sourcePath, const fs::path& output)
{
    const BoardSource source = BoardSource::Read(sourcePath.string());
    const auto coast = CoastFile::Read((sourcePath.parent_path() / "coasts" / (source.coast + ".txt")).string());
    const Projection projection(source, coast);
    const Ground ground(source, projection, projection.Coast());
    const Board board(source, ground);
    BoardFile::Write(output.string(), WriteDescription(board), "");
}

static void ImportCoast(const std::vector<std::string>& words)
{
    glm::dvec4 box{-360, -90, 360, 90};
    if (words.size() == 8) box = {stod(words[4]), stod(words[5]), stod(words[6]), stod(words[7])};
    const auto lands = CoastFile::Import(words[1], stod(words[3]), box);
    CoastFile::Write(words[2], lands, "Outlines by Natural Earth (public domain), simplified by boardc --coast.");
}

int main(int count, char** arguments)
{
    const std::vector<std::string> words(arguments + 1, arguments + count);
    try {
        if ((words.size() == 4 || words.size() == 8) && words[0] == "--coast")
            ImportCoast(words);
        else if (words.size() == 2)
            Build(words[0], words[1]);
        else
            return std::cerr << usage, 2;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
    return 0;
}
