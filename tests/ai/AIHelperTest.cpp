/*
 * Checks the numbers by which computer players judge a match against values worked out by hand.
 * Most tests lay out a row with StartOnRow, where each territory borders the one before and the
 * one after it unless it stands at an end, and then ask AIHelper. Static functions judge the board
 * or a given seat, while those reached through Mind judge for the seat that owns the helper. The
 * last test asks ZombieOutbreaks in the same way.
 */
#include "AIFixture.h"
#include "ai/ZombieAIHelper.h"

using testing::FloatEq;
using testing::FloatNear;

class AIHelperTest : public AIFixture {};

TEST_F(AIHelperTest, WeakerPlayersPickFurtherDownUnlessThatIsMuchWorse)
{
    using D = AI::Difficulty;
    struct Case {
        D difficulty;
        std::vector<float> scores;
        int expected; // place among the scores, counted from 1
    };
    // The expert takes the highest score, 0.9 at place 2, while the easy player goes one down to
    // 0.5 at place 3. In the case of the fallback ratio the next score is 0.2, and 0.2 / 0.8 =
    // 0.25 is already too poor, so the best is taken after all. Of equal scores the first wins.
    // Places count from 1, so that 0 can mean that nothing scored above zero.
    const Case cases[] = {
        {D::expert, {0.3f, 0.9f, 0.5f}, 2},
        {D::easy, {0.3f, 0.9f, 0.5f}, 3},
        {D::beginner, {1, 0.9f, 0.8f, 0.7f, 0.04f}, 4},
        {D::beginner, {1, 0.5f, 0.4f, 0.04f, 0.01f}, 1},
        {D::medium, {0.9f, 0.8f, 0.7f, 0.6f, 0.5f, 0.4f}, 2}, // not 3: 0.4 x 5 is a little below 2
        {D::easy, {0.8f, 0.2f, 0.1f}, 1},                     // exactly the fallback ratio
        {D::expert, {0.5f, 0.5f}, 1},
        {D::expert, {0, -1, NAN}, 0},
    };
    StartOnRow(2, {{0, 1}, {1, 1}});
    for (const Case& one : cases) {
        Seat(1).SetupAI(AI::Type::classic, one.difficulty, AI::Persona::continental);
        auto places = AIHelper::GetIterativeArray(1, int(one.scores.size()));
        int calls = 0;
        int choice = Mind(1).helper().GetChoice(places, [&](int place) {
            ++calls;
            return one.scores[std::size_t(place - 1)];
        });
        EXPECT_EQ(choice, one.expected) << EnumUtil::ToString(one.difficulty);
        // Each place is scored exactly once, so a costly or random score function isn't asked
        // again while sorting.
        EXPECT_EQ(calls, int(places.size()));
    }
}

TEST_F(AIHelperTest, ScoresAreWeighedAndCut)
{
    // A mean by weight, each pair being score and weight: (1 x 4 + 0.5 x 10) / (4 + 10) = 9 / 14.
    EXPECT_THAT(AIHelper::ScoreItems({{1, 4}, {0.5f, 10}}), FloatEq(9 / 14.0f));
    // What lies above the threshold is stretched to the full range: (0.875 - 0.55) / (1 - 0.55) =
    // 0.7222. A score below it becomes 0, not a negative number.
    EXPECT_THAT(AIHelper::CutOff(0.875f, 0.55f), FloatNear(0.7222f, 1e-4f));
    EXPECT_EQ(AIHelper::CutOff(0.5f, 0.55f), 0);
    // One away from the ideal of 4 costs a quarter: 1 - 1 / 4.
    EXPECT_THAT(AIHelper::GetScoreTowardsIdeal(5, 4), FloatEq(0.75f));
}

TEST_F(AIHelperTest, BattleOddsLeaveOneUnitAtHome)
{
    GameManager::diceRolls = eDiceRoll::TrueRandom;
    StartOnRow(2, {{0, 5}, {1, 2}, {1, 9}, {1, 1}});
    float chance = AIHelper::GetBattleSuccess(&Land(0), &Land(1));
    EXPECT_GT(chance, 0.5f);
    // Of the 5 units one has to stay, so the odds equal those of 4 attackers. The overload below
    // takes the number of defenders and lets all 5 fight, hence its better chance.
    EXPECT_EQ(chance, AIHelper::GetBattleSuccess(&Land(0), &Land(1), 4));
    EXPECT_GT(AIHelper::GetBattleSuccess(&Land(0), 2), chance) << "all units against a number";
    EXPECT_EQ(AIHelper::GetBattleSuccess(&Land(1), &Land(2)), 0) << "of the same owner";
    // Land(3) ends the row and borders only its owner's Land(2). With no battle to compare, the
    // minimum stays at 1 and the maximum at 0.
    EXPECT_EQ(AIHelper::GetBattleSuccessMin(Land(3), 0), 1) << "no enemy near";
    EXPECT_EQ(AIHelper::GetBattleSuccessMax(Land(3)), 0);
}

