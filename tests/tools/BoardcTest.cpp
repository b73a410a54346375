/*
 * Runs the board compiler boardc on a tiny board and checks what it writes, or what it says when
 * one spot is wrong. Build puts the changed text into a fixed board, writes it with the coast,
 * lake and map table files beside it and returns the tool's words, where an empty string means
 * success. The last test leaves boardc aside and runs the script keep through the shell, since
 * there the exit codes count.
 */
#include "ToolTest.h"

namespace {
// A board of two islands, built after one of its lines was changed.
class BoardcTest : public ToolTest {
protected:
    std::string Build(const std::string& line, const std::string& changed) const
    {
        // Places in the expected messages count the coast line as 1, so bonus is the fifth line
        // and Rock the tenth. Text put in with a line break moves what follows down by one.
        std::string board = R"(coast = "two"
sea = [{ from = "North", to = "Rock" }]
[[continent]]
name = "Land"
bonus = 3
color = "#808080"
territories = [
    { id = 0, name = "North", card = 0, at = [0, 50] },
    { id = 1, name = "South", card = 1, at = [0, -50] },
    { id = 2, name = "Rock", card = 2, at = [150, 0] },
]
)";
        const size_t at = board.find(line);
        // Only the first place where the text stands is changed. Text that isn't there fails here,
        // and replace then throws std::out_of_range.
        EXPECT_NE(board.npos, at);
        Write("boards/isles.toml", board.replace(at, line.size(), changed));
        // Water lies between x 60 and 120, so Rock needs the sea link, while North and South share
        // the first island. Long Water crosses that island from shore to shore and parts them once
        // the board names it.
        Write("boards/coasts/two.txt", "land -60,-100 60,-100 60,100 -60,100\nland 120,-40 180,-40 180,40 120,40\n");
        Write("boards/coasts/lakes.txt", "land Long Water: -70,-10 70,-10 70,10 -70,10\n");
        Write("sheets/map.toml", "[rows.isles]\nterritories = 3\ncontinentBonus = [3]\nbgColor = \"000000\"\n"
                                 "colorCamera = \"000000\"\n");
        return Run("boardc", folder / "boards/isles.toml", folder / "isles.board");
    }
};
} // namespace

TEST_F(BoardcTest, BuildsABoardWithItsPictures)
{
    EXPECT_EQ("", Build("coast", "version = 3\ncoast"));
    for (const char* file : {"isles.board", "isles_land.png", "isles_sea.png", "isles_thumbnail.png", "isles_card.png",
                             "isles_territories.png"})
        EXPECT_TRUE(std::filesystem::exists(folder / file)) << file;
    std::ifstream board(folder / "isles.board");
    const std::string text(std::istreambuf_iterator<char>(board), {});
    EXPECT_NE(text.npos, text.find("\"version\":3,"));
}

TEST_F(BoardcTest, TellsEveryFaultWithItsPlace)
{
    const struct {
        const char *line, *changed, *said;
    } cases[] = {
        {"bonus = 3", "bonus = 3\nbounty = 3", "boards/isles.toml:6: unknown key \"bounty\"\n"},
        {"bonus = 3", "bonus = 3\nfloor = \"lava\"",
         "boards/isles.toml:6: \"floor\" is one of: tiles, boards, grating, "},
        {"id = 2", "id = 3", "boards/isles.toml:10: ids count from 0; 2 is missing or 1 stands twice\n"},
        {"[150, 0]", "[400, 0]", "boards/isles.toml:10: 400, 0 lies in the water\n"},
        {"to = \"Rock\"", "to = \"Isle\"", "boards/isles.toml:2: no territory is named Isle\n"},
        {"to = \"Rock\"", "to = \"South\"",
         "boards/isles.toml:2: North and South are linked already\n"
         "boards/isles.toml:10: no way leads from North to Rock\nno board written\n"},
        {"coast = \"two\"", "coast = \"two\"\nbridges = [{ line = [[50, 30], [130, 30]], width = 14 }]",
         "boards/isles.toml:3: North and Rock are linked already\n"},
        {"name = \"South\", card = 1, at = [0, -50]", "name = \"North\", card = 1, at = [0, 20], place = [0, 5]",
         "boards/isles.toml:9: there are two of the name North\n"},
        {"at = [150, 0]", "provinces = \"Moor, Rock\"", "boards/isles.toml:10: there is no province Moor\n"},
        {"at = [150, 0]", "outline = [[60, -100], [180, 100]]",
         "boards/isles.toml:2: North and Rock are linked already\n"},
        {"coast = \"two\"", "coast = \"two\"\nlakes = \"Long Water\"",
         "boards/isles.toml:10: no way leads from North to South\n"},
        {"bonus = 3", "bonus = 4", "boards/isles.toml:1: the continents give 4, but the map table says 3\n"},
    };
    // Only the start is compared, so further messages may follow.
    for (const auto& [line, changed, said] : cases)
        EXPECT_EQ(said, Build(line, changed).substr(0, std::string(said).size()));
}

TEST_F(BoardcTest, WhatWasMadeOfTheSameFilesIsntMadeAgain)
{
    const std::string from = Write("from", "a board"), made = folder / "made";
    const std::string keep =
        "XDG_CACHE_HOME=" + folder.string() + " " + SourceFolder() + "/tools/boardc/keep " + made + " " + from + " ";
    EXPECT_EQ(0, std::system((keep + "cp " + from + " " + made).c_str()));
    std::filesystem::remove(made);
    // The command can only fail, so exit code 0 means it wasn't run and made came back from the
    // cache, which lies in the test's folder. Once from differs, the command runs and its failure
    // comes through.
    EXPECT_EQ(0, std::system((keep + "false").c_str()));
    EXPECT_TRUE(std::filesystem::exists(made));
    Write("from", "another");
    EXPECT_NE(0, std::system((keep + "false").c_str()));
}
