/*
 * Checks how a persona scores attacks, moves and deployments, and how a seat changes from one
 * persona to another. As swaps the persona of a seat, and the tests then ask it about single
 * territories, where 0 means that it won't act there. EndTurn may swap the persona by itself; the
 * one it began with is kept in the persona's memory, which goes through saving and loading. The
 * last test asks the objectives that a game mode adds, each built with a seat and a weight.
 */
#include "AIFixture.h"
#include "ai/AIObjectives.h"

class AIPersonaTest : public AIFixture {
protected:
    static AIPersona& As(int seat, AI::Persona persona)
    {
        Mind(seat).SwapPersona(persona);
        // Read after the swap, so that the caller gets the new persona.
        return Mind(seat).persona();
    }
};

TEST_F(AIPersonaTest, EveryCharacterHasItsWeights)
{
    StartOnRow(2, {{0, 1}, {1, 1}});
    for (AI::Persona persona : EnumUtil::GetValues<AI::Persona>()) {
        // These two have no weights of their own and fall back to continental, quietly, as the
        // empty log shows.
        bool isOwn = persona != AI::Persona::none && persona != AI::Persona::velquin;
        EXPECT_EQ(As(1, persona).Type(), isOwn ? persona : AI::Persona::continental);
        EXPECT_EQ(Mind(1).persona().Stats().id, EnumUtil::ToString(Mind(1).GetPersona()));
    }
    EXPECT_THAT(log, testing::IsEmpty());
}

TEST_F(AIPersonaTest, ItAttacksBoldlyUntilTheFirstConquest)
{
    GameManager::diceRolls = eDiceRoll::TrueRandom;
    StartOnRow(2, {{1, 5}, {0, 4}, {1, 2}});
    AIPersona& persona = As(1, AI::Persona::defensive);
    float chance = AIHelper::GetBattleSuccess(&Land(0), &Land(1));
    // The thresholds are percentages and the chance is a fraction. It has to lie between the two,
    // or the checks below would prove nothing: 5 against 4 is good enough for the first conquest
    // but not for a further one.
    ASSERT_GT(chance, persona.Stats().attackSuccessDesperateThreshold / 100);
    ASSERT_LT(chance, persona.Stats().attackSuccessThreshold / 100);
    EXPECT_GT(persona.GetAttackSourceCountry(Land(0)), 0);
    EXPECT_GT(persona.GetAttackTargetCountry(Land(0), Land(1)), 0);
    Seat(1).countriesConquered.push_back(&Land(2));
    EXPECT_EQ(persona.GetAttackSourceCountry(Land(0)), 0);
    EXPECT_EQ(persona.GetAttackTargetCountry(Land(0), Land(1)), 0);
}

TEST_F(AIPersonaTest, ItNeverAttacksAllies)
{
    StartOnRow(3, {{1, 20}, {0, 1}, {1, 20}, {2, 1}});
    AIPersona& persona = As(1, AI::Persona::aggressive);
    Seat(1).GetSocialInfo(&Seat(0))->allianceState = AllianceState::Active;
    EXPECT_EQ(persona.GetAttackTargetCountry(Land(0), Land(1)), 0);
    // Land(2) also borders seat 2, so one ally beside it doesn't stop it. Once both neighbours are
    // allies, no target is left and the source scores 0.
    EXPECT_GT(persona.GetAttackSourceCountry(Land(2)), 0);
    Seat(1).GetSocialInfo(&Seat(2))->allianceState = AllianceState::Active;
    EXPECT_EQ(persona.GetAttackSourceCountry(Land(2)), 0);
}

TEST_F(AIPersonaTest, UnitsGoWhereTheyAreNeeded)
{
    StartOnRow(2, {{1, 10}, {1, 0}, {0, 4}, {0, 4}}, {{1, 3}}); // 0 borders nobody else once 1 is conquered
    auto score = As(1, AI::Persona::continental).GetAttackMoveUnitsAmount(3, 9, Land(0), Land(1));
    // Between 3 and 9 units may move. All 9 score best, because Land(0) is now inland while
    // Land(1) faces two enemies with 4 units each.
    EXPECT_EQ(score(9), 1);
    EXPECT_EQ(score(3), 0);
    EXPECT_EQ(Mind(1).persona().GetDeployCountry(Land(0), 5), 0) << "inland";
    EXPECT_GT(Mind(1).persona().GetDeployCountry(Land(1), 5), 0);
}

