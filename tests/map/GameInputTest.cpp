/*
 * Tests how clicks, double clicks and arrows turn into a selection of land. Many tests call the
 * click handler directly through Click, after Begin has dealt the land and Glow has marked what
 * may be chosen. Others show the board, aim at the pixel over a land and send button reports
 * through the loop, as timing matters there. Selected gives the outcome as text, and the arrow
 * tests follow GetNextCountry from land to land over all included boards.
 */
#include "map/GameInput.h"
#include "BoardFixture.h"
#include "core/values/ArrayUtil.h"
#include "engine/controls/Button.h"
#include <map>

class GameInputTest : public BoardFixture {
protected:
    using eMode = GameControl::eMode;
    // Goes past pointer and camera straight to the handler, so no board needs to be drawn.
    static void Click(std::string_view land) { TheInput().OnClickCountry(&Land(land), {}, false); }
    // Names stand in the order they were chosen, so a test also sees which land is the origin and
    // which the target.
    static std::string Selected()
    {
        std::string names;
        for (const Territory* land : TheInput().selectedCountries())
            names += (names.empty() ? "" : ", ") + land->TerritoryInfo()->name;
        return names;
    }
    // Darkens all land first, so the list is the full set that glows and nothing is left from an
    // earlier call.
    static void Glow(std::initializer_list<std::string_view> lands)
    {
        for (Territory* land : MapManager::Map()->Territories()) land->SetHighlighted(false);
        for (std::string_view name : lands) Land(name).SetHighlighted(true);
    }
    // From which of them to which other one no arrows lead.
    static std::string OutOfReach(const std::vector<Territory*>& choices)
    {
        // Notes for each land where the four arrows lead; an arrow that leads nowhere adds no way.
        std::map<const Territory*, std::vector<const Territory*>> ways;
        for (const Territory* land : choices)
            for (const glm::vec2 arrow : {glm::vec2(0, 1), glm::vec2(0, -1), glm::vec2(-1, 0), glm::vec2(1, 0)})
                if (const Territory* next = TheInput().GetNextCountry(*land, arrow)) ways[land].push_back(next);
        std::string missed;
        for (const Territory* from : choices) {
            std::vector<const Territory*> reached = {from};
            // Goes by index because the list grows while it is walked. Each land is added once, so
            // circles come to an end.
            for (std::size_t i = 0; i < reached.size(); ++i)
                for (const Territory* next : ways[reached[i]])
                    if (!ArrayUtil::Contains(reached, next)) reached.push_back(next);
            for (const Territory* to : choices)
                if (!ArrayUtil::Contains(reached, to))
                    missed += from->TerritoryInfo()->name + " to " + to->TerritoryInfo()->name + "\n";
        }
        return missed;
    }
    static bool LeadsOut(glm::vec2 arrow, const Territory* land) // of the board, to the controls around it
    {
        // The limit of 100 steps ends the walk if the arrow goes round in circles; land is then
        // still set and the answer is false.
        for (int i = 0; i < 100 && land; ++i) land = TheInput().GetNextCountry(*land, arrow);
        return !land;
    }
};

TEST_F(GameInputTest, ClicksChooseWhereAnAttackStartsAndWhomItHits)
{
    Begin(eMode::combat, {"Alaska", "Greenland"});
    Glow({"Northwest Territory", "Kamchatka"});
    Click("Northwest Territory");
    EXPECT_EQ("Northwest Territory", Selected());
    // Once an origin is chosen, its targets and the other possible origins glow together, so the
    // owner has to decide what a click means.
    Glow({"Northwest Territory", "Kamchatka", "Alaska", "Greenland"});
    Click("Northwest Territory");
    EXPECT_EQ("Northwest Territory", Selected()) << "the same land again keeps it";
    // Kamchatka belongs to the player whose turn it is, so it replaces the origin instead of
    // becoming the target.
    Click("Kamchatka");
    EXPECT_EQ("Kamchatka", Selected()) << "the attack starts elsewhere";
    Glow({"Kamchatka", "Alaska"});
    // Alaska is the opponent's and glows, so it is added as the second choice behind the origin.
    Click("Alaska");
    EXPECT_EQ("Kamchatka, Alaska", Selected());
    Click("Brazil");
    EXPECT_EQ("", Selected()) << "land that doesn't glow ends it";

    MapManager::Unload();
    EXPECT_EQ(0, TheInput().selectionCount()) << "nothing is left of a board that has gone";
}

TEST_F(GameInputTest, NobodyClicksInTheTurnOfOthers)
{
    Begin(eMode::fortify, {"Alaska"});
    Glow({"Brazil"});
    Seat(0).StartAutomation(true);
    // The turn still counts as this device's, so the click below is refused because of the
    // automation and not for want of a seat here.
    ASSERT_TRUE(GameManager::game()->isDevicePlayer());
    Click("Brazil");
    EXPECT_EQ("", Selected()) << "while an AI player stands in";
    // Now the seat itself is an AI player, which is the second reason to refuse the same click.
    Seat(0).SetupAI(AI::Type::classic, AI::Difficulty::easy, AI::Persona::none);
    Click("Brazil");
    EXPECT_EQ("", Selected());
}

