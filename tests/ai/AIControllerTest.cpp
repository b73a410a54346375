/*
 * Runs the AI's turns against the simulated game clock and checks their pace, their end and how
 * they cope with disturbances. A test lays out a row of lands, begins a turn for a seat and lets
 * the loop run, either for a fixed time or through TimeUntil. Mind(n) is the AI of seat n, and the
 * turn coming back to seat 0 is the usual sign that it has finished. Units to place are set after
 * BeginTurn, so that the test's count stands.
 */
#include "AIFixture.h"
#include "ai/AIAttack.h"
#include "engine/base/Clock.h"
#include "engine/base/Worker.h"
#include "match/MatchHost.h"
#include "match/host/MatchDebug.h"
#include "match/host/MatchMapFeedback.h"

using Mode = GameControl::eMode;
using testing::Contains;
using testing::HasSubstr;

class AIControllerTest : public AIFixture {
protected:
    // Game time until the condition holds, at most 200 s.
    template <class Condition> static double TimeUntil(Condition holds)
    {
        double start = Clock::Game();
        while (!holds() && Clock::Game() < start + 200) {
            Worker::FinishAll(); // the odds of a battle take no game time
            Loop::Step(1 / 60.0);
        }
        // A condition that never holds gives about 200, which fails the upper limits set by the
        // tests.
        return Clock::Game() - start;
    }
    static bool IsPersonsTurn() { return GameManager::game()->player() == &Seat(0); }
};

TEST_F(AIControllerTest, ItPlaysItsTurnAtAPaceThatCanBeFollowed)
{
    StartOnRow(2, {{1, 1}, {0, 9}, {0, 9}, {0, 9}});
    BeginTurn(1, Mode::deploy);
    Seat(1).SetUnits(1);
    EXPECT_TRUE(Mind(1).IsActive());
    // Seat 1 owns only Land(0), so its single unit must go there: 1 + 1 = 2.
    double untilDeployed = TimeUntil([] { return Land(0).Units() == 2; });
    EXPECT_GE(untilDeployed, 2.2);
    EXPECT_LE(untilDeployed, 2.6);
    EXPECT_GT(TimeUntil(IsPersonsTurn), 4) << "three phases end";
    Loop::RunFor(2);
    EXPECT_FALSE(Mind(1).IsActive());
}

TEST_F(AIControllerTest, FastForwardWaitsForNothing)
{
    StartOnRow(2, {{1, 1}, {0, 9}});
    BeginTurn(1, Mode::deploy);
    Seat(1).SetUnits(3);
    GameManager::game()->EnterFastForward();
    EXPECT_LT(TimeUntil(IsPersonsTurn), 0.5);
}

TEST_F(AIControllerTest, FastForwardBeginsInTheMiddleOfAMove)
{
    // One move ends a turn, though the second place has units to spare as well.
    StartOnRow(2, {{1, 9}, {1, 6}, {1, 1}, {0, 9}});
    BeginTurn(1, Mode::fortify);
    // Stops as soon as the first units arrive on Land(2), which began with 1, so that fast forward
    // sets in before the turn is over.
    TimeUntil([] { return Land(2).Units() > 1; });
    int units = Land(2).Units();
    GameManager::game()->EnterFastForward();
    EXPECT_LT(TimeUntil(IsPersonsTurn), 0.5);
    // A second move into Land(2) would have raised the count.
    EXPECT_EQ(Land(2).Units(), units);
}

TEST_F(AIControllerTest, APauseHoldsIt)
{
    StartOnRow(2, {{1, 1}, {0, 9}});
    BeginTurn(1, Mode::fortify);
    GameManager::SetIsPaused(true);
    // Far longer than the 3 s within which the same turn must end once the pause is lifted.
    Loop::RunFor(10);
    EXPECT_FALSE(IsPersonsTurn());
    GameManager::SetIsPaused(false);
    EXPECT_LT(TimeUntil(IsPersonsTurn), 3);
}

TEST_F(AIControllerTest, ATurnThatTakesTooLongIsEnded)
{
    StartOnRow(2, {{1, 1}, {0, 9}});
    BeginTurn(1, Mode::capitalSelect); // a classic player has nothing to do there
    // The two waits bracket the limit: nothing is logged after 115 s, and the turn has been ended
    // by 120 s.
    Loop::RunFor(115);
    EXPECT_THAT(log, Not(Contains(HasSubstr("Player Timeout"))));
    Loop::RunFor(5);
    EXPECT_THAT(log, Contains(HasSubstr("Player Timeout | Player: Seat 1")));
    EXPECT_FALSE(Mind(1).IsActive());
}