TEST_F(AIPersonaTest, CharactersOfTheirOwn)
{
    StartOnRow(3, {{1, 9}, {0, 4}, {1, 9}, {2, 5}, {2, 1}});
    AIPersona& zombie = As(1, AI::Persona::zombie);
    EXPECT_EQ(zombie.GetAttackTargetCountry(Land(0), Land(1)), 1);
    EXPECT_EQ(zombie.GetAttackTargetCountry(Land(2), Land(3)), 0);

    AIPersona& neutral = As(1, AI::Persona::neutral);
    EXPECT_EQ(neutral.GetAttackTargetCountry(Land(0), Land(1)), 0);
    // The neutral persona strikes only at those who attacked it, so this opens seat 0 as a target
    // but not seat 2.
    Seat(1).AddAttackedBy(&Seat(0));
    EXPECT_GT(neutral.GetAttackTargetCountry(Land(0), Land(1)), 0);
    EXPECT_EQ(neutral.GetAttackTargetCountry(Land(2), Land(3)), 0);

    As(1, AI::Persona::stacker);
    Mind(1).EndTurn();
    // Seat 1 has 9 + 9 units, and the others have 4 + 5 + 1 together.
    EXPECT_EQ(Mind(1).GetPersona(), AI::Persona::aggressive) << "18 units against 10";
    EXPECT_EQ(Mind(1).persona().GetMemory(AIPersona::originalPersona, AI::Persona::none), AI::Persona::stacker);
    // A value of another type isn't converted; the given default comes back.
    EXPECT_EQ(Mind(1).persona().GetMemory(AIPersona::originalPersona, 5), 5) << "it is no number";
    const std::string saved = GameState::players();
    Seat(1).ForgetMatch();
    EXPECT_EQ(Mind(1).GetPersona(), AI::Persona::stacker) << "in the next match";
    // The saved text brings back both the swapped persona and the memory of the first one. Without
    // the latter, forgetting the match below couldn't return to stacker.
    GameState::SetPlayers(saved);
    EXPECT_EQ(Mind(1).GetPersona(), AI::Persona::aggressive);
    Seat(1).ForgetMatch();
    EXPECT_EQ(Mind(1).GetPersona(), AI::Persona::stacker) << "in the match after a saved one";

    As(1, AI::Persona::automated);
    Mind(1).EndTurn();
    // This persona changes only at the end of its second turn.
    EXPECT_EQ(Mind(1).GetPersona(), AI::Persona::automated);
    Mind(1).EndTurn();
    EXPECT_EQ(Mind(1).GetPersona(), AI::Persona::continental);
    EXPECT_EQ(Mind(1).persona().GetMemory(AIPersona::originalPersona, AI::Persona::none), AI::Persona::automated);
}

TEST_F(AIPersonaTest, TheModeHasItsSay)
{
    StartOnRow(3, {{1, 5}, {0, 5}, {2, 5}, {1, 5}, {1, 5}, {2, 5}});
    Land(2).SetIsCapital(true);
    CapitalAttackAIObjective attack(Seat(1), 40);
    EXPECT_EQ(attack.GetAttackSourceCountry(Land(3)).value, 40);
    // A quarter of the weight, where a direct neighbour of the capital gets all 40. Land(4) is two
    // steps away as well, but by way of seat 1's own Land(3), and gets nothing.
    EXPECT_EQ(attack.GetAttackSourceCountry(Land(0)).value, 10) << "two steps away";
    EXPECT_EQ(attack.GetAttackTargetCountry(Land(3), Land(2)).value, 40);
    EXPECT_EQ(attack.GetAttackSourceCountry(Land(4)).value, 0);

    Land(4).SetIsCapital(true);
    CapitalDefenceAIObjective defence(Seat(1), 40);
    EXPECT_EQ(defence.GetFortifySourceCountry(Land(3)).value, 40);
    // Taking units away from the own capital costs half the weight, while moving them out of its
    // neighbour Land(3) earns all of it.
    EXPECT_EQ(defence.GetFortifySourceCountry(Land(4)).value, -20);
    EXPECT_EQ(defence.GetDeployCountry(Land(4)).value, 40);

    Seat(2).SetupAI(AI::Type::zombie, AI::Difficulty::easy, AI::Persona::none);
    ZombieFocusAIObjective focus(Seat(0), 30);
    // One of the two neighbours of Land(1) belongs to the zombie, and 15 is half of the weight 30.
    EXPECT_EQ(focus.GetAttackSourceCountry(Land(1)).value, 15);
    EXPECT_EQ(focus.GetAttackTargetCountry(Land(1), Land(2)).value, 10);
}