TEST_F(GameInputTest, AMatchThatEndsWithAQuestionOpenLeavesNothingSelected)
{
    Begin(eMode::fortify, {"Alaska"});
    for (std::string_view land : {"Brazil", "Argentina"}) {
        Glow({"Brazil", "Argentina"});
        Click(land);
    }
    // Choosing source and target has opened the unit picker, so the selection is still in use when
    // the modules are left.
    EXPECT_TRUE(BoardModules::units->isOpen());
    for (BaseModule* module : std::initializer_list<BaseModule*>{&TheInput(), BoardModules::units.Get()})
        module->Exit();
    // Entering again must start from nothing, even though the question was never answered.
    TheInput().Enter();
    EXPECT_EQ("", Selected());
}

TEST_F(GameInputTest, LandCanBeChosenAgainAfterTroopsHaveMovedUnasked)
{
    Begin(eMode::fortify, {"Alaska"});
    GameManager::isFortifyOnce = false;
    // With 2 units just one can go, so it goes without a question. With 9 the picker opens and is
    // closed by force. Either way the source loses one unit, to 1 or 8, and both lands must be
    // free to choose again in the next round.
    for (int units : {2, 9}) { // of two there is nothing to ask about; of more the computer asks, and sleeps
        Land("Brazil").SetUnits(units);
        for (std::string_view land : {"Brazil", "Argentina"}) {
            Glow({"Brazil", "Argentina"});
            Click(land);
        }
        EXPECT_EQ(units > 2, BoardModules::units->isOpen());
        BoardModules::units->ForceClose(true, true);
        EXPECT_EQ(units - 1, Land("Brazil").Units());
        EXPECT_EQ("", Selected()) << units;
    }
}

TEST_F(GameInputTest, AShortPressIsAClickHoweverSlowTheFrames)
{
    // Frames of half a second are as long as the longest click, so the length of a press can't be
    // told from the frame count alone.
    constexpr double slow = 0.5;
    ShowBoard();
    Begin(eMode::fortify, {"Alaska"});
    Glow({"Brazil"});
    // The pixel is worked out through the camera, so a click there passes through the same
    // projection as a real one.
    Point(TheCamera().Eye().ToPixel(Land("Brazil").StartPosition()));
    const auto hold = [](int frames) {
        Input::Send({Input::Report::Kind::Button, {}, 0, true});
        for (int i = 0; i < frames; ++i) Loop::Step(slow);
        Input::Send({Input::Report::Kind::Button, {}, 0, false});
        Loop::Step(slow);
    };
    // The button is seen down in two frames half a second apart, so it was certainly held that
    // long. With one frame the press may have been shorter, and it counts as a click.
    hold(2);
    EXPECT_EQ("", Selected()) << "held for half a second at least";
    hold(1);
    EXPECT_EQ("Brazil", Selected());
}

TEST_F(GameInputTest, ADoubleClickOnLandMeansOne)
{
    ShowBoard();
    Begin(eMode::fortify, {"Alaska"});
    Glow({"Brazil"});
    Point(TheCamera().Eye().ToPixel(Land("Brazil").StartPosition()));
    const auto click = [](double pause) {
        Press(true);
        Press(false);
        Loop::RunFor(pause);
    };
    // The second click comes 0.15 seconds after the first and would take the selection back if it
    // counted by itself. The pause of a second then separates the pair from the next click.
    click(0.15), click(1);
    EXPECT_EQ("Brazil", Selected());
    click(0);
    EXPECT_EQ("", Selected()) << "a later one takes it back";
}

TEST_F(GameInputTest, WhoClicksTwiceToCloseSomethingMeansNoLandBelowIt)
{
    ShowBoard();
    Begin(eMode::fortify, {"Alaska"});
    Glow({"Brazil"});
    // Covers the whole screen, so the first click hits the button and hides it, and the second
    // falls on the bare land below.
    Object& dialog = Build("<Button shape='plain' size='1920 1080'/>");
    dialog.SetParent(&UIManager::current->Self());
    const EventToken token = dialog.Get<Button>()->Clicked.Add([&dialog] { dialog.SetActive(false); });
    Point(TheCamera().Eye().ToPixel(Land("Brazil").StartPosition()));
    const auto click = [] {
        Press(true);
        Press(false);
        Loop::RunFor(0.2);
    };
    click(), click();
    EXPECT_EQ("", Selected());
    // Makes 0.4 seconds since the last click, enough for the next one to stand alone and choose
    // the land.
    Loop::RunFor(0.2);
    click();
    EXPECT_EQ("Brazil", Selected());
}

