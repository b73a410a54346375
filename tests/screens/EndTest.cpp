/*
 * Checks what the end of a match tells the player and what it counts. The flags and the mode of a
 * GameEndOutcome give the keys of its texts, and CountAchievements adds to progress that is read
 * back after CachedPrefs has been loaded again. The last test ends two matches on the built
 * screens by giving all the land to one player, and reads the statistics of the account.
 */
#include "MatchScreenFixture.h"
#include "backend/Zorv.h"
#include "backend/matches/ZorvStats.h"
#include "core/settings/CachedPrefs.h"
#include "core/settings/Config.h"
#include "data/GameData.h"
#include "match/MatchHost.h"
#include "match/players/Player.h"
#include "screens/game/GameHost.h"
#include "screens/game/end/GameEndOutcome.h"
#include <gmock/gmock.h>

using enum eGameMode;

namespace {
struct EndTest : testing::Test {
    EndTest()
    {
        // Progress outlives a run, so counts left by an earlier test would add to the numbers
        // expected here.
        CachedPrefs::DeleteAll();
        Config::SetSetupGameType(eGameSetupType::localSingle);
        MatchHost::Set(&achievements);
    }
    // The host was given the address of a member, so it must let go before that member is gone.
    // The cast chooses the overload, which a bare nullptr would leave open.
    ~EndTest() override { MatchHost::Set(static_cast<MatchAchievements*>(nullptr)); }

    static int Progress(std::string_view id)
    {
        const DAchievements& one = *GameData::achievements().Item(id);
        one.IncrementAchievement(0); // reads what is stored
        return one.CurrentValue();
    }
    GameAchievements achievements;
    Player own{"Anna"};
};
} // namespace

TEST_F(EndTest, TellsWhatBecameOfThePlayer)
{
    struct Case {
        GameEndOutcome outcome;
        const char *title, *description;
    };
    // The first two flags decide the title: both true is a victory, true and false a match that is
    // over, both false a defeat. The flag after the mode picks the zombie's text, and the last one
    // puts the secret mission before the mode.
    const Case cases[] = {
        {{true, true, RapidRound}, "Victory", "RapidRoundVictory"},
        {{true, true, CapitalConquest}, "Victory", "WorldCapitalsVictory"},
        {{true, true, WorldDomination}, "Victory", "WorldDominationVictory"},
        {{true, true, Speedy}, "Victory", "WorldDominationVictory"},
        {{true, true, WorldDomination, false, true}, "Victory", "WorldSecretMissionsVictory"},
        {{true, false, RapidRound}, "MatchOver", "PlayerWinner"},
        {{true, false, ZombieApocalypse, true}, "MatchOver", "PlayerWinnerZombie"},
        {{true, false, ZombieApocalypse, false}, "MatchOver", "PlayerWinner"},
        {{false, false, WorldDomination}, "Defeated", "WorldDominationDefeat"},
        {{false, false, ZombieApocalypse, true}, "Defeated", "ZombieApocalypseDefeatZombie"},
        {{false, false, ZombieApocalypse, false}, "Defeated", "ZombieApocalypseDefeatHuman"},
    };
    for (const Case& one : cases) {
        EXPECT_EQ(one.outcome.TitleKey(), std::string("ui_gameEnd_title") + one.title);
        EXPECT_EQ(one.outcome.DescriptionKey(), std::string("ui_gameEnd_description") + one.description);
    }
}

TEST_F(EndTest, VictoriesAndDefeatsCountBeyondThisRun)
{
    // This defeat is of the kind titled MatchOver above, not Defeated.
    const GameEndOutcome victory{true, true}, defeat{true, false};
    defeat.CountAchievements(own);
    own.statsMoved = 3;
    defeat.CountAchievements(own);
    CachedPrefs::Init(); // the next run
    EXPECT_EQ(Progress("a_lose3row"), 2);
    EXPECT_EQ(Progress("a_loseBeforeTurn"), 1);

    // A victory ends the row of defeats but not their sum: a_lose3row falls to 0 while a_lose10
    // keeps 2.
    victory.CountAchievements(own);
    CachedPrefs::Init();
    EXPECT_EQ(Progress("a_lose3row"), 0);
    EXPECT_EQ(Progress("a_lose10"), 2);
    EXPECT_EQ(Progress("a_winSP25"), 1);
    EXPECT_EQ(Progress("a_winMPonline25"), 0);
}

using EndScreenTest = MatchScreenFixture;

TEST_F(EndScreenTest, AFriendsVictoryAtThisDeviceIsNoWinOfTheAccounts)
{
    BuildScreens({"game/screen", "game/end", "home"}, {"game/battleLog"});
    for (std::size_t winner : {0, 1}) {
        StartMatch(eGameSetupType::localGroup, 2, 12);
        GameManager::players[1]->userId = Zorv::UserID();
        for (Territory* land : MapManager::Map()->Territories()) land->SetPlayer(GameManager::players[winner]);
        GameManager::UpdateState();
        Wait(3);
        // The counts add up over both turns of the loop. When players[0] wins, 1 is completed and
        // 0 won; when the account's own seat wins, 2 are completed and 1 won.
        EXPECT_EQ(Zorv::Stats().Game().PassAndPlay()->GamesCompleted(), int(winner) + 1);
        EXPECT_EQ(Zorv::Stats().Game().PassAndPlay()->GamesWon(), int(winner));
    }
}
