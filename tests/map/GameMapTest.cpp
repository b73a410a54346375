/*
 * Checks what the board shows and how it answers to touch: glowing land, pieces and names, the
 * camera's view, arrows. GameMapTest works on a few numbered lands, BoardInPlayTest on the real
 * board in the attack phase, and BoardInWindowsTest adds the margins of a match screen and three
 * window shapes. A change to the match reaches the glow in two steps: OnUpdateState asks for a
 * refresh and CheckUpdateState carries it out. After that the loop has to run until colours and
 * camera have settled, or a test measures something halfway.
 */
#include "map/GameMap.h"
#include "BoardFixture.h"
#include "BoardInPlayFixture.h"
#include "engine/canvas/Label.h"
#include "map/MapScreen.h"

class GameMapTest : public BoardInPlayFixture {};

TEST_F(GameMapTest, EachPhaseLightsTheLandThatCanBeUsed)
{
    using eMode = GameControl::eMode;
    Seat(0).SetUnits(3);
    Land(4).SetUnits(1);
    // The strings list the glowing lands by number. Claiming lights the first seat's own land here
    // because none is free, land 4 cannot attack with its single unit, and fortify lights nothing
    // because 0, 2 and 4 do not touch one another.
    const std::pair<eMode, const char*> cases[] = {
        {eMode::claim, "024"}, {eMode::deploy, "024"}, {eMode::combat, "2"}, {eMode::fortify, ""}};
    for (auto [mode, lands] : cases) {
        GameManager::game()->SetMode(mode);
        Refresh();
        EXPECT_EQ(lands, Glowing()) << int(mode);
    }
    Land(1).SetPlayer(&Seat(0));
    Refresh();
    EXPECT_EQ("12", Glowing()) << "only land with two units can send some";
    map->SetHighlight(GameMap::eHighLight::fortifyTarget, Land(0));
    EXPECT_EQ("012", Glowing());
    // Land 1 is the first seat's by now, so 3 is the one target left beside the attacking land 2.
    map->SetHighlight(GameMap::eHighLight::attackTarget, Land(2));
    EXPECT_EQ("23", Glowing());

    // With a free land on the board, claiming lights that one alone and no longer the player's
    // own.
    Land(1).SetPlayer(nullptr);
    GameManager::game()->SetMode(eMode::claim);
    Refresh();
    EXPECT_EQ("1", Glowing());

    // CheckUpdateState works out the glow anew only after a request, so a highlight set by hand
    // stays. If it recalculated at each call, 3 would go dark again.
    Land(3).SetHighlighted(true);
    map->CheckUpdateState();
    EXPECT_EQ("13", Glowing()) << "nobody asked for a refresh";
}

TEST_F(GameMapTest, PiecesShowTheirOwnerAndCount)
{
    using Icon = GameMapLabelInfo::IconType;
    Land(1).SetPlayer(nullptr);
    Land(2).SetIsCapital(true);
    Land(3).SetBlocker(true);
    Refresh();
    const Icon icons[] = {Icon::Circle, Icon::None, Icon::Capital, Icon::Blocker, Icon::Circle};
    for (int i = 0; i < 5; ++i) EXPECT_EQ(icons[i], map->Label(Land(i))->Icon()) << i;
    auto units = [&](int land) { return map->Label(Land(land))->Puck().UnitsLabel().Text(); };
    EXPECT_EQ("3", units(2));
    EXPECT_EQ("", units(3));
    Land(2).SetUnits(0);
    Refresh();
    EXPECT_EQ("", units(2));

    // Under fog the count of a land that the first player cannot see turns into a question mark.
    GameManager::isFogOfWar = true;
    Refresh();
    EXPECT_EQ("?", units(5));
}

// On the real board, which the first player sees in the attack phase.
class BoardInPlayTest : public BoardFixture {
protected:
    void SetUp() override
    {
        BoardFixture::SetUp();
        ShowBoard();
        // The named lands go to the opponent, so Brazil can attack and Peru is one of its targets.
        Begin(GameControl::eMode::combat, {"Alaska", "Peru"});
        BoardModules::map->OnUpdateState();
        BoardModules::map->CheckUpdateState();
        Loop::RunFor(1); // colours have settled
    }
};