TEST_F(GameInputTest, TheRemoteFindsGlowingLandInItsDirection)
{
    Begin(eMode::deploy, {});
    Glow({"Alaska", "Alberta", "Greenland", "Brazil", "Argentina"});
    // Positive x points east and positive y north, and slanting directions are allowed. Where no
    // glowing land lies that way, the answer is null, written here as empty text.
    const struct {
        std::string_view from;
        glm::vec2 direction;
        std::string_view to; // empty: none
    } moves[] = {
        {"Alaska", {1, 0}, "Alberta"}, {"Alberta", {1, 1}, "Greenland"}, {"Brazil", {0, -1}, "Argentina"},
        {"Argentina", {0, -1}, ""},    {"Alaska", {-1, 0}, ""},
    };
    for (const auto& move : moves) {
        SCOPED_TRACE(move.from);
        const Territory* to = TheInput().GetNextCountry(Land(move.from), move.direction);
        EXPECT_EQ(move.to, to ? to->TerritoryInfo()->name : "");
    }
}

TEST_F(GameInputTest, ArrowsLeadFromAllLandThatCanBeChosenToAllOther)
{
    using enum GameMap::eHighLight;
    for (const MapInfo* board : MapsInfo::IncludedMaps()) {
        SCOPED_TRACE(board->id);
        MapManager::SetMap(board->MapSheetData());
        ASSERT_TRUE(MapManager::Load());
        // Boards differ in size, so the camera's settings are brought in line with the new one
        // before it goes back to its start.
        TheCamera().ValidateSettings();
        TheCamera().Reset();
        Begin(eMode::deploy, {});
        const std::vector<Territory*>& lands = MapManager::Map()->Territories();
        for (int each : {2, 3, 5}) { // of them is the player's
            // The comparison gives 0 or 1 as the seat: with 3, the lands 0, 3, 6 and so on are the
            // first player's and the rest the second's.
            for (Territory* land : lands) land->SetPlayer(&Seat(land->ID() % each != 0));
            Seat(0).SetUnits(1);
            // The map's own rules choose what glows here, not Glow, so the arrows are tried on the
            // sets that occur in play.
            BoardModules::map->SetHighlight(deployable);
            std::vector<Territory*> own;
            std::ranges::copy_if(lands, std::back_inserter(own), &Territory::Highlighted);
            EXPECT_EQ("", OutOfReach(own)) << "to deploy";
            // Holding up or down must leave the board in the end, or the controls above and below
            // it couldn't be reached.
            EXPECT_TRUE(LeadsOut({0, 1}, own.front()) && LeadsOut({0, -1}, own.front()));
        }
        GameManager::game()->SetMode(eMode::combat);
        for (Territory* origin : lands) {
            // The origin of the round before would otherwise still be selected when the next one
            // is clicked.
            TheInput().Clear();
            // All land but the origin goes to the opponent, so every neighbour becomes a target
            // and the set is as large as it can be.
            for (Territory* land : lands) land->SetPlayer(&Seat(land != origin));
            BoardModules::map->SetHighlight(attackOrigin);
            TheInput().OnClickCountry(origin, {}, true);
            BoardModules::map->SetHighlight(attackTarget, *origin);
            std::vector<Territory*> choices = origin->Enemies();
            // The origin belongs to the choices too: the arrows have to lead from it to each
            // target and back again.
            choices.push_back(origin);
            EXPECT_EQ("", OutOfReach(choices)) << "to attack";
        }
    }
}

TEST_F(GameInputTest, AfterABattleItGoesOnFromTheStrongerSide)
{
    // Alaska is the only land of the opponent, and both Kamchatka and Alberta border on it, so
    // either could attack next.
    Begin(eMode::combat, {"Alaska"});
    Territory &kamchatka = Land("Kamchatka"), &alberta = Land("Alberta"), &brazil = Land("Brazil");
    // Against Alberta's three units, five make Kamchatka the stronger side.
    kamchatka.SetUnits(5);
    EXPECT_EQ(&kamchatka, GameInput::GetBestCountryContinueAfterAttack(&kamchatka, &alberta));
    kamchatka.SetUnits(3);
    EXPECT_EQ(&alberta, GameInput::GetBestCountryContinueAfterAttack(&kamchatka, &alberta)) << "the second of equals";
    // Brazil also has three units and would win as the second of equals, but land without an enemy
    // beside it doesn't count.
    EXPECT_EQ(&kamchatka, GameInput::GetBestCountryContinueAfterAttack(&kamchatka, &brazil)) << "Brazil has no enemy";
    // Neither side can go on, since the first has no enemy and the second is missing, so there is
    // no land to continue from.
    EXPECT_EQ(nullptr, GameInput::GetBestCountryContinueAfterAttack(&brazil, nullptr));
}
