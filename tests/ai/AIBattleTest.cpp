/*
 * Plays whole matches between AI players without a screen and checks that they end, can be
 * repeated and reward skill. The match rules are static settings that a test writes before
 * battle.Play, while the seats belong to the battle object. The number given to Play decides the
 * course of the match. The last test plays nothing and feeds finished results to the simulator to
 * check its report.
 */
#include "ai/devtools/AIBattle.h"
#include "ai/devtools/AIBattleSimulator.h"
#include "match/MatchFixture.h"
#include "match/board/Map.h"

using testing::HasSubstr;

class AIBattleTest : public MatchFixture {
protected:
    AIBattleTest()
    {
        AIBattle::Init();
        for (AI::Difficulty level : EnumUtil::GetValues<AI::Difficulty>()) battle.seats.push_back({level});
        battle.isRandomOrder = true;
    }

    // What must be true whenever units are placed.
    static void CheckBoard()
    {
        GameControl* game = GameManager::game();
        if (!game || game->mode() != GameControl::eMode::deploy || GameManager::currentRound < 0) return;
        std::size_t cards = std::size_t(game->cards().CardsPool().Length());
        for (const Player* player : GameManager::players) {
            cards += player->cards.size();
            ASSERT_GE(player->Units(), 0);
        }
        // Cards only move between the pool and the hands, so their sum stays at one per territory
        // and two more: 42 territories need 44 cards.
        ASSERT_EQ(cards, MapManager::Map()->Territories().size() + 2);
        for (const Territory* land : MapManager::Map()->UnblockedCountries()) ASSERT_TRUE(land->Player());
    }

    AIBattle battle;
};

TEST_F(AIBattleTest, MatchesOfAllModesAndRulesEnd)
{
    auto token = GameControl::GameStateChanged.Add(CheckBoard);
    ASSERT_THAT(MapsInfo::IncludedMaps(), Not(testing::IsEmpty()));
    int index = 0;
    for (const MapInfo* map : MapsInfo::IncludedMaps())
        for (int mode = 0; mode <= int(eGameMode::Speedy); ++mode) {
            // Counts on over all maps and modes, so the remainders below mix the rules differently
            // from match to match. Number 12 has fog and blockers, but no automatic setup and no
            // portals.
            ++index;
            MapManager::SetMap(map->MapSheetData());
            GameManager::gameMode = eGameMode(mode);
            GameManager::isAutoSetup = index % 2;
            GameManager::isFogOfWar = index % 3 == 0;
            GameManager::isBlockers = index % 4 == 0;
            GameManager::portals = index % 5 == 0 ? ePortals::On : ePortals::Off;
            GameManager::isFixedCardValues = index % 7;
            GameManager::diceRolls = index % 8 ? eDiceRoll::BalancedBlitz : eDiceRoll::TrueRandom;
            AIBattleResult result = battle.Play(index);
            EXPECT_EQ(result.players.size(), battle.seats.size());
            EXPECT_THAT(
                log, testing::Each(Not(testing::AnyOf(HasSubstr("rror"), HasSubstr("failed"), HasSubstr("Timeout")))))
                << map->id << " mode " << mode;
            // Otherwise one bad line would also fail each later match and be reported under the
            // wrong map and mode.
            log.clear();
        }
}

TEST_F(AIBattleTest, TheSameNumberGivesTheSameMatch)
{
    std::string first = battle.Play(3).Write(), second = battle.Play(4).Write();
    // Match 4 was played in between, so this also shows that nothing carries over from one match
    // to the next.
    EXPECT_EQ(battle.Play(3).Write(), first);
    EXPECT_NE(second, first);
}

TEST_F(AIBattleTest, StrongerPlayersWin)
{
    using D = AI::Difficulty;
    battle.seats = {{D::beginner}, {D::expert}, {D::beginner}, {D::beginner}};
    int won = 0;
    for (int i = 0; i < 20; ++i) won += battle.Play(i).GetPlayerRank(1) == 0;
    // Four equal players would win about 5 of 20 each. The numbers are fixed, so the count doesn't
    // vary from run to run.
    EXPECT_GE(won, 14);
}

TEST_F(AIBattleTest, WhoFollowsTheAdviserGetsToTheEndOfEveryMode)
{
    battle.seats = {{.isPerson = true}, {AI::Difficulty::easy}, {AI::Difficulty::easy}};
    for (int mode = 0; mode <= int(eGameMode::Speedy); ++mode) {
        GameManager::gameMode = eGameMode(mode);
        EXPECT_FALSE(battle.Play(mode).IsUndecided()) << "mode " << mode;
    }
}

TEST_F(AIBattleTest, TheReportSumsUp)
{
    AIBattlePlayer a{.seat = 0, .name = "A", .turns = 4, .unitsKilled = 10}, b{.seat = 1, .name = "B"},
        c{.seat = 2, .name = "C"};
    AIBattleSimulator simulator;
    // Players are listed from first to last place, worth 2, 1 and 0 points among three. B gets 2 +
    // 1 = 3, A gets 0 + 2 = 2 and C gets 1 + 0 = 1.
    simulator.Add({1, 9, {b, c, a}});
    simulator.Add(AIBattleResult::Read(AIBattleResult{0, 9, {a, b, c}}.Write()));
    std::string report = simulator.Report();
    EXPECT_THAT(report, HasSubstr("#1 - <b>B</b> - <i>Easy</i> - <i>Random</i> - <i>3 points</i>\n"
                                  "#2 - <b>A</b> - <i>Easy</i> - <i>Random</i> - <i>2 points</i>\n"));
    EXPECT_THAT(report, HasSubstr("#2 - <b>A</b> - Turns: <i>4.00</i> - Units Killed: <i>10.00</i>"));
    // The figure per turn: 10 units in 4 turns. A stays #2 though B killed none, as these lists
    // keep the order of the points.
    EXPECT_THAT(report, HasSubstr("#2 - <b>A</b> - Units Killed: <i>2.50</i>"));
    EXPECT_THAT(report, HasSubstr("<b>3rd PLACE</b>\n#1 - <b>B</b> - <i>0 times</i>\n#2 - <b>A</b> - <i>1 times</i>"));
    EXPECT_LT(report.find("BATTLE 1"), report.find("BATTLE 2"));
}
