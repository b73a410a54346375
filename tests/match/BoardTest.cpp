/*
 * Reads the boards that come with the game and checks that their descriptions are sound and fit
 * the shapes that are drawn. Descriptions come through MapsInfo, shapes through BoardFile and
 * BoardGeometry, and the two are matched by id, which also serves as index into the lists. Covers
 * and GetArea measure meshes as seen from above. Other tests damage a board on purpose, hold on to
 * facts about single boards, and query a description built by hand.
 */
#include "Folders.h"
#include "data/DMap.h"
#include "data/DMapPack.h"
#include "data/GameData.h"
#include "data/TranslationData.h"
#include "engine/base/Log.h"
#include "geometry/BoardFile.h"
#include "geometry/BoardGeometry.h"
#include "match/board/MapInfo.h"
#include <algorithm>
#include <filesystem>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>
#include <unistd.h>

using testing::ElementsAre;

static const std::string folder = BuildFolder() + "/assets/boards/";

class BoardTest : public testing::Test {
protected:
    // The folder is shared by all tests, and one of them points it at a directory that it then
    // deletes, so it is set again for each.
    BoardTest() { MapsInfo::SetFolder(folder); }
};

TEST_F(BoardTest, EveryBoardCanBePlayed)
{
    ASSERT_GE(MapsInfo::IncludedMaps().size(), 10u);
    for (const MapInfo* map : MapsInfo::IncludedMaps()) {
        SCOPED_TRACE(map->id);
        ASSERT_TRUE(map->MapSheetData());
        if (map->themeID != "sci-fi") EXPECT_EQ(map->MapSheetData()->theme, map->themeID); // the moon's boards name it
        std::set<std::string> names;
        for (const MapTerritoryInfo& territory : map->territories) {
            SCOPED_TRACE(territory.name);
            // The id has to equal the place in the list, because links and geometry use it as an
            // index.
            EXPECT_EQ(&territory, &map->territories[territory.id]);
            EXPECT_TRUE(names.insert(territory.name).second);
            EXPECT_TRUE(map->HasRegion(territory.regionID));
            EXPECT_NE(MapTerritoryInfo::CardType::None, territory.card);
            if (map->id == "classic") EXPECT_TRUE(territory.HasTranslation());
            for (int link : territory.links) {
                ASSERT_TRUE(map->HasTerritory(link));
                // Exactly one link must lead back: with none the border could be crossed one way
                // only, and two would be a duplicate.
                EXPECT_EQ(1, std::ranges::count(map->territories[link].links, territory.id));
                // The last link of a land with a mirror position is the one across the map's edge,
                // where the distance between the start positions does not tell how close the
                // pieces are drawn.
                const bool wraps = territory.mirrorPosition && link == territory.links.back();
                const float distance = glm::distance(territory.startPosition, map->territories[link].startPosition);
                // Nearer ones would touch when they bear three digits.
                if (!wraps) EXPECT_GE(distance, 44) << "to " << map->territories[link].name;
            }
        }
        // Walks along the links from land 0. The list is its own queue and grows while it is read,
        // hence the index: push_back may invalidate iterators. If it ends up as long as the list
        // of lands, none is cut off.
        std::vector<int> reached{0};
        for (size_t i = 0; i < reached.size(); i++)
            for (int link : map->territories[reached[i]].links)
                if (std::ranges::find(reached, link) == reached.end()) reached.push_back(link);
        EXPECT_EQ(map->territories.size(), reached.size());
        for (const MapRegionInfo& region : map->regions)
            EXPECT_EQ(map->MapSheetData()->GetContinentBonus(region.id), region.captureBonus);
    }
}

