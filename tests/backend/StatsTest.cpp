/*
 * Adds finished games to the statistics and checks the counts for each kind of game and for all
 * kinds together. The statistics must also survive being written as text and read again. The last
 * test saves them with user ID 0 and loads them into a second object.
 */
#include "backend/matches/ZorvStats.h"
#include "core/settings/Settings.h"
#include "match/players/Player.h"
#include <gmock/gmock.h>

using enum eGameSetupType;

TEST(StatsTest, MatchesAreCountedByKindAndInTotal)
{
    Player own("Anna");
    own.statsTimePlayed = 94.2f;
    own.statsMoved = 40;
    own.statsLost = 12;
    // Holds how often each face fell, counted from index 0: three games give 3 * 5 = 15 for index
    // 5, a quarter of all 60 rolls, while index 6 is past the end and gives 0.
    own.statsDice = {1, 2, 3, 4, 5, 5};
    ZorvGameStatsData stats;
    stats.AddGameStats(own, localSingle, false);
    EXPECT_EQ(stats.LossStreak(), 1);
    EXPECT_EQ(stats.Singleplayer()->FastestWinTime(), 0);
    stats.AddGameStats(own, localSingle, true);
    own.statsLost = 0; // is no record
    own.statsTimePlayed = 200;
    stats.AddGameStats(own, localScenario, true);

    EXPECT_EQ(stats.LossStreak(), 0);
    EXPECT_EQ(stats.WinStreak(), 2);
    EXPECT_EQ(stats.GamesLost(), 1);
    EXPECT_EQ(stats.Singleplayer()->GamesCompleted(), 2);
    EXPECT_EQ(stats.Scenario()->GamesWon(), 1);
    const ZorvGameCategoryStatsData& total = stats.Total();
    EXPECT_EQ(total.GamesCompleted(), 3);
    // Times are rounded up to whole seconds: 94.2 becomes 95, and 95 + 95 + 200 makes the 390
    // played, lost game included.
    EXPECT_EQ(total.FastestWinTime(), 95);
    EXPECT_EQ(total.SlowestWinTime(), 200);
    EXPECT_EQ(total.LeastTroopsLostWin(), 12);
    EXPECT_EQ(total.TimePlayed(), 390);
    EXPECT_EQ(total.HoursPlayed(), 1);
    EXPECT_EQ(total.GetDiceRollCount(5), 15);
    EXPECT_EQ(total.GetDiceRollPercetage(5), 0.25f);
    EXPECT_EQ(total.GetDiceRollCount(6), 0);

    EXPECT_EQ(ZorvGameStatsData::Read(stats.Write()).Write(), stats.Write());
    for (const char* broken : {"", "{", "[]", "7"})
        EXPECT_EQ(ZorvGameStatsData::Read(broken).Write(), ZorvGameStatsData().Write()) << broken;
}

TEST(StatsTest, AreKeptAlsoWithoutAnAccount)
{
    CachedPrefs::DeleteAll();
    Settings::SetUserID(0);
    ZorvStats stats;
    stats.Initialize();
    stats.Game().AddGameStats(Player("Anna"), localGroup, true);
    stats.SavePrefs();
    CachedPrefs::Init();
    ZorvStats later;
    later.Initialize();
    EXPECT_EQ(later.Game().PassAndPlay()->GamesWon(), 1);
}