TEST_F(BoardInPlayTest, PiecesFollowTheirLandInEveryFrame)
{
    Territory& brazil = Land("Brazil");
    const GameMapPuck& piece = BoardModules::map->Label(brazil)->Puck();
    // Runs a frame before measuring, because the piece has to be placed anew after camera or land
    // have moved. The result is the distance in pixels between the land's label spot and the
    // middle of its piece.
    const auto slip = [&] {
        Loop::Step(1.0 / 60);
        const glm::vec3 land = MapDisplay::Position(brazil) + brazil.TerritoryInfo()->mapLabelPosition;
        return glm::distance(glm::vec2(TheCamera().Eye().ToPixel(land)), piece.Place().CenterPixel());
    };
    EXPECT_LT(slip(), 2);
    TheCamera().SetPivotPosition({-200, 0, 0}, true);
    EXPECT_LT(slip(), 2);
    brazil.SetSelected(true);
    for (int frame = 0; frame < 40; ++frame) EXPECT_LT(slip(), 2) << "while the land rises, " << frame;
    // Proves that the land did rise; otherwise the loop above would pass with nothing moving.
    EXPECT_GT(MapDisplay::Position(brazil).y, 10);
}

TEST_F(BoardInPlayTest, WhatCanBeChosenGlows)
{
    const auto glow = [](const char* land) {
        return MapDisplay::View(Land(land))->Self().Get<MeshRenderer>()->Overrides().Color("_Glow").r;
    };
    EXPECT_EQ(glow("Brazil"), 1);
    EXPECT_EQ(glow("Peru"), 0);
    TheInput().OnClickCountry(&Land("Brazil"), {}, true);
    BoardModules::map->OnUpdateState();
    BoardModules::map->CheckUpdateState();
    Loop::RunFor(1);
    EXPECT_EQ(glow("Peru"), 1) << "a target";
    EXPECT_EQ(glow("Ontario"), 0);
}

TEST_F(BoardInPlayTest, NamesStepAsideForArrows)
{
    GameMapLabelInfo& peru = *BoardModules::map->Label(Land("Peru"));
    peru.SetForceTerritoryLabel(true);
    // UpdatePosition has to run first, since it chooses the side on which the name stands. Pixels
    // count upward from the lower edge, so the smaller y is the lower one.
    const auto isNameBelow = [&peru] {
        peru.UpdatePosition();
        return peru.TerritoryLabel().Place().CenterPixel().y < peru.Puck().Place().CenterPixel().y;
    };
    EXPECT_TRUE(isNameBelow());
    GameMapArrow::Arrows arrows = GameMapArrow::Create(GameMapArrow::Kind::curved, 0.7f, 1);
    GameMapArrowExtension::SetupArrows(arrows, Land("Argentina"), Land("Peru"));
    EXPECT_FALSE(isNameBelow());
    // Hidden arrows are no obstacle any more, so the name returns to its usual place at the next
    // update.
    GameMapArrowExtension::SetupArrowsHide(arrows);
    EXPECT_TRUE(isNameBelow());
}

// With what the match screen lays around the board, in windows of every shape.
class BoardInWindowsTest : public BoardInPlayTest {
protected:
    class Frame final : public MapScreen {
        // Canvas units covered at the left, top, right and bottom, in the order in which IsClear
        // uses them.
        Margins Covered() const override { return {150, 200, 20, 290}; }
    };
    void SetUp() override
    {
        // Static, because BoardModules is handed a pointer to it. It is set before the board is
        // shown, so the camera leaves room for it from the start.
        static Frame frame;
        BoardModules::SetScreen(&frame);
        BoardInPlayTest::SetUp();
    }
    void TearDown() override
    {
        BoardModules::SetScreen(nullptr);
        BoardInPlayTest::TearDown();
    }
    template <class Check> static void InEach(Check check)
    {
        // Wide, square and upright. Each size gets a second of play, so that the camera is at rest
        // before the check measures anything.
        for (const glm::ivec2 size : {glm::ivec2(1280, 720), {1080, 1080}, {720, 1280}}) {
            SCOPED_TRACE(testing::Message() << size.x << " x " << size.y);
            Window::SetSize(size);
            Loop::RunFor(1);
            check();
        }
    }
    static glm::vec2 OnCanvas(const glm::vec3& place) // from its lower left corner
    {
        return glm::vec2(TheCamera().Eye().ToPixel(place)) * (Canvas::unitsHigh / float(Window::Size().y));
    }
    static bool IsClear(glm::vec2 place)
    {
        // The canvas has a fixed height, so its width follows the window's shape: 1280 x 720 gives
        // 16/9 of unitsHigh, 720 x 1280 only 9/16.
        const float width = Canvas::unitsHigh / float(Window::Size().y) * float(Window::Size().x);
        // The margins of Frame with one unit of slack: 150 at the left becomes 149, 290 at the
        // bottom 289.
        return place.x > 149 && place.x < width - 19 && place.y > 289 && place.y < Canvas::unitsHigh - 199;
    }
};