TEST_F(BoardTest, ADamagedFileCostsItsBoardOnly)
{
    // The process id keeps test runs at the same time out of each other's files.
    const auto copies = std::filesystem::temp_directory_path() / ("boards" + std::to_string(getpid()));
    std::filesystem::create_directories(copies);
    // An undamaged board beside the damaged one shows that loading goes on after a failure.
    std::filesystem::copy_file(folder + "europe.board", copies / "europe.board");
    const std::string sound = BoardFile::ReadDescription(folder + "classic.board");
    // 15 and 9 are the lengths of the searched texts, so both offsets point at the first character
    // behind them.
    const auto land = sound.find("\"territories\":[") + 15, region = sound.find("\"region\":") + 9;
    std::string empty = sound, lost = sound;
    // Cuts from the first land through the closing brace before the bracket, which leaves an empty
    // list.
    empty.replace(land, sound.find("}]", land) + 1 - land, "");
    lost.replace(region, 1, "99");
    std::vector<std::string> lines;
    Log::SetSink([&](const Log::Line& line) { lines.push_back(line.text); });
    // Cut off in the middle, without land, and with a land in an unknown region. The expected
    // messages below follow this order, one line for each.
    for (const std::string& description : {sound.substr(0, 1000), empty, lost}) {
        BoardFile::Write(copies / "classic.board", description, "");
        MapsInfo::SetFolder(copies);
        EXPECT_TRUE(MapsInfo::GetMapInfo("europe"));
        EXPECT_FALSE(MapsInfo::GetMapInfo("classic"));
    }
    // The sink refers to the local lines and has to go before they do.
    Log::SetSink({});
    EXPECT_THAT(lines, ElementsAre(testing::HasSubstr("classic.board"), testing::HasSubstr("no land"),
                                   testing::HasSubstr("in no region")));
    std::filesystem::remove_all(copies);
}

// Whether a point over the mesh lies on it, seen from above.
static bool Covers(const Mesh& mesh, glm::vec2 point)
{
    const auto& corners = mesh.Triangles();
    // Tells on which side of an edge the point lies, with z as the second axis; negative is
    // inside. Corners (0, 0), (0, 1), (1, 0) and the point (0.2, 0.2) give -0.2, -0.6 and -0.2.
    const auto side = [&](uint32_t from, uint32_t to) {
        const glm::vec3 a = mesh.Vertices()[from], b = mesh.Vertices()[to];
        return (b.x - a.x) * (point.y - a.z) - (b.z - a.z) * (point.x - a.x);
    };
    // All three sides must be negative. A triangle that faces down therefore does not count, a
    // wall has no inside when seen from above, and a point exactly on an edge is not covered by
    // that triangle.
    for (size_t i = 0; i < corners.size(); i += 3)
        if (side(corners[i], corners[i + 1]) < 0 && side(corners[i + 1], corners[i + 2]) < 0 &&
            side(corners[i + 2], corners[i]) < 0)
            return true;
    return false;
}

// Of what lies flat; walls have none.
static double GetArea(const Mesh& mesh)
{
    double area = 0;
    const auto& corners = mesh.Triangles();
    for (size_t i = 0; i < corners.size(); i += 3) {
        const glm::vec3 a = mesh.Vertices()[corners[i]];
        // The vertical part of the cross product is twice the area seen from above: legs of 3 and
        // 4 give 12, halved to 6. Without the absolute value, triangles of opposite winding would
        // cancel out.
        area += std::abs(glm::cross(mesh.Vertices()[corners[i + 1]] - a, mesh.Vertices()[corners[i + 2]] - a).y) / 2;
    }
    return area;
}

