/*
 * Tests the view of a board and the display that loads it. The first tests create a BoardView
 * directly through Show and look at its parts and colours; the later ones go through MapDisplay,
 * which reads in the background and therefore needs the loop stepped before a board is there.
 * Those end by clearing the display before the map is unloaded.
 */
#include "map/BoardView.h"
#include "assets/AssetComponents.h"
#include "engine/InterfaceFixture.h"
#include "engine/base/Clock.h"
#include "engine/base/Worker.h"
#include "engine/drawing/Graphics.h"
#include "engine/scene/Resources.h"
#include "map/MapComponents.h"
#include "map/MapDisplay.h"
#include "match/board/MapManager.h"

class BoardViewTest : public InterfaceFixture {
protected:
    void SetUp() override
    {
        InterfaceFixture::SetUp();
        Graphics::Init();
        static const bool isRegistered = (RegisterAssetComponents(), RegisterMapComponents(), true);
        (void)isRegistered;
        MapsInfo::SetFolder({});
    }
    static BoardView& Show(const std::string& id)
    {
        return BoardView::Create(*MapsInfo::GetMapInfo(id), Resources::Load<BoardAsset>("boards/" + id));
    }
    // Reads the colour the renderer will draw with, not the one the view reports. The path must
    // exist, as the result of the search is dereferenced; a # before the name marks the copy
    // beyond the edge.
    static glm::vec4 GroundOf(const char* name)
    {
        return Object::FindAnywhere(name)->Get<MeshRenderer>()->Overrides().Color("_Color");
    }
};

TEST_F(BoardViewTest, EveryBoardHasAllOfItsParts)
{
    for (const MapInfo* map : MapsInfo::IncludedMaps()) {
        SCOPED_TRACE(map->id);
        BoardView& board = Show(map->id);
        ASSERT_EQ(map->territories.size(), board.Territories().size());
        for (const MapTerritoryInfo& territory : map->territories) {
            const MeshRenderer& ground = *board.GetTerritoryByID(territory.id)->Self().Get<MeshRenderer>();
            const Bounds bounds = ground.GetBounds();
            // The place the map data gives for a territory has to lie on its ground mesh or within
            // 1 of it, which catches parts that are swapped or shifted.
            EXPECT_LT(bounds.DistanceTo(territory.startPosition), 1) << territory.name;
        }
        for (const MapBridgeInfo& bridge : map->bridges) EXPECT_TRUE(board.Self().Find(bridge.GetName()));
        for (const MapInactiveInfo& inactive : map->inactives) EXPECT_TRUE(board.Self().Find(inactive.GetName()));
        // Ids count up from zero, so the number of territories is the first id that belongs to
        // none.
        EXPECT_FALSE(board.GetTerritoryByID(int(map->territories.size())));
        board.Self().Destroy();
        Loop::RunFor(0.02); // what is destroyed goes at the end of a frame, and 74 boards fill the memory
    }
}

TEST_F(BoardViewTest, ANewOwnersColourComesWithinAMomentAlsoOnTheCopyBeyondTheEdge)
{
    TerritoryView& alaska = *Show("classic").GetTerritoryByID(0);
    const glm::vec4 red(1, 0, 0, 1), blue(0, 0, 1, 1), green(0, 1, 0, 1);
    // With false the colour is there at once, without a frame in between, on the land and on its
    // copy.
    alaska.ChangeTargetTilingColor(red, false);
    EXPECT_EQ(red, GroundOf("map_classic/Alaska"));
    EXPECT_EQ(red, GroundOf("map_classic/#Alaska"));

    alaska.ChangeTargetTilingColor(blue, true);
    Loop::RunFor(0.2);
    const glm::vec4 between = GroundOf("map_classic/#Alaska");
    // After 0.2 seconds the colour is a mix of red and blue, which shows that the change is still
    // under way.
    EXPECT_TRUE(between.r > 0 && between.b > 0);
    alaska.ChangeTargetTilingColor(green, true); // from where it is
    EXPECT_EQ(between, alaska.TilingColor());
    Loop::RunFor(1);
    EXPECT_EQ(green, GroundOf("map_classic/#Alaska"));

    alaska.ChangeTargetTilingColor(blue, true);
    alaska.ChangeTargetTilingColor(red, false);
    // If the change to blue were still running, it would have overwritten the red by the end of
    // this second.
    Loop::RunFor(1);
    EXPECT_EQ(red, GroundOf("map_classic/Alaska")) << "the former change has stopped";
}

TEST_F(BoardViewTest, TheLandUnderThePointerIsFoundAlsoBesideItAndBeyondTheEdge)
{
    MapManager::Init();
    MapDisplay::Init();
    std::vector<bool> answers;
    const EventToken token = MapDisplay::MapReady.Add([&answers](bool isThere) { answers.push_back(isThere); });
    MapDisplay::Show(false, false);
    for (Stopwatch waiting; answers.empty() && waiting.Seconds() < 120;) Loop::RunFor(0.02); // the theme is being read
    ASSERT_EQ(std::vector{true}, answers);

    const Territory& alaska = *MapManager::GetCountry("Alaska");
    // Sends a ray straight down from 300 above the place. The radius lets land beside the point
    // count as well, and mirrors decides whether copies beyond the edge are found.
    const auto below = [](glm::vec3 place, float radius, bool mirrors) {
        return MapDisplay::GetCountry(Ray{place + glm::vec3(0, 300, 0), {0, -1, 0}}, radius, mirrors);
    };
    EXPECT_EQ(&alaska, below(alaska.StartPosition(), 0, false));
    const glm::vec3 copy = alaska.MirrorCountry()->StartPosition();
    EXPECT_EQ(alaska.MirrorCountry(), below(copy, 0, true));
    // The same place as before, but without mirrors there is no land, not even the original on the
    // other side.
    EXPECT_FALSE(below(copy, 0, false));
    EXPECT_FALSE(below({-185, 0, -74}, 15, true)) << "open water";
    EXPECT_EQ(alaska.StartPosition(), MapDisplay::Position(alaska));
    MapDisplay::Init();
    MapManager::Unload();
}

TEST_F(BoardViewTest, ABoardThatComesAfterItWasHiddenStaysAway)
{
    MapManager::Init();
    MapDisplay::Init();
    // The first pass hides the display while the board is still being read; the second leaves it
    // shown and proves that the board does arrive otherwise.
    for (bool isHidden : {true, false}) {
        MapDisplay::Show(false, false);
        EXPECT_FALSE(MapDisplay::Board()) << "it is read in the background";
        if (isHidden) MapDisplay::Hide();
        FinishBackground();
        // The finished work is taken over in the loop, so a few frames must pass before the answer
        // can be seen.
        Loop::RunFor(0.1);
        EXPECT_EQ(!isHidden, bool(MapDisplay::Board()));
    }
    MapDisplay::Init();
    MapManager::Unload();
}