TEST_F(BoardInWindowsTest, FromHomeAllLandIsSeenAndNoPieceLiesOnAnother)
{
    constexpr float pieceWidth = 50;
    InEach([&] {
        std::vector<glm::vec2> pieces;
        for (Territory* land : MapManager::Map()->Territories()) {
            const Bounds& bounds = MapDisplay::View(*land)->GetBounds();
            EXPECT_TRUE(IsClear(OnCanvas({bounds.low.x, 0, bounds.low.z}))) << land->TerritoryInfo()->name;
            EXPECT_TRUE(IsClear(OnCanvas({bounds.high.x, 0, bounds.high.z}))) << land->TerritoryInfo()->name;
            const GameMapPuck& puck = BoardModules::map->Label(*land)->Puck();
            // Pieces shrink and grow with their scale: at 0.8 the 50 units become 40, and the
            // centres must be farther apart than that.
            const float width = pieceWidth * puck.UnitsLabel().Self().LocalScale().x;
            const glm::vec2 place = OnCanvas(land->StartPosition());
            for (const glm::vec2 other : pieces) EXPECT_GT(glm::distance(place, other), width);
            pieces.push_back(place);
        }
    });
}

TEST_F(BoardInWindowsTest, AllLandThatCanBeAttackedIsInView)
{
    // All land goes to the second seat, so the one land lent to the first has nothing but enemies
    // around it. It is handed back after each round, or later neighbours would find a friend
    // there.
    for (Territory* land : MapManager::Map()->Territories()) land->SetPlayer(&Seat(1));
    InEach([] {
        for (Territory* land : MapManager::Map()->Territories()) {
            land->SetPlayer(&Seat(0));
            TheCamera().Set(GameCamera::eType::attackPlan, {&land, 1});
            Loop::RunFor(0.6);
            for (const Territory* enemy : land->Enemies())
                EXPECT_TRUE(IsClear(OnCanvas(MapDisplay::Position(*enemy))))
                    << enemy->TerritoryInfo()->name << " from " << land->TerritoryInfo()->name;
            land->SetPlayer(&Seat(1));
        }
    });
}

TEST_F(BoardInWindowsTest, NamesThatStepAsideStayAtTheirOwnPiece)
{
    const auto& labels = BoardModules::map->TerritoryLabels();
    for (Territory* land : MapManager::Map()->Territories()) land->SetPlayer(&Seat(1));
    GameMapArrow::Arrows arrows = GameMapArrow::Create(GameMapArrow::Kind::curved, 0.7f, 10);
    int aside = 0;
    InEach([&] {
        for (Territory* land : MapManager::Map()->Territories()) {
            land->SetPlayer(&Seat(0));
            TheCamera().Set(GameCamera::eType::attackPlan, {&land, 1});
            GameMapArrowExtension::SetupArrows(arrows, *land);
            Loop::RunFor(0.8);
            const float unit = float(Window::Size().y) / Canvas::unitsHigh;
            for (const auto& label : labels) {
                const Label& name = label->TerritoryLabel();
                const auto away = [&](const auto& other) {
                    // Leads from the middle of the name's box to the middle of its text: no shift
                    // for a text 24 units high, 12 units down for one of 48.
                    const glm::vec2 toMiddle(0, (12 - name.PreferredSize().y / 2) * unit);
                    return glm::distance(name.Place().CenterPixel() + toMiddle, other->Puck().Place().CenterPixel());
                };
                const glm::vec2 way = name.Place().CenterPixel() - label->Puck().Place().CenterPixel();
                // Straight below its piece is where a name stands when no arrow is in the way, so
                // it has not stepped aside.
                if (std::abs(way.x) < 1 && way.y < 0) continue;
                ++aside;
                // Allows two pixels of tolerance. The label itself is in the list too, but cannot
                // be nearer than itself.
                const auto isNearer = [&](const auto& other) { return away(other) < away(label) - 2; };
                EXPECT_TRUE(std::ranges::none_of(labels, isNearer))
                    << label->Country()->TerritoryInfo()->name << " from " << land->TerritoryInfo()->name;
            }
            land->SetPlayer(&Seat(1));
        }
    });
    // Guards the check itself: if names stopped stepping aside, the loop would skip them and pass.
    EXPECT_GT(aside, 100);
}