TEST_F(BoardTest, EveryBoardCanBeShown)
{
    for (const MapInfo* map : MapsInfo::IncludedMaps()) {
        SCOPED_TRACE(map->id);
        const BoardGeometry geometry = BoardGeometry::Read(BoardFile::ReadGeometry(folder + map->id + ".board"));
        ASSERT_EQ(map->territories.size(), geometry.territories.size());
        ASSERT_EQ(map->bridges.size(), geometry.bridges.size());
        EXPECT_EQ(map->regions.size(), geometry.regions.size());
        EXPECT_EQ(map->inactives.size(), geometry.inactives.size());
        EXPECT_EQ(map->shorelines.size(), geometry.shorelines.size());
        std::vector<double> areas(map->regions.size());
        for (const BoardGeometry::Territory& territory : geometry.territories) {
            // Summed up by region for the comparison with the regions' own meshes, which is why
            // the lands are visited first.
            areas[map->territories[territory.id].regionID] += GetArea(*territory.fill);
            SCOPED_TRACE(map->territories[territory.id].name);
            // Each mesh has its land's own origin at (0, 0), and the troop positions are measured
            // from there too.
            EXPECT_TRUE(Covers(*territory.fill, {0, 0}));
            EXPECT_TRUE(Covers(*territory.shape, {0, 0}));
            for (const glm::vec3& piece : map->territories[territory.id].troopPositions)
                EXPECT_TRUE(Covers(*territory.fill, {piece.x, piece.z}));
            EXPECT_EQ(territory.fill->Vertices().size(), territory.fill->Uvs().size());
            EXPECT_EQ(territory.fill->Vertices().size(), territory.fill->Colors().size());
        }
        // One sees from where to where a way over water leads.
        std::vector<glm::vec3> ends;
        for (const BoardGeometry::Bridge& bridge : geometry.bridges) {
            // Each end is compared with all earlier ones, including the other end of the same
            // bridge.
            for (glm::vec3 end : {bridge.startNode, bridge.endNode}) {
                for (glm::vec3 other : ends)
                    EXPECT_GT(glm::distance(end, other), 6)
                        << "bridge " << bridge.id << " at " << end.x << " " << end.z;
                ends.push_back(end);
            }
        }
        std::vector<glm::vec3> labels;
        for (const BoardGeometry::Region& region : geometry.regions) {
            SCOPED_TRACE(map->regions[region.id].name);
            // A region's mesh must have the area of its lands together, to within one percent.
            // Gaps or overlaps between them would show here.
            EXPECT_NEAR(1, GetArea(*region.fill) / areas[region.id], 0.01);
            const glm::vec3 label = map->regions[region.id].mapLabelPosition;
            EXPECT_TRUE(Covers(*region.fill, {label.x, label.z}));
            for (glm::vec3 other : labels) EXPECT_GT(glm::distance(label, other), 54) << "one hides the other";
            labels.push_back(label);
        }
    }
}

TEST_F(BoardTest, ClassicBoard)
{
    const MapInfo* map = MapsInfo::GetMapInfo("classic");
    ASSERT_TRUE(map);
    std::vector<int> cards(4);
    for (const MapTerritoryInfo& territory : map->territories) cards[int(territory.card)]++;
    // 13, 14 and 15 make 42, one card for each land.
    EXPECT_THAT(cards, ElementsAre(0, 13, 14, 15));
    // By id, the neighbours with a higher one.
    const std::vector<std::vector<int>> neighbours = {{1, 2, 32},   {2, 3, 5},
                                                      {3, 6},       {4, 5, 6, 7},
                                                      {5, 7},       {19},
                                                      {7, 8},       {8},
                                                      {15},         {10, 11, 12, 16, 22, 24},
                                                      {12, 13},     {12, 24, 26},
                                                      {13, 14, 26}, {14},
                                                      {},           {16, 17},
                                                      {17, 18},     {18},
                                                      {},           {20, 21},
                                                      {21, 22, 23}, {23, 25},
                                                      {23, 24},     {24, 25},
                                                      {25, 26},     {26, 27, 28},
                                                      {27, 36},     {28, 35, 36},
                                                      {29, 35},     {30, 31, 33, 35},
                                                      {31, 32},     {32, 33},
                                                      {33, 34},     {34, 35},
                                                      {},           {36, 37},
                                                      {37},         {41},
                                                      {39, 40, 41}, {40},
                                                      {41},         {}};
    for (int id = 0; id < 42; id++) {
        std::vector<int> higher;
        for (int link : map->territories[id].links)
            if (link > id) higher.push_back(link);
        // Sorted because the table is in rising order, while a land's links may stand in another
        // one, with the link across the edge at the end.
        std::ranges::sort(higher);
        EXPECT_EQ(neighbours[id], higher) << map->territories[id].name;
    }
    const MapTerritoryInfo* alaska = map->GetTerritoryByName("Alaska");
    const MapTerritoryInfo* kamchatka = map->GetTerritoryByName("Kamchatka");
    EXPECT_EQ(kamchatka->id, alaska->links.back());
    EXPECT_EQ(alaska->id, kamchatka->links.back());
    // Alaska's copy lies to the right of Kamchatka and Kamchatka's to the left of Alaska, so
    // either can be shown beside its neighbour.
    EXPECT_GT(alaska->mirrorPosition->x, kamchatka->startPosition.x);
    EXPECT_LT(kamchatka->mirrorPosition->x, alaska->startPosition.x);
}

