/*
 * The command line of boardc: main picks a command by its option and the number of words. The
 * commands that need a board construct a BuiltBoard, which runs the whole chain from source to
 * places, and then draw or write from it. Failures travel as exceptions up to main, which prints
 * them and sets the exit code. The coast import works on outlines alone and builds no board.
 */
#include "BoardPainter.h"
#include "BoardWriter.h"
#include "Checks.h"
#include "CoastFile.h"
#include "Mesher.h"
#include "Overlay.h"
#include "Owners.h"
#include "Silhouettes.h"
#include "SourceError.h"
#include "geometry/BoardFile.h"
#include <algorithm>
#include <filesystem>
#include <iostream>
#include <malloc.h>

namespace fs = std::filesystem;

constexpr const char* usage = R"(boardc builds the boards of the game.
  boardc SOURCE OUTPUT                 boards/<id>.toml to a board file
  boardc --picture SOURCE OUTPUT [PIXELS [X0 Z0 X1 Z1]]
                                       draws the board with its links and names, PIXELS a board unit
  boardc --home SOURCE OUTPUT          the same as the game first shows it
  boardc --owners SOURCE SCENARIO OUTPUT
                                       the same for a scenario's card, with the land in its owners' colours
  boardc --picture ID, boardc --home ID
                                       from boards/<id>.toml to <id>.png
  boardc --coast DATA OUTPUT DEGREES [WEST SOUTH EAST NORTH]
                                       simplifies the outlines of a world-atlas file to a coast
)";

using Words = std::vector<std::string>;

// The outlines that a board names, and those that its author drew.
static std::vector<Land> ReadCoast(const BoardSource& source, const fs::path& folder)
{
    std::vector<Land> coast;
    // Coast files lie in a folder beside the board's source. Drawn outlines are added after them
    // under their territory's name, so a board can use either or both.
    if (!source.coast.empty()) coast = CoastFile::Read((folder / "coasts" / (source.coast + ".txt")).string());
    for (const BoardSource::Territory& territory : source.territories)
        if (!territory.outline.empty()) coast.push_back({territory.name, {territory.outline}});
    if (coast.empty()) throw std::runtime_error(source.where + ": \"coast\" is missing");
    return coast;
}

static std::vector<Land> ReadLakes(const BoardSource& source, const fs::path& folder)
{
    if (source.lakes.empty()) return {};
    std::vector<Land> lakes = CoastFile::Read((folder / "coasts/lakes.txt").string());
    // Every name is checked before the others are dropped, so a misspelt lake is reported instead
    // of silently missing.
    for (const std::string& name : source.lakes)
        if (std::ranges::find(lakes, name, &Land::name) == lakes.end())
            throw SourceError(source.where, "there is no lake " + name);
    std::erase_if(lakes, [&](const Land& lake) { return std::ranges::count(source.lakes, lake.name) == 0; });
    return lakes;
}

// Members are initialized in the order they are declared, and each needs those before it:
// Provinces changes source and coast before Projection reads them. Projection keeps references to
// both, so a BuiltBoard must stay where it was built; a copy's projection would still point into
// the first one.
struct BuiltBoard {
    BoardSource source;
    std::vector<Land> coast;
    Provinces provinces;
    Projection projection;
    Ground ground;
    Board board;
    Places places;

    explicit BuiltBoard(const fs::path& path)
        : source(BoardSource::Read(path.string())), coast(ReadCoast(source, path.parent_path())),
          provinces(source, coast), projection(source, coast, provinces),
          ground(source, projection, projection.Coast(), ReadLakes(source, path.parent_path()), provinces),
          board(source, projection, ground), places(board)
    {
    }
};

// A picture from above, whose lower left corner is a point of the board, as the game's first view shows it.
static Picture SeeFromHome(const HomeView& view, const Picture& flat, glm::dvec2 corner, double scale, glm::ivec2 size)
{
    // Four by four samples in a pixel smooth the edges. The sum is kept in ints, as 16 * 255
    // doesn't fit a byte.
    const auto samples = {0.125, 0.375, 0.625, 0.875};
    Picture picture(size);
    for (int y = 0; y < size.y; y++) {
        for (int x = 0; x < size.x; x++) {
            glm::ivec4 sum{0};
            for (double up : samples) {
                for (double right : samples) {
                    // From -1 to 1 across the picture, so the whole home view fills it whatever
                    // its size in pixels.
                    const glm::dvec2 share = (glm::dvec2(x + right, y + up) / glm::dvec2(size)) * 2.0 - 1.0;
                    const glm::dvec2 point =
                        view.ToBoard(share * glm::dvec2(HomeView::halfWidth, HomeView::halfHeight));
                    // Takes the nearest pixel without blending. Points beyond the flat picture get
                    // the color of its edge.
                    const glm::ivec2 from =
                        glm::clamp(glm::ivec2((point - corner) * scale), glm::ivec2(0), flat.size - 1);
                    sum += flat.At(from.x, from.y);
                }
            }
            picture.At(x, y) = sum / 16;
        }
    }
    return picture;
}