TEST_F(BoardInPlayTest, AnAttackAcrossTheEdgeIsSeenOnTheCopyBesideIt)
{
    Begin(GameControl::eMode::combat, {"Kamchatka"});
    BoardModules::map->OnUpdateState();
    BoardModules::map->CheckUpdateState();
    TheInput().OnClickCountry(&Land("Alaska"), {}, true);
    ASSERT_EQ(&Land("Alaska"), TheInput().selectionFirst());
    // Kamchatka is shown at the place of its copy next to Alaska, while the attacker stays where
    // it was.
    EXPECT_EQ(Land("Kamchatka").MirrorCountry()->StartPosition(), MapDisplay::RestPosition(Land("Kamchatka")));
    EXPECT_EQ(Land("Alaska").StartPosition(), MapDisplay::RestPosition(Land("Alaska")));
}

TEST_F(BoardInPlayTest, ACopyHasANumberOnlyWhereNoFaceCoversIt)
{
    struct Faces final : MapScreen {
        bool areThere = false;
        bool IsFree(const Rect&) const override { return !areThere; }
    } faces;
    BoardModules::SetScreen(&faces);
    const auto shown = [] {
        Loop::RunFor(0.3);
        // Counts the pieces that hang below the map after a moment of play: 42 lands and 2 copies
        // make 44.
        return BoardModules::map->Self().GetBelow<GameMapPuck>().size();
    };
    EXPECT_EQ(44u, shown());
    faces.areThere = true;
    EXPECT_EQ(42u, shown()) << "but for Alaska's and Kamchatka's copies";
    // The local screen ends with this test, so the pointer to it has to be gone before that.
    BoardModules::SetScreen(nullptr);
}

TEST_F(BoardInPlayTest, LinesAroundContinentsFlashOnceTheirOwnColoursGo)
{
    const RegionView& africa = *MapDisplay::Board()->GetRegionByID(Land("Egypt").Region()->ID());
    const auto line = [&africa] {
        Loop::RunFor(0.5);
        return glm::vec3(africa.Self().Get<MeshRenderer>()->Overrides().Color("_Color"));
    };
    Loop::RunFor(2); // the first flash
    const glm::vec3 usual = line();
    MapDisplay::Board()->ShowContinents(true);
    // Switching on and off without a frame in between is enough to start the flash. It still shows
    // half a second later and is over after another two and a half.
    MapDisplay::Board()->ShowContinents(false);
    EXPECT_GT(glm::distance(usual, line()), 0.3f);
    Loop::RunFor(2);
    EXPECT_LT(glm::distance(usual, line()), 0.01f);
}

TEST_F(BoardInPlayTest, PortalsAreMarked)
{
    // Looks for the child by name without running a frame, so the mark must come and go together
    // with the change to the match.
    const auto isMarked = [] { return MapDisplay::View(Land("Brazil"))->Self().Find("portal") != nullptr; };
    EXPECT_FALSE(isMarked());
    Land("Brazil").SetPortal(true);
    EXPECT_TRUE(isMarked());
    MapManager::Clear(true);
    EXPECT_FALSE(isMarked());
}

