/*
 * Checks which dice a round gets from the board, and what happens to the prepared odds when a file
 * is broken. The first test changes owners, capital and units step by step, so its expectations
 * build on the lines above them. The second runs in a child process, where the static caches are
 * still unread, and reports through its exit code.
 */
#include "MatchFixture.h"
#include "data/GameData.h"
#include "dice/BattleCache.h"
#include "dice/RoundCache.h"
#include "dice/util/CompressionUtil.h"
#include "engine/scene/Resources.h"
#include "match/modes/ZombieGameControlDice.h"
#include <filesystem>
#include <fstream>
#include <unistd.h>

using namespace Qel::Dice;

class GameControlDiceTest : public MatchFixture {};

TEST_F(GameControlDiceTest, TheBoardDecidesTheRound)
{
    MapManager::SetMap(GameData::map().qingDynasty());
    LoadRow(15);
    StartMatch({"Ann", "Bot"});
    Seat(1).SetupAI(AI::Type::zombie, AI::Difficulty::hard, AI::Persona::defensive);
    DealLand();
    Territory &outside = Land(4), &behindWall = Land(9), &elsewhere = Land(6);
    outside.SetPlayer(&Seat(1));
    behindWall.SetPlayer(&Seat(0));

    GameControlDice dice;
    ZombieGameControlDice zombieDice;
    EXPECT_EQ(dice.GetRoundConfig(nullptr, nullptr, true), RoundConfig::Default());
    EXPECT_EQ(dice.GetRoundConfig(&outside, &elsewhere, false), RoundConfig::Default());
    EXPECT_EQ(dice.GetRoundConfig(&behindWall, &outside, false), RoundConfig::Default()) << "the wall has one side";
    // The numbers after the six sides are attack and defence dice: the wall raises the defence to
    // 3 and a capital behind it to 4, while zombies attack with 2.
    EXPECT_EQ(dice.GetRoundConfig(&outside, &behindWall, false), RoundConfig(6, 3, 3, true));
    behindWall.SetIsCapital(true);
    EXPECT_EQ(dice.GetRoundConfig(&outside, &behindWall, false), RoundConfig(6, 3, 4, true));
    EXPECT_EQ(zombieDice.GetRoundConfig(&outside, &behindWall, false), RoundConfig(6, 2, 4, true));
    EXPECT_EQ(zombieDice.GetRoundConfig(&behindWall, &outside, false), RoundConfig(6, 3, 2, false));

    outside.SetUnits(3);
    behindWall.SetUnits(2);
    // With true the units set a limit: 3 less the one at home leave 2 dice, and 2 defenders roll 2
    // instead of 4.
    EXPECT_EQ(dice.GetRoundConfig(&outside, &behindWall, true), RoundConfig(6, 2, 2, true)) << "one unit stays at home";
    outside.SetUnits(1);
    EXPECT_EQ(dice.GetRoundConfig(&outside, &behindWall, true), RoundConfig(6, 3, 4, true)) << "nobody can attack";
}

// The prepared odds are read once in a process, so this one gets its own.
TEST(GameControlDiceDeathTest, ForgetsAllOddsWhenSomeAreDamaged)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    auto start = [] {
        const auto folder = std::filesystem::temp_directory_path() / ("damaged-odds-" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
        // Fills the cache first, so that the round file has odds in it and the battle file alone
        // is broken.
        RoundCache::Get(RoundConfig::Default())->Calculate();
        auto rounds = Utility::CompressionUtil::Compress(RoundCache::GetPreCache().Bytes());
        // The temporary stream closes at the end of the statement, so the file is complete before
        // it is read.
        std::ofstream(folder / "RoundCache.bytes")
            .write(reinterpret_cast<const char*>(rounds.data()), long(rounds.size()));
        std::ofstream(folder / "BattleCache.bytes") << "damaged";
        Resources::SetRoot(folder);
        GameControlDice dice;
        std::filesystem::remove_all(folder);
        std::exit(RoundCache::Cache().empty() && BattleCache::Cache().empty() ? 0 : 1);
    };
    EXPECT_EXIT(start(), testing::ExitedWithCode(0), "The prepared odds are damaged");
}
