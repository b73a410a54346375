/*
 * Starts the scenarios in GameData and checks that they begin as the table says, can be played to
 * an end and show their armies under the right names. A scenario is loaded either from its stored
 * text by GameState::Validate or by GameManager::StartScenario, and the tests then read the
 * outcome from GameManager and MapManager. For playing, TestHorde supplies the AIs and RandomMatch
 * the moves. The tutorial is also checked for the land its guide points to.
 */
#include "MatchFixture.h"
#include "RandomMatch.h"
#include "TestHorde.h"
#include "data/DMap.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "match/MatchSettings.h"
#include <fmt/format.h>
#include <set>

class ScenarioTest : public MatchFixture {
protected:
    // The maker of AIs is shared by the whole program, so it is taken out again, lest the horde
    // turn up in later tests.
    ~ScenarioTest() override { AI::SetMaker(nullptr); }

    // As "name: land/units/hand/cards", so that a fault shows all of a seat at once.
    static std::string Tell(Player& seat)
    {
        // totalUnits() includes those in hand, which are told apart: "P: 25/59/17/2" has 59 on its
        // land and 17 in hand, 76 together.
        int units = seat.totalUnits() - seat.Units();
        return fmt::format("{}: {}/{}/{}/{}", seat.Name(), seat.CountriesOwnCount(), units, seat.Units(),
                           seat.cards.size());
    }

    static std::size_t CountReachable(const Territory& start)
    {
        std::set<const Territory*> reached{&start};
        for (std::vector<const Territory*> next{&start}; !next.empty();) {
            const Territory& land = *next.back();
            next.pop_back();
            // Blockers are never entered, and insert tells whether a land is new. Each land is
            // therefore queued once at most, and the search ends although links lead back.
            for (const Territory* link : land.Links())
                if (!link->IsBlocker() && reached.insert(link).second) next.push_back(link);
        }
        return reached.size();
    }
};