TEST_F(AIHelperTest, ThreatsCountReinforcementsAndCards)
{
    GameManager::diceRolls = eDiceRoll::TrueRandom;
    StartOnRow(3, {{1, 14}, {2, 8}, {2, 1}, {0, 1}});
    Seat(2).cards.resize(4);
    GameManager::game()->SetMode(GameControl::eMode::combat);
    GameManager::game()->SetPlayer(&Seat(1), false); // seat 2 is next
    int ideal = AIHelper::GetIdealAttackUnits(&Land(0), &Land(1), 0.9f);
    float total = float(GameManager::game()->GetHandoutUnitInfo(Seat(2)).UnclampedTotal());
    // The 8 units on Land(1), two fifths of the units seat 2 would be handed, and 4 for its cards,
    // all times 1.5. The inner rounding comes first and matters: a total of 3 would give 1.2, so
    // 1, then 13 x 1.5 = 19.5, so 20.
    float threat = std::nearbyint((8 + std::nearbyint(0.4f * total) + 4) * 1.5f);
    EXPECT_THAT(AIHelper::GetEnemyStrength(Land(0), Land(1)), FloatNear(threat / float(ideal) / 3, 1e-6f));
    EXPECT_EQ(AIHelper::GetChanceEliminatePlayerTo(Land(0), &Seat(2)), 0) << "who has more land";
    EXPECT_EQ(Mind(1).helper().GetBorderWeakness(Land(0)), 0) << "the continent isn't one player's";
}

TEST_F(AIHelperTest, WhoIsStrongWhere)
{
    StartOnRow(3, {{1, 4}, {2, 2}, {2, 1}, {1, 1}, {0, 6}, {-1, 0}});
    const AIHelper& helper = Mind(1).helper();
    const Region& continent = *Land(0).Region();
    // The sum of units doesn't decide this: seat 0 has 6, seat 1 has 5 and seat 2 only 3.
    EXPECT_EQ(AIHelper::GetContinentStrongestPlayer(&continent), &Seat(2));
    // Seat 1 owns two of the six territories; the unclaimed one counts in the whole.
    EXPECT_THAT(AIHelper::GetContinentOwnership(Seat(1)), FloatEq(1 / 3.0f));
    EXPECT_EQ(AIHelper::GetContinentOwnerships(Seat(2)).front().value, &continent);
    // The order matters here: 4 units come before 1.
    EXPECT_THAT(helper.GetCountriesByTroops(), testing::ElementsAre(&Land(0), &Land(3)));
    EXPECT_EQ(AIHelper::GetWeakestNeighbourOwnedCountry(Seat(2), Land(1)), &Land(2));
    // One unit stays in each territory: 4 - 1 from Land(0) and 1 - 1 from Land(3).
    EXPECT_EQ(AIHelper::GetMoveableUnits(Seat(1)), 3);
    EXPECT_TRUE(AIHelper::CanAttack(Seat(1)));
    EXPECT_THAT(helper.GetCountryPower(Land(3)), FloatEq(0));
    // Two parts weighted 0.7 and 0.3: a third of 0.7 and two fifths of 0.3 make about 0.353.
    EXPECT_THAT(AIHelper::GetChanceDefeatPlayer(Seat(2)), FloatEq((1 - 2 / 3.0f) * 0.7f + (1 - 1.5f / 2.5f) * 0.3f));
    EXPECT_EQ(helper.GetChanceDefeatPlayer(AIHelper::GetCountries(Seat(2), 1, false)),
              AIHelper::GetChanceDefeatPlayer(Seat(2)));
    // Land(3) lies between seat 2, a computer player, and seat 0, a person, so half of its
    // neighbours are human.
    EXPECT_EQ(helper.GetAttackHumans(Land(3)), 0.5f);
}