TEST_F(BoardTest, WallsAreCrossedAtTheirGates)
{
    const MapInfo* prison = MapsInfo::GetMapInfo("prisonMax");
    int gates = 0;
    // A gate is a link between lands of different regions. Comparing the ids counts it from one
    // side only.
    for (const MapTerritoryInfo& territory : prison->territories)
        for (int link : territory.links)
            gates += link > territory.id && prison->territories[link].regionID != territory.regionID;
    EXPECT_EQ(15, gates);
}

// Scenarios hand out these cards.
TEST_F(BoardTest, FiguresThatScenariosRelyOn)
{
    // A renumbered board could still be played and yet give other cards for these ids, which is
    // what the rows catch.
    struct Case {
        const char* map;
        int territory;
        MapTerritoryInfo::CardType card;
    };
    using enum MapTerritoryInfo::CardType;
    for (const Case& known :
         {Case{"classic", 11, Infantry}, Case{"classic", 18, Cavalry}, Case{"classic", 38, Artillery},
          Case{"europe", 12, Infantry}, Case{"europe", 36, Artillery}, Case{"romanEmpire", 14, Artillery},
          Case{"moscowAdvanced", 9, Artillery}})
        EXPECT_EQ(known.card, MapsInfo::GetMapInfo(known.map)->GetTerritoryByID(known.territory)->card)
            << known.map << known.territory;
}

TEST(MapInfoTest, QueriesOfADescription)
{
    MapInfo map;
    map.id = "nowhere";
    // Id 2 is given twice, and 7 is linked to without existing, so that the queries meet both
    // cases.
    for (int id : {0, 1, 2, 2}) {
        MapTerritoryInfo& territory = map.territories.emplace_back();
        territory.id = id;
        territory.regionID = id == 2 ? 1 : 0;
        territory.links = {2, 7};
    }
    EXPECT_EQ(&map.territories[2], map.GetTerritoryByID(2));
    EXPECT_FALSE(map.IsUniqueTerritory(2));
    // Unique means that no second land bears the id, so an id that no land has passes as well.
    EXPECT_TRUE(map.IsUniqueTerritory(7));
    EXPECT_EQ(1, map.GetAdjacentTerritoryCount(0)); // reached twice, and nobody is 7
    // Without texts the name falls back to the id, while the description stays empty.
    EXPECT_EQ("nowhere", map.GetShortName(eLanguage::en));
    EXPECT_EQ("", map.GetDescription(eLanguage::en));
    EXPECT_TRUE(map.DebugOnly());
    GameData::FindReferences();
    // A pack without a text shows its id; otherwise the text is found under the id with "_name"
    // added.
    EXPECT_EQ("mapPack_none", MapPackInfo{"mapPack_none"}.DisplayName());
    EXPECT_EQ(TranslationData::mapPack().Text("mapPack_winter_name"), MapPackInfo{"mapPack_winter"}.DisplayName());
}