TEST_F(BoardInPlayTest, FingersTapDragAndPinch)
{
    using Kind = Input::Report::Kind;
    const auto touch = [](int finger, glm::vec2 place, bool isDown) {
        Input::Send({Kind::Touch, place, finger, isDown});
    };
    const auto frame = [] { Loop::Step(1.0 / 60); };
    const auto pixelOf = [](const glm::vec3& place) { return glm::vec2(TheCamera().Eye().ToPixel(place)); };
    const auto tap = [&](std::string_view land) {
        const glm::vec2 place = pixelOf(Land(land).StartPosition());
        // Press and release need a frame between them, or the game would not see the finger down.
        touch(1, place, true);
        frame();
        touch(1, place, false);
        frame();
        frame();
        Loop::RunFor(0.5);
        return TheInput().selectionFirst() == &Land(land);
    };
    EXPECT_TRUE(tap("Brazil"));
    // Cleared so that the count at the end tells whether the drag or the pinch selected anything.
    TheInput().Clear();
    Loop::RunFor(1);

    const glm::vec2 middle = glm::vec2(Window::Size()) / 2.0f;
    const glm::vec3 land = GameInput::GetGroundClick(middle);
    touch(1, middle, true);
    frame();
    for (int i = 1; i <= 20; ++i) {
        // The hand moves 6 and 3 pixels per frame and arrives at 120 and 60 after twenty, where it
        // is lifted. The ground point first touched must stay under it all the way.
        const glm::vec2 hand = middle + glm::vec2(6, 3) * float(i);
        touch(1, hand, true);
        frame();
        EXPECT_LT(glm::distance(pixelOf(land), hand), 4) << "dragged for " << i << " frames";
    }
    touch(1, middle + glm::vec2(120, 60), false);
    frame();
    Loop::RunFor(1);

    // Two fingers move apart, and the land between them stays where it is.
    const float far = TheCamera().Eye().Self().Position().y;
    const glm::vec3 between = GameInput::GetGroundClick(middle);
    touch(1, middle - glm::vec2(100, 0), true);
    touch(2, middle + glm::vec2(100, 0), true);
    // The frame comes first, so both fingers are seen down before they move. Their distance then
    // grows from 200 to 300 pixels.
    for (int i = 1; i <= 10; ++i) {
        frame();
        touch(1, middle - glm::vec2(100 + 5 * i, 0), true);
        touch(2, middle + glm::vec2(100 + 5 * i, 0), true);
    }
    frame();
    frame();
    touch(2, middle + glm::vec2(150, 0), false);
    touch(1, middle - glm::vec2(150, 0), false);
    frame();
    Loop::RunFor(1);
    EXPECT_LT(TheCamera().Eye().Self().Position().y, far * 0.95f);
    EXPECT_LT(glm::distance(pixelOf(between), middle), 12);
    EXPECT_EQ(0, TheInput().selectionCount()) << "a pinch clicks nothing";
}

TEST_F(GameMapTest, ArrowsReachFromLandToLandAndSpareOnesGoOut)
{
    GameManager::game()->SetMode(GameControl::eMode::deploy);
    GameMapArrow::Arrows arrows = GameMapArrow::Create(GameMapArrow::Kind::flat, 0.7f, 2);
    // Three pairs for two arrows: the third pair has to be left out without running past the end
    // of the arrows.
    const GameMapArrow::Pair pairs[] = {{&Land(0), &Land(5)}, {&Land(1), &Land(2)}, {&Land(2), &Land(3)}};
    GameMapArrowExtension::SetupArrows(arrows, pairs);
    EXPECT_TRUE(arrows[0]->isActive() && arrows[1]->isActive());
    // The two arrows were the last objects put at the top of the scene, so the last but one is
    // arrows[0]. It runs from land 0 at x 0 to land 5 at x 50.
    const Bounds bounds = Object::Tops().end()[-2]->Get<MeshRenderer>()->GetBounds();
    EXPECT_NEAR(0, bounds.low.x, 15);
    EXPECT_NEAR(50, bounds.high.x, 15);

    GameMapArrowExtension::SetupArrows(arrows, Land(0), Land(1));
    EXPECT_TRUE(arrows[0]->isActive());
    EXPECT_FALSE(arrows[1]->isActive());

    GameManager::isFogOfWar = true; // land 1 is seen from land 0, land 5 from nowhere
    // Land 4 now belongs to the opponent and is out of sight like land 5, so an arrow between them
    // would give a hidden move away.
    Land(4).SetPlayer(&Seat(1));
    GameMapArrowExtension::SetupArrows(arrows, Land(4), Land(5));
    EXPECT_FALSE(arrows[0]->isActive());
    // Land 3 is seen from the first seat's land 2, even though land 4 is not.
    const GameMapArrow::Pair path[] = {{&Land(3), &Land(4)}};
    GameMapArrowExtension::SetupArrowsFortify(arrows, path);
    EXPECT_TRUE(arrows[0]->isActive()) << "one end is enough";
}