// In parts, as so many pixels take much memory. The relief of a part depends on the land around it.
static Picture DrawLand(const BuiltBoard& built, glm::dvec2 low, glm::dvec2 high, double scale)
{
    constexpr int part = 1024, around = 128;
    Picture whole(glm::ivec2((high - low) * scale));
    for (int y = 0; y < whole.size.y; y += part) {
        for (int x = 0; x < whole.size.x; x += part) {
            // Each part is painted with 128 more pixels on all sides, which are thrown away in the
            // copy. The part at x = 1024 starts painting at 896, and its column 128 goes to column
            // 1024 of the whole. Parts at the far edges may be smaller.
            const glm::ivec2 from(x - around, y - around), to = glm::min(glm::ivec2(x, y) + part, whole.size) + around;
            const Picture land = BoardPainter(built.board, built.places, low + glm::dvec2(from) / scale,
                                              low + glm::dvec2(to) / scale, scale, false)
                                     .DrawLand();
            for (int row = y; row < to.y - around; row++)
                std::copy_n(&land.At(around, row - from.y), to.x - around - x, &whole.At(x, row));
        }
    }
    return whole;
}

static MapRow ReadRow(const BuiltBoard& built, const fs::path& source)
{
    // The sheets folder lies beside the folder that holds the board's source, hence two steps up.
    return MapRow::Read((source.parent_path().parent_path() / "sheets/map.toml").string(), built.source.id);
}

static bool TellFaults(const BuiltBoard& built, const fs::path& source)
{
    // Prints every fault, not just the first. The result is true if there were any: Build then
    // stops, while Draw and DrawHome go on, so that the faulty board can be looked at.
    const auto faults = FindFaults(built.board, ReadRow(built, source));
    for (const std::string& fault : faults) std::cerr << fault << "\n";
    return !faults.empty();
}

// Both are 16 to 9, the card three times as wide as the thumbnail.
constexpr glm::ivec2 thumbnailSize(432, 243), cardSize(1296, 729);

// Beside the board file lie its pictures: land and sea as the board shows them, a small and a large one for lists of
// maps, and the shapes of the territories.
static void Build(const Words& words)
{
    const BuiltBoard built(words[0]);
    const MapRow map = ReadRow(built, words[0]);
    const HomeView& view = built.projection.View();
    // Comes before the first Save, so a faulty board leaves the files of an earlier run untouched.
    if (TellFaults(built, words[0])) throw std::runtime_error("no board written");

    // The pictures go to the output's folder but are named by the board's id, not by the output
    // file.
    const std::string name = (fs::path(words[1]).parent_path() / built.source.id).string();
    const GridFrame& ground = built.ground.Frame();
    const glm::dvec2 size = glm::dvec2(ground.width, ground.height) * ground.cell;
    // The scale is in pixels a board unit, chosen so that the whole ground is 2048 pixels wide on
    // any board. The land alone is drawn at twice that, in parts.
    const BoardPainter painter(built.board, built.places, ground.corner, ground.corner + size, 2048 / size.x);
    DrawLand(built, ground.corner, ground.corner + size, 4096 / size.x).Save(name + "_land.png");
    painter.DrawSea().Save(name + "_sea.png");
    painter.DrawGround().Save(name + "_ground.png");
    // Painted once and sampled twice, for the thumbnail and for the card.
    const Picture whole = painter.Draw();
    SeeFromHome(view, whole, ground.corner, 2048 / size.x, thumbnailSize).Save(name + "_thumbnail.png");
    SeeFromHome(view, whole, ground.corner, 2048 / size.x, cardSize).Save(name + "_card.png");
    Silhouettes::Draw(built.board).Save(name + "_territories.png");
    BoardFile::Write(words[1], WriteDescription(built.board, map, view.zoom),
                     Mesher(built.board, view.zoom).Build().Write());
}

static void Draw(const Words& words)
{
    const BuiltBoard built(words[1]);
    TellFaults(built, words[1]);
    const double scale = words.size() > 3 ? stod(words[3]) : 1;
    // The box around the home view, less 20 units on each side, unless the command gives corners
    // of its own.
    glm::dvec2 low = built.projection.View().low + 20.0, high = built.projection.View().high - 20.0;
    if (words.size() == 8) low = {stod(words[4]), stod(words[5])}, high = {stod(words[6]), stod(words[7])};
    Picture picture = BoardPainter(built.board, built.places, low, high, scale).Draw();
    const auto place = [&](glm::dvec2 point) {
        // Board heights grow upwards, while the overlay gets rows counted from the top edge: at
        // scale 2, a point 30 units above low.y lies 60 pixels above the bottom.
        return glm::dvec2((point.x - low.x) * scale, picture.size.y - (point.y - low.y) * scale);
    };
    DrawOverlay(built.board, picture, place, scale);
    picture.Save(words[2]);
}