TEST_F(AIHelperTest, ClaimFactors)
{
    StartOnRow(2, {{1, 2}, {0, 7}, {-1, 0}, {1, 6}, {0, 5}, {1, 1}});
    const Player &own = Seat(1), &other = Seat(0);
    // Counted as if one more were claimed: seat 1 has 3 of 6 and would have 4 of 6.
    EXPECT_THAT(AIHelper::GetClaimContinentGain(*Land(0).Region(), own), FloatEq(2 / 3.0f));
    EXPECT_THAT(AIHelper::GetClaimContinentBonus(*Land(0).Region()), FloatEq(2 / 3.0f));
    // One of the two neighbours, Land(3), is its own. In the next check one of two, Land(2), is
    // unclaimed.
    EXPECT_EQ(AIHelper::GetClaimNearSelf(Land(2), own), 0.5f);
    EXPECT_EQ(AIHelper::GetClaimNearUnclaimed(Land(1)), 0.5f);
    EXPECT_EQ(AIHelper::GetClaimContinentBorder(Land(1), own), 0) << "all neighbours lie in its continent";
    EXPECT_THAT(AIHelper::GetClaimContinentBorder(Land(2), own), FloatEq(2 / 3.0f));
    EXPECT_EQ(AIHelper::GetClaimContinentSteal(*Land(0).Region(), own),
              AIHelper::GetClaimContinentGain(*Land(0).Region(), other));
    // Spreading favours the territory with the fewest units, 1 among 2, 6 and 1; stacking below
    // favours the one with the most, 6.
    EXPECT_EQ(AIHelper::GetClaimDeploySpread(Land(5), own), 1);
    EXPECT_EQ(AIHelper::GetClaimDeployStack(Land(3), own), 1);
    EXPECT_EQ(AIHelper::GetClaimDeployCounter(Land(0), own), 1) << "7 against 2";
    EXPECT_EQ(AIHelper::GetClaimDeploySufficient(Land(5), own), 0.25f) << "6 against 5";
    EXPECT_THAT(AIHelper::GetClaimDeployAbandon(Land(0), own), FloatEq(1 - 3 / 11.0f));
}

TEST_F(AIHelperTest, TheLeaderIsFoundAnewInEveryMatch)
{
    StartOnRow(3, {{1, 1}, {1, 1}, {1, 1}, {2, 9}, {0, 1}});
    // Three territories with one unit each lead over a single one with 9 units.
    EXPECT_EQ(AIHelper::GetLeadingPlayer(), &Seat(1));
    // Seat 1 leads itself and has nobody to focus on. Land(3) of seat 2 borders the leader's
    // Land(2) and so scores.
    EXPECT_EQ(Mind(1).helper().CalculateFocusLeadingPlayerSource(Land(2)), 0);
    EXPECT_GT(Mind(2).helper().CalculateFocusLeadingPlayerSource(Land(3)), 0);
    // No frame passes between the two matches, so a leader remembered for the frame must not
    // outlive the match it was found in.
    StartOnRow(3, {{0, 1}, {0, 1}, {0, 1}, {2, 9}, {1, 1}});
    EXPECT_EQ(AIHelper::GetLeadingPlayer(), &Seat(0)) << "in the same frame";
}

TEST_F(AIHelperTest, TheHordeGrowsAndBreaksOut)
{
    // The mode has to be set before StartOnRow, which calls InitializeMode.
    GameManager::gameMode = eGameMode::ZombieApocalypse;
    StartOnRow(3, {{0, 10}, {1, 30}, {1, 20}, {2, 5}, {2, 9}, {2, 1}});
    Seat(0).SetupAI(AI::Type::zombie, AI::Difficulty::hard, AI::Persona::aggressive);
    // The zombie type overrides the persona asked for, here aggressive.
    EXPECT_EQ(Seat(0).ai()->GetPersona(), AI::Persona::zombie);
    ZombieOutbreaks& horde = *ZombieOutbreaks::OfMatch();
    GameManager::currentRound = 4;
    EXPECT_EQ(horde.GetCountryUnitAmount(Land(0)), 9);
    GameManager::currentRound = 8;
    EXPECT_EQ(horde.GetCountryUnitAmount(Land(0)), 13);
    EXPECT_EQ(horde.GetShouldLimitUnitAmount(), 0);
    Land(0).SetUnits(60);
    EXPECT_EQ(horde.GetShouldLimitUnitAmount(), 1);
    GameManager::currentRound = 100;
    EXPECT_EQ(horde.GetShouldLimitUnitAmount(), 0) << "else it and the last survivor would balance each other for ever";

    GameManager::currentRound = 0;
    EXPECT_FALSE(horde.CheckOutbreak());
    horde.AddOutbreakAffected(Seat(1));
    // Asked twenty times, since a pick made by chance could hit seat 2 once by luck even if seat 1
    // still counted.
    for (int i = 0; i < 20; ++i) EXPECT_EQ(horde.GetOutbreakTarget()->Player(), &Seat(2)) << "who wasn't hit yet";
    EXPECT_EQ(horde.GetInitialOutbreakTargets().size(), 2u);
    // Seat 2 loses all its territories and seat 1 keeps only Land(1), so no target is left.
    for (int i = 2; i < 6; ++i) Land(i).SetPlayer(&Seat(0));
    EXPECT_EQ(horde.GetOutbreakTarget(), nullptr) << "nobody else has two territories";
}