TEST_F(ScenarioTest, EveryScenarioStartsAsItIsTold)
{
    struct Case {
        int uid;
        std::vector<std::string> seats;
        int round, turn;
        GameControl::eMode phase;
        int deck;
    };
    using enum GameControl::eMode;
    // Rows are matched with the scenarios by index and must stand in the same order; turn is an
    // index into the seats of the row.
    const std::vector<Case> cases = {
        {1000, {"P: 25/59/17/2", "Bertram Law: 9/19/0/0", "Camille Kane: 8/17/0/1"}, 0, 0, deploy, 41},
        {1004, {"P: 17/110/0/0", "City Militia: 24/53/0/0"}, 0, 0, combat, 43},
        {1005, {"Emerging Roman Empire: 13/52/0/1", "P: 30/75/0/0"}, 0, 1, combat, 43},
        {1002, {"P: 17/46/3/0", "Triple Alliance: 14/80/0/3", "Neutral: 13/78/0/0"}, 0, 0, deploy, 43},
        {1007, {"Entente: 17/84/0/0", "P: 14/68/9/0", "Neutral: 13/78/0/0"}, 1, 1, deploy, 46},
        {1001, {"P: 1/155/0/0", "The World: 41/286/0/0"}, 1, 0, combat, 44},
        {1006, {"P: 41/286/32/0", "The One: 1/600/0/0"}, 1, 0, deploy, 44},
        {1003, {"Undead: 5/185/0/0", "P: 26/100/0/0", "Wizards: 0/0/0/0"}, 0, 1, fortify, 33},
        {1008, {"P: 30/100/0/0", "South: 17/100/0/0"}, 1, 0, deploy, 49},
        {1009, {"North: 30/100/0/0", "P: 17/100/0/0"}, 1, 0, deploy, 49},
        {1010, {"Royal Guards: 6/51/0/1", "P: 13/64/6/0", "Town Guards: 33/113/0/0"}, 1, 1, deploy, 74},
        {1011,
         {"P: 5/11/3/0", "Yellow Ravagers: 8/36/0/0", "Prison Guards: 1/50/0/0", "Orange Vipers: 10/50/0/0",
          "Purple Strikers: 9/39/0/0", "Green Snakes: 9/43/0/0"},
         1,
         0,
         deploy,
         44},
    };
    ASSERT_EQ(GameData::scenario().Count(), int(cases.size()));
    for (std::size_t i = 0; i < cases.size(); ++i) {
        const DScenario& row = *GameData::scenario().Item(int(i));
        SCOPED_TRACE(row.id);
        EXPECT_EQ(row.uid, cases[i].uid);
        // The stored match has to begin with the scenario's own setup text, unchanged, followed by
        // the next package.
        EXPECT_TRUE(row.gameState.starts_with(std::string(row.setupGameState) + "Σ[0]ϟ"));
        EXPECT_EQ(DGame::GetGame(row.uid), &row);
        EXPECT_TRUE(row.Index() == int(i) && row.IsOwned());
        GameManager::Init();
        GameManager::gameData = &row;
        EXPECT_EQ(MatchSettings::isTutorialGame(), i == 0);
        // An assertion that stops the test, because the checks below read seats and a map that
        // wouldn't be there after a failed load.
        ASSERT_TRUE(GameState::Validate(row.gameState));
        // Loading must neither swap the scenario that was set nor take a map other than its own.
        EXPECT_EQ(GameManager::gameData, &row);
        EXPECT_EQ(MapManager::MapData(), row.map);

        std::vector<std::string> seats;
        for (Player* seat : GameManager::players) seats.push_back(Tell(*seat));
        EXPECT_EQ(seats, cases[i].seats);
        for (const Player* seat : GameManager::players) {
            EXPECT_EQ(seat->isAi(), seat->Name() != "P");
            // A seat may be without land from the start, as the Wizards are, and then counts as
            // defeated at once.
            EXPECT_EQ(seat->isDefeated(), !seat->CountriesOwnCount());
            EXPECT_TRUE(GameData::avatars().Contains(seat->avatarID));
            EXPECT_TRUE(GameData::playerColor().Contains(seat->colorID));
        }
        // Here objectiveValue is the name of the seat to defeat. Exactly one seat must bear it, or
        // the objective would have no clear target.
        if (row.objectiveType == DScenario::eObjectiveType::Defeat)
            EXPECT_EQ(std::ranges::count(GameManager::players, row.objectiveValue, &Player::Name), 1);

        EXPECT_EQ(MapManager::Map()->BlockedTerritories().size(), row.id == "scenario_winterAssault" ? 17u : 0u);
        const auto start = std::ranges::find_if_not(MapManager::Map()->Territories(), &Territory::IsBlocker);
        // Reached and blocked lands together must make up the whole map, which proves that the
        // blockers cut no open land off.
        EXPECT_EQ(CountReachable(**start) + MapManager::Map()->BlockedTerritories().size(),
                  MapManager::Map()->Territories().size());

        const GameControl& game = *GameManager::game();
        EXPECT_EQ(GameManager::currentRound, cases[i].round);
        EXPECT_EQ(game.player(), &Seat(cases[i].turn));
        EXPECT_EQ(game.mode(), cases[i].phase);
        EXPECT_EQ(game.cards().CardsPool().Length(), cases[i].deck);
    }
}

TEST_F(ScenarioTest, ArmiesAreCalledAsInTheBriefing)
{
    currentLanguage = eLanguage::de;
    GameManager::gameData = GameData::scenario().Item("scenario_winterAssault");
    GameManager::StartScenario(GameManager::GetGameData<DScenario>());
    // Switched back before the assertions, since a failing one leaves the test and German would
    // stay on for the next. It also shows that the display name was settled when the scenario
    // started.
    currentLanguage = eLanguage::en;
    const auto army = std::ranges::find(GameManager::players, "Royal Guards", &Player::Name);
    ASSERT_NE(army, GameManager::players.end());
    EXPECT_EQ((*army)->DisplayName(), "Palastgarde");
}

TEST_F(ScenarioTest, EveryScenarioCanBePlayed)
{
    // Has to come before the scenarios start, so that their seats get AIs from this maker.
    TestHorde::Install();
    for (const DScenario* row : GameData::scenario()) {
        SCOPED_TRACE(row->id);
        GameManager::gameData = row;
        GameManager::StartScenario(row);
        GameManager::GameStarted();
        // Looked at first, because Play gives true without a single move if the match is already
        // over.
        EXPECT_FALSE(GameManager::hasEnded);
        EXPECT_TRUE(RandomMatch().Play());
    }
}

// The guide tells new players to place units there and to attack from there.
TEST_F(ScenarioTest, TheTutorialCanAttackWhereItPoints)
{
    ASSERT_TRUE(GameState::Validate(GameData::scenario().scenario_tutorial()->gameState));
    // Loading the tutorial must leave this land with the first seat and at least one enemy beside
    // it, or the guide's advice couldn't be followed.
    const Territory* start = MapManager::GetCountry("Northwest Territory");
    EXPECT_EQ(start->Player(), &Seat(0));
    EXPECT_GT(start->CountEnemies(), 0);
}