// Only what themes dress the land by.
static void DrawGround(const Words& words)
{
    const BuiltBoard built(words[1]);
    const GridFrame& ground = built.ground.Frame();
    const glm::dvec2 size = glm::dvec2(ground.width, ground.height) * ground.cell;
    BoardPainter(built.board, built.places, ground.corner, ground.corner + size, 2048 / size.x)
        .DrawGround()
        .Save(words[2]);
}

static void DrawOwners(const Words& words)
{
    BuiltBoard built(words[1]);
    // The scenario is applied to the source of the board already built, and must be in before
    // BoardPainter draws.
    Owners::Paint(built.source, words[2]);
    const GridFrame& ground = built.ground.Frame();
    const glm::dvec2 size = glm::dvec2(ground.width, ground.height) * ground.cell;
    const double scale = 2048 / size.x;
    const Picture whole = BoardPainter(built.board, built.places, ground.corner, ground.corner + size, scale).Draw();
    SeeFromHome(built.projection.View(), whole, ground.corner, scale, cardSize).Save(words[3]);
}

static void DrawHome(const Words& words)
{
    // Pixels a board unit in the flat picture, from which the home view is then sampled at 1600 by
    // 900.
    constexpr double scale = 2.4;
    const BuiltBoard built(words[1]);
    TellFaults(built, words[1]);
    const HomeView& view = built.projection.View();
    const glm::dvec2 low = view.low + 20.0, high = view.high - 20.0;
    Picture picture =
        SeeFromHome(view, BoardPainter(built.board, built.places, low, high, scale).Draw(), low, scale, {1600, 900});
    // Pixels a unit of the home view, which the overlay needs in place of the flat picture's
    // scale.
    const double pixels = picture.size.x / 2 / HomeView::halfWidth;
    const auto place = [&](glm::dvec2 point) {
        // ToPicture counts from the middle with y upwards; this turns y over and moves the origin
        // to the top left corner.
        return (view.ToPicture(point) * glm::dvec2(1, -1) + glm::dvec2(HomeView::halfWidth, HomeView::halfHeight)) *
               pixels;
    };
    DrawOverlay(built.board, picture, place, pixels);
    picture.Save(words[2]);
}

static void ImportCoast(const Words& words)
{
    // In the order west, south, east, north. Without a box in the command, longitudes from -360 to
    // 360 and all latitudes are let in.
    glm::dvec4 box{-360, -90, 360, 90};
    if (words.size() == 8) box = {stod(words[4]), stod(words[5]), stod(words[6]), stod(words[7])};
    const auto lands = CoastFile::Import(words[1], stod(words[3]), box);
    CoastFile::Write(words[2], lands, "Outlines by Natural Earth (public domain), simplified by boardc --coast.");
}

int main(int count, char** arguments)
{
    // Large arrays come and go; kept memory saves a quarter of the time.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    // Must be set before the large arrays are made. The value still fits an int, which 2048 << 20
    // would not.
    mallopt(M_TRIM_THRESHOLD, 2000 << 20);
    mallopt(M_TOP_PAD, 64 << 20);
    Words words(arguments + 1, arguments + count);
    // "--picture classic" draws boards/classic.toml to classic.png.
    if (words.size() == 2 && (words[0] == "--picture" || words[0] == "--home")) {
        // Has to happen before the choice below, where two words would otherwise mean a build.
        const std::string id = words[1];
        words = {words[0], "boards/" + id + ".toml", id + ".png"};
    }
    try {
        // Option and number of words must both match. Build comes last because it takes any two
        // words; whatever is left prints the usage and returns 2, to tell a wrong call from a
        // failed one.
        if ((words.size() == 4 || words.size() == 8) && words[0] == "--coast")
            ImportCoast(words);
        else if ((words.size() == 3 || words.size() == 4 || words.size() == 8) && words[0] == "--picture")
            Draw(words);
        else if (words.size() == 3 && words[0] == "--ground")
            DrawGround(words);
        else if (words.size() == 4 && words[0] == "--owners")
            DrawOwners(words);
        else if (words.size() == 3 && words[0] == "--home")
            DrawHome(words);
        else if (words.size() == 2)
            Build(words);
        else
            return std::cerr << usage, 2;
    } catch (const std::exception& error) {
        // Faults in a source end here, and so do numbers that stod can't read.
        std::cerr << error.what() << "\n";
        return 1;
    }
    return 0;
}
