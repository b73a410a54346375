/*
 * Checks that the debugger can hold an AI before its decisions and record how a land's score came
 * about. WatchedDisplay keeps the last phase and the latest stats of each land for the tests to
 * read. The debugger's state is static, so the fixture switches it on and undoes that after each
 * test.
 */
#include "ai/devtools/AIDebugger.h"
#include "AIFixture.h"
#include "core/device/Platform.h"
#include <map>

// Notes what the debugger shows.
struct WatchedDisplay : AIDebuggerDisplay {
    void SetPhase(std::string_view step) override { phase = step; }
    void SetStats(Territory& country, const AIDebuggerStats& one) override { stats.insert_or_assign(&country, one); }
    std::string phase;
    std::map<const Territory*, AIDebuggerStats> stats;
};

class AIDebuggerTest : public AIFixture {
protected:
    AIDebuggerTest()
    {
        Platform::SetDevelopment(true);
        AIDebugger::Initialize();
        AIDebugger::SetDisplay(&display);
    }
    ~AIDebuggerTest() override
    {
        AIDebugger::Disable();
        // The display is a member and dies right after this body, so the debugger must let go of
        // its pointer here.
        AIDebugger::SetDisplay(nullptr);
        Platform::SetDevelopment(false);
    }
    static void Wait(double seconds)
    {
        for (; seconds > 0; seconds -= 0.1) Loop::Step(0.1);
    }
    WatchedDisplay display;
};

TEST_F(AIDebuggerTest, AnAIWaitsBeforeItsMoveUntilItMayGoOn)
{
    StartOnRow(2, {{1, 9}, {1, 1}, {0, 50}});
    Seat(0).SetupHuman(true);
    AIDebugger::Enable();
    BeginTurn(1, GameControl::eMode::fortify);
    Wait(20);
    EXPECT_EQ(display.phase, "GetFortifySourceCountry");
    EXPECT_EQ(Land(0).Units(), 9);
    // Releases one stop only: the AI chooses its source and then waits again before choosing the
    // target.
    AIDebugger::Run();
    Wait(20);
    EXPECT_EQ(display.phase, "GetFortifyTargetCountry");
    AIDebugger::Disable();
    Wait(20);
    EXPECT_LT(Land(0).Units(), 9);
}

TEST_F(AIDebuggerTest, EveryFactorIsWrittenDownWhileItIsOn)
{
    StartOnRow(2, {{1, 9}, {0, 2}});
    AIPersona& persona = Mind(1).persona();
    const float score = persona.GetFortifySourceCountry(Land(0));
    EXPECT_TRUE(display.stats.empty());
    AIDebugger::Enable();
    // Recording must not change the result, so the score has to equal the one computed while the
    // debugger was off.
    EXPECT_EQ(persona.GetFortifySourceCountry(Land(0)), score);
    ASSERT_TRUE(display.stats.contains(&Land(0)));
    const AIDebuggerStats& stats = display.stats.at(&Land(0));
    float sum = 0;
    std::string names;
    for (const AIDebuggerStatsItem& item : stats.Properties()) {
        names += std::string(item.property) + " ";
        sum += item.value * item.personaValue * (item.isNegative ? -1 : 1);
    }
    EXPECT_EQ(names, "[GetFortifySourceCountry] objectives power noEnemyPower borderWeakness enemyStrength ");
    EXPECT_FLOAT_EQ(sum, stats.Score());
    // The persona returns the sum as a share of the maximum, with negative sums raised to 0: 5 of
    // 10 gives 0.5, and -2 of 10 gives 0.
    EXPECT_FLOAT_EQ(std::max(0.0f, stats.Score()) / stats.MaxScore(), score);
}