TEST_F(AIControllerTest, WhoHasNothingLeftToPlaceHandsTheClaimOn)
{
    StartOnRow(3, {{0, 1}, {1, 1}, {2, 1}});
    Seat(0).SetUnits(1);
    BeginTurn(1, GameControl::eMode::claim);
    Loop::RunFor(2);
    EXPECT_EQ(GameManager::game()->player(), &Seat(0));
}

TEST_F(AIControllerTest, NobodyPlaysOnWhenAllPeopleAreDefeated)
{
    StartOnRow(3, {{1, 9}, {2, 1}});
    Seat(0).OnDefeated();
    BeginTurn(1, Mode::combat);
    EXPECT_FALSE(Mind(1).IsActive());
    // Lifts the rule that the AI rests once no person is left, so the same turn, begun again, is
    // played.
    MatchHost::debug.isAIBattle = true;
    BeginTurn(1, Mode::combat);
    EXPECT_TRUE(Mind(1).IsActive());
}

TEST_F(AIControllerTest, LandThatNobodyOwnsCanBeAttacked)
{
    // An owner of -1 means nobody, so Land(1) is empty land between the two seats.
    StartOnRow(2, {{1, 9}, {-1, 0}, {0, 9}});
    Mind(1).SwapPersona(AI::Persona::zombie);
    BeginTurn(1, Mode::combat);
    TimeUntil(IsPersonsTurn);
    EXPECT_EQ(Land(1).Player(), &Seat(1));
    EXPECT_THAT(log, testing::Each(HasSubstr("another version of the board"))) << "no map has this row: it isn't saved";
}

TEST_F(AIControllerTest, ARefusedAttackIsNotTriedAgainInThatTurn)
{
    StartOnRow(2, {{1, 30}, {0, 1}, {0, 3}});
    BeginTurn(1, Mode::combat);
    // With 30 units against 1 this attack is the obvious choice, so it would be picked again if
    // its refusal were not remembered.
    TimeUntil([] { return Mind(1).attack().AttackCount() == 1; });
    GameManager::game()->SetMode(Mode::fortify); // while the attack is announced
    Loop::RunFor(2);
    GameManager::game()->SetMode(Mode::combat);
    // The test has put the mode back to combat, so fortify now means that the AI ended the phase
    // by itself. The count still being 1 shows that it made no second attempt.
    TimeUntil([] { return GameManager::game()->mode() == Mode::fortify; });
    EXPECT_EQ(Mind(1).attack().AttackCount(), 1);
    EXPECT_EQ(Land(1).Player(), &Seat(0));

    BeginTurn(1, Mode::combat); // though the last one didn't end as usual
    // A new turn forgets the refusal, and the same land is now taken.
    EXPECT_LT(TimeUntil([] { return Land(1).Player() == &Seat(1); }), 5);
}

TEST_F(AIControllerTest, AFailedStepDoesNotStopTheTurn)
{
    struct Feedback : MatchMapFeedback {
        bool hasFailed = false;
        void Select(std::span<Territory* const>) override
        {
            // std::exchange returns the old value, so only the first call throws and later
            // selections go through.
            if (!std::exchange(hasFailed, true)) throw std::runtime_error("no screen");
        }
    } feedback;
    StartOnRow(2, {{1, 1}, {0, 9}});
    MatchHost::Set(&feedback);
    BeginTurn(1, Mode::deploy);
    Seat(1).SetUnits(2);
    TimeUntil(IsPersonsTurn);
    EXPECT_THAT(log, Contains(HasSubstr("no screen")));
    // Both units were placed in spite of the failure: 1 + 2 = 3.
    EXPECT_EQ(Land(0).Units(), 3);
}

TEST_F(AIControllerTest, ItPlaysForAPersonWhoIsAway)
{
    StartOnRow(3, {{0, 1}, {1, 9}, {2, 9}});
    BeginTurn(0, Mode::fortify);
    // Called after the turn has begun, so the AI has to take over a turn that is already running.
    Seat(0).StartAutomation(true);
    EXPECT_EQ(Mind(0).GetPersona(), AI::Persona::automated);
    EXPECT_LT(TimeUntil([] { return GameManager::game()->player() == &Seat(1); }), 4);
    Seat(0).StopAutomation();
    EXPECT_FALSE(Seat(0).isCurrentlyAI());
}
