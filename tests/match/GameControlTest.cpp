/*
 * Tests the match control on a small board: claiming, deploying, attacking, fortifying, card
 * trades, the clock and the passing of the turn. The fixture lays out the land and hands recorders
 * to MatchHost, which catch what the control tells the outside. A test then sets phase, units and
 * owners directly, calls the control and reads the seats and lands again. An attack is settled
 * only as the loop runs, so Blitz steps frames until its callback has come. Phase, player on turn
 * and lands carry over from one step of a test to the next, so the order of the lines matters.
 */
#include "MatchFixture.h"
#include "core/device/Platform.h"
#include "match/MatchHost.h"
#include "match/host/MatchAccount.h"
#include "match/host/MatchAchievements.h"
#include "match/host/MatchBattle.h"
#include "match/host/MatchBattleLog.h"
#include "match/host/MatchPopups.h"
#include "match/host/MatchRelay.h"
#include "match/host/MatchSession.h"
#include "match/host/MatchTroopTray.h"
#include "match/turns/CardTradeResult.h"
#include "match/turns/GameBattleDiceInfo.h"
#include "match/turns/GameControlDetection.h"
#include "match/turns/GameControlDice.h"
#include <map>

using enum GameControl::eMode;

namespace {
// A row of six territories: 0 to 2 are the person's, 3 and 4 Ann's, 5 is Bob's.
class GameControlTest : public MatchFixture {
protected:
    // RefreshState notes whether a forced trade was pending at the moment of the call, so a test
    // sees what was told and not what holds later.
    struct Relay : MatchRelay {
        std::vector<CardTradeResult> trades;
        void PlayerTradedCards(const CardTradeResult& result) override { trades.push_back(result); }
        bool hasToldOfForcedTrade = false; // with the last state
        void RefreshState() override { hasToldOfForcedTrade = Game().cards().IsForcedTradeCards(); }
    } relay;
    struct Popups : MatchPopups {
        std::vector<std::string> errors;
        void ShowError(std::string_view key, std::span<const std::string> arguments) override
        {
            errors.emplace_back(key);
        }
    } popups;
    struct Achievements : MatchAchievements {
        std::map<std::string, int, std::less<>> values;
        void Increment(std::string_view id, int by) override { values[std::string(id)] += by; }
        void SetValue(std::string_view id, int value) override { values[std::string(id)] = value; }
    } achievements;

    GameControlTest()
    {
        LoadRow(6);
        StartMatch({"P", "Ann", "Bob"});
        for (int i = 0; i < 6; ++i) {
            Land(i).SetPlayer(&Seat(i < 3 ? 0 : i < 5 ? 1 : 2));
            Land(i).SetUnits(3);
        }
        MatchHost::Set(&relay);
        MatchHost::Set(&popups);
        MatchHost::Set(&achievements);
        // In round 0 a starting order bonus can come on top of the reinforcements.
        GameManager::currentRound = 1;
        Game().gameDices().blitzMethod =
            GameControlDice::Simulator::BlitzMethod::DiceRoll; // over within a frame or two
    }

    static GameControl& Game() { return *GameManager::game(); }

    // The result of one attack once its dice have fallen; none when they don't count.
    static std::optional<bool> Blitz(int from, int to, GameControl::MoveUnitsAI moveUnitsAI = {})
    {
        std::optional<bool> won;
        // The first of the countries is the land attacked from, the second the conquered one. The
        // number offered is confirmed at once, as if the player had agreed.
        auto moveIn = [](int units, std::span<Territory* const> countries, bool) {
            Game().ProcessUnitsAfterAttack(*countries[0], *countries[1], units);
        };
        Game().Blitz(&Land(from), &Land(to), 0, [&](bool isWon) { won = isWon; }, moveIn, std::move(moveUnitsAI));
        for (int frame = 0; frame < 10 && !won; ++frame) Loop::Step(1 / 60.0);
        return won;
    }
};
} // namespace

TEST_F(GameControlTest, ClaimsOneByOne)
{
    Game().SetMode(claim);
    Land(2).SetPlayer(nullptr);
    Land(2).SetUnits(0);
    Seat(0).SetUnits(3);
    EXPECT_EQ(Game().nextPlayer(), &Seat(1));
    EXPECT_EQ(Game().firstPlayer(), nullptr);
    EXPECT_FALSE(Game().Claim(&Land(0))) << "while there is free land";
    EXPECT_FALSE(Game().Claim(&Land(5))) << "of somebody else";
    EXPECT_TRUE(Game().Claim(&Land(2)));
    EXPECT_EQ(Land(2).Units(), 1);
    EXPECT_TRUE(Game().Claim(&Land(0)));
    EXPECT_EQ(Land(0).Units(), 4);
    EXPECT_EQ(Seat(0).Units(), 1);

    // Units to place decide who claims next: Bob has one, so the turn goes to him past Ann.
    // ForceNext then places it for him on Land(5), which goes from 3 to 4.
    Seat(2).SetUnits(1);
    EXPECT_TRUE(Game().Next(false));
    EXPECT_EQ(Game().player(), &Seat(2)) << "Ann has nothing left to place";
    Game().ForceNext();
    EXPECT_EQ(Land(5).Units(), 4);
    EXPECT_EQ(Game().player(), &Seat(0));
    // The last unit ends the claiming: ForceNext places it, deploying begins and the round goes
    // from -1 to 0.
    GameManager::currentRound = -1;
    Game().ForceNext();
    EXPECT_EQ(Game().mode(), deploy);
    EXPECT_EQ(GameManager::currentRound, 0);
}

TEST_F(GameControlTest, DeploysAllBeforeTheFight)
{
    Game().SetMode(deploy);
    Seat(0).SetUnits(3);
    EXPECT_FALSE(Game().Deploy(&Land(0), 4));
    EXPECT_FALSE(Game().Deploy(&Land(0), 0));
    EXPECT_FALSE(Game().Deploy(&Land(0), -1));
    EXPECT_FALSE(Game().Deploy(&Land(3), 1));
    EXPECT_TRUE(Game().Deploy(&Land(0), 2));
    EXPECT_EQ(Land(0).Units(), 5);
    EXPECT_FALSE(Game().Next(false));
    EXPECT_THAT(popups.errors, testing::ElementsAre("popup_gameDeployRemainUnits"));
    EXPECT_TRUE(Game().Deploy(&Land(1), 1));

    // Five cards are already too many, so ending the phase fails although all units are placed.
    // The message is looked for after two seconds of the loop.
    Seat(0).cards.resize(5, {Card::A, &Land(3)});
    EXPECT_FALSE(Game().Next(false)) << "with too many cards";
    Loop::RunFor(2);
    EXPECT_EQ(popups.errors.back(), "popup_gameDeployExceedCards");
    EXPECT_EQ(Game().mode(), deploy);
    Seat(0).cards.clear();
    EXPECT_TRUE(Game().Next(false));
    EXPECT_EQ(Game().mode(), combat);
    EXPECT_FALSE(Game().Deploy(&Land(0), 1));
}

TEST_F(GameControlTest, FortifiesOverOwnLandOnly)
{
    Game().SetMode(fortify);
    GameManager::isFortifyOnce = false;
    EXPECT_FALSE(Game().Fortify(&Land(0), &Land(2), 3)) << "somebody stays at home";
    EXPECT_FALSE(Game().Fortify(&Land(0), &Land(2), 0));
    EXPECT_FALSE(Game().Fortify(&Land(0), &Land(0), 1));
    EXPECT_FALSE(Game().Fortify(&Land(0), &Land(3), 1));
    // The way from 0 to 2 leads over 1, so it works only while that land belongs to the same
    // player.
    EXPECT_TRUE(Game().Fortify(&Land(0), &Land(2), 1));
    EXPECT_EQ(Land(0).Units(), 2);
    EXPECT_EQ(Land(2).Units(), 4);
    Land(1).SetPlayer(&Seat(1));
    EXPECT_FALSE(Game().Fortify(&Land(0), &Land(2), 1)) << "cut off";

    Land(1).SetPlayer(&Seat(0));
    GameManager::isFortifyOnce = true;
    EXPECT_TRUE(Game().Fortify(&Land(0), &Land(2), 1));
    EXPECT_EQ(Game().player(), &Seat(1)) << "that was the turn";
    Game().SetMode(fortify);
    EXPECT_TRUE(Game().Fortify(&Land(3), &Land(4), 1));
    EXPECT_EQ(Game().player(), &Seat(1)) << "AI players end theirs themselves";
}

TEST_F(GameControlTest, TheClockStandsWithoutALimit)
{
    // A turn lasts 60 seconds here. Without a limit timeLeft stays at the full 60, whatever has
    // passed.
    Loop::RunFor(5);
    EXPECT_NEAR(Game().timeLeft(), 55, 0.1);
    Game().SetTimePassed(50);
    EXPECT_NEAR(Game().timeLeft(), 10, 0.1);
    GameManager::turnTime = eTurnTime::Unlimited;
    EXPECT_EQ(Game().timeLeft(), 60);
}

TEST_F(GameControlTest, RefusesAttacksThatCantBe)
{
    EXPECT_FALSE(Game().CanAttack(&Land(2), &Land(3))) << "in another phase";
    Game().SetMode(combat);
    EXPECT_TRUE(Game().CanAttack(&Land(2), &Land(3)));
    EXPECT_FALSE(Game().CanAttack(&Land(1), &Land(3))) << "no neighbours";
    EXPECT_FALSE(Game().CanAttack(&Land(1), &Land(2))) << "own land";
    EXPECT_FALSE(Game().CanAttack(&Land(2), nullptr));
    // The defending land is set to 0 units and has 1 after the check, while an attacker with 1
    // unit has nobody to send.
    Land(3).SetUnits(0);
    Land(2).SetUnits(1);
    EXPECT_FALSE(Game().CanAttack(&Land(2), &Land(3))) << "nobody to send";
    EXPECT_EQ(Land(3).Units(), 1);
    // A refused attack still calls back, with false, so whoever ordered it isn't left waiting.
    EXPECT_EQ(Blitz(2, 3), false);
    EXPECT_FALSE(Game().CanAttack(&Land(4), &Land(3)));
    EXPECT_EQ(Game().player(), &Seat(1));
}

TEST_F(GameControlTest, APersonMovesInAllAndMayTakeUnitsBack)
{
    struct Tray : MatchTroopTray {
        std::pair<int, int> range;
        ConfirmUnits answer;
        void Register(int minimum, int maximum, ConfirmUnits confirm, Territory&, Territory&) override
        {
            range = {minimum, maximum};
            answer = confirm;
        }
    } tray;
    struct BattleLog : MatchBattleLog {
        std::vector<MatchBattle> battles;
        void AddBattle(const MatchBattle& battle) override { battles.push_back(battle); }
    } battles;
    MatchHost::Set(&tray);
    MatchHost::Set(&battles);
    Game().SetMode(combat);
    // 59 of 60 can attack, and all who survive move in at once: with 2 lost, Land(3) gets 57 and
    // Land(2) keeps 1. The tray then offers 3 to 57.
    Land(2).SetUnits(60);
    Land(3).SetUnits(1);
    ASSERT_EQ(Blitz(2, 3), true);
    int lost = Seat(0).statsLost;
    EXPECT_EQ(Land(2).Units(), 1);
    EXPECT_EQ(Land(3).Units(), 59 - lost);
    EXPECT_EQ(tray.range, std::pair(3, 59 - lost));
    EXPECT_THAT(Seat(0).countriesConquered, testing::ElementsAre(&Land(3)));
    EXPECT_EQ(Seat(0).statsDefeated, 1);
    EXPECT_EQ(Seat(1).statsCountriesLost, 1);
    EXPECT_TRUE(Seat(1).WasAttackedBy(&Seat(0)));

    ASSERT_EQ(battles.battles.size(), 1u);
    const MatchBattle& battle = battles.battles[0];
    EXPECT_EQ(battle.winner, &Seat(0));
    EXPECT_EQ(battle.defender, &Seat(1));
    EXPECT_EQ(battle.attackUnits, 59);
    EXPECT_EQ(battle.attackLoss, lost);
    EXPECT_EQ(Game().LastBattleInfo()->DefendCountry(), &Land(3));

    // A trade that the conquest brought waits for the answer.
    Seat(0).cards.resize(5);
    // While the move is still open the phase stays as it is; the answer to the tray settles the
    // move and brings the deploy phase.
    Game().cards().StartForceTradeCards();
    EXPECT_EQ(Game().mode(), combat);
    Territory* countries[] = {&Land(2), &Land(3)};
    // The answer is the number that stays in the conquered land, not the number to take back: 5
    // remain there and the others return to Land(2).
    tray.answer(5, countries, false);
    EXPECT_EQ(Land(3).Units(), 5);
    EXPECT_EQ(Game().mode(), deploy);
    // 90 is more than both lands hold, so the move is cut to what is there and the sum stays the
    // same.
    Game().ProcessUnitsAfterAttack(Land(2), Land(3), 90);
    EXPECT_EQ(Land(2).Units() + Land(3).Units(), 60 - lost) << "nobody is made up for those who have gone meanwhile";
    Seat(0).cards.clear();
    Game().SetMode(combat);
    Game().cards().CheckForceTradeCards();
    EXPECT_EQ(Game().mode(), combat) << "the trade is done";

    // An AI player sends what it wants.
    Land(4).SetUnits(60);
    Game().SetPlayer(&Seat(1), false);
    Land(5).SetUnits(1);
    ASSERT_EQ(Blitz(4, 5, [](auto&) { return 7; }), true);
    EXPECT_EQ(Land(5).Units(), 7);
    // Ann's losses include the one unit that fell in Land(3), which wasn't part of this army. If
    // statsLost is 3, two fell here and 60 - 7 - 2 = 51 are left.
    EXPECT_EQ(Land(4).Units(), 60 - 7 - (Seat(1).statsLost - 1)) << "one fell before";
}

TEST_F(GameControlTest, CountsDefencesInARow)
{
    auto expect = [&](int inARow) {
        for (const char* id : {"a_defend5", "a_defend10", "a_defend15"}) EXPECT_EQ(achievements.values[id], inARow);
    };
    // Lopsided numbers make the outcome practically sure: of 2 units a single one can attack,
    // which won't wear down 60 defenders, and 59 attackers won't fail against 1.
    auto fight = [](int from, int units, int to, int against) {
        Game().SetPlayer(Land(from).Player(), false);
        Game().SetMode(combat);
        Land(from).SetUnits(units);
        Land(to).SetUnits(against);
        return Blitz(from, to);
    };
    for (int held = 1; held <= 2; ++held) {
        ASSERT_EQ(fight(3, 2, 2, 60), false);
        expect(held);
    }
    ASSERT_EQ(fight(4, 2, 5, 60), false); // an AI player's
    ASSERT_EQ(fight(2, 2, 3, 60), false); // nor does who attacks in vain
    expect(2);
    EXPECT_EQ(achievements.values["a_troops1000"], Seat(0).statsDefeated) << "not what others defeat";
    ASSERT_EQ(fight(3, 60, 2, 1), true);
    expect(0);
}

TEST_F(GameControlTest, ConquestsOfATurnCountInTheirMatchAlone)
{
    MapManager::Unload(); // a saved match needs a real board
    achievements.values["a_conquer5"] = 4;
    Begin(eGameMode::WorldDomination, 3);
    EXPECT_EQ(achievements.values["a_conquer5"], 0) << "the last match was left in the middle of a turn";
    Game().SetPlayer(&Seat(0), false);
    Seat(0).countriesConquered = {&Land(0), &Land(1)};
    // The conquests travel in the saved text, and loading brings the counter to 2 from them.
    const std::string saved = GameState::complete();
    ASSERT_TRUE(GameManager::LoadGameState(saved, GameManager::eGameStateType::OfflineRestore, false));
    EXPECT_EQ(achievements.values["a_conquer5"], 2);
}

TEST_F(GameControlTest, DicePastTheTurnDontCount)
{
    Game().SetMode(combat);
    Land(2).SetUnits(60);
    std::optional<bool> isWon;
    Game().Blitz(&Land(2), &Land(3), 0, [&](bool attackerWon) { isWon = attackerWon; }, nullptr);
    // The attack is ordered but no frame has run, so its dice fall in another player's turn and
    // change neither the owner nor the battle info.
    Game().SetPlayer(&Seat(1), false);
    Loop::RunFor(1);
    EXPECT_EQ(isWon, false) << "who ordered it goes on";
    EXPECT_FALSE(Game().LastBattleInfo());
    EXPECT_EQ(Land(3).Player(), &Seat(1));
    EXPECT_THAT(log, testing::Contains("Blitz cancelled successfully due to switch in active players"));

    // Nor does a battle that outlives its match.
    Game().SetPlayer(&Seat(0), false);
    isWon.reset();
    Game().Blitz(&Land(2), &Land(3), 0, [&](bool attackerWon) { isWon = attackerWon; }, nullptr);
    // With the match gone the callback doesn't come at all, in contrast to the false above.
    GameManager::ClearGame();
    Loop::RunFor(1);
    EXPECT_FALSE(isWon);
}

TEST_F(GameControlTest, AnArmyFightsOneBattleAtATime)
{
    Game().SetMode(combat);
    Land(4).SetPlayer(&Seat(0));
    Land(4).SetUnits(60);
    for (int to : {3, 5}) Land(to).SetUnits(1);
    // Both attacks are ordered before a frame runs. The winners of the first move on into Land(3),
    // so the second finds no army to fight with.
    for (int to : {3, 5}) Game().Blitz(&Land(4), &Land(to), 0, nullptr, nullptr);
    Loop::RunFor(1);
    EXPECT_EQ(Land(3).Player(), &Seat(0));
    EXPECT_EQ(Land(5).Player(), &Seat(2)) << "the others had moved on";
}

TEST_F(GameControlTest, WhoEliminatesAPlayerTakesTheCards)
{
    const std::vector<Card> hand(3, {Card::B, &Land(0)});
    Game().SetMode(combat);
    for (int from : {2, 4}) Land(from).SetUnits(60);
    for (int to : {3, 5}) Land(to).SetUnits(1);
    // Without Land(4), Land(3) is the last that Ann has, so its fall eliminates her. Her 3 cards
    // and the 2 in hand make the 5 that force a trade.
    Land(4).SetPlayer(&Seat(0));
    Seat(0).cards = {{Card::A, &Land(1)}, {}};
    Seat(1).cards = hand;
    // Puts 40 of the 60 seconds behind, so the 10 found afterwards show that the clock was set
    // back.
    Loop::RunFor(40);
    ASSERT_EQ(Blitz(2, 3), true);
    EXPECT_EQ(Seat(0).cards.size(), 5u);
    EXPECT_TRUE(Seat(1).cards.empty());
    EXPECT_NEAR(Game().timePassed(), 10, 1) << "time for the trade";
    EXPECT_EQ(Game().mode(), deploy) << "the move-in is settled without a picker";
    EXPECT_TRUE(relay.hasToldOfForcedTrade);
    Seat(0).cards.clear();
    EXPECT_TRUE(Game().Next(false));
    EXPECT_FALSE(relay.hasToldOfForcedTrade);

    // An AI player trades at once.
    Game().SetMode(combat);
    Land(4).SetPlayer(&Seat(1));
    Land(4).SetUnits(60);
    // The best set of these and Bob's cards is A, B and wild for 10, which leaves 2 of 5. The
    // lands on the cards belong to somebody else, so no units come on top.
    Seat(1).cards = {{Card::A, &Land(1)}, {}};
    Seat(2).cards = hand;
    Game().SetPlayer(&Seat(1), false);
    ASSERT_EQ(Blitz(4, 5, [](auto&) { return 5; }), true);
    EXPECT_EQ(Seat(1).cards.size(), 2u);
    EXPECT_EQ(Seat(1).Units(), 10);
    EXPECT_EQ(Game().mode(), deploy);
    ASSERT_EQ(relay.trades.size(), 1u);
    EXPECT_EQ(relay.trades[0].troopsGained, 10);
}

TEST_F(GameControlTest, ReinforcementsFollowTheLand)
{
    GameManager::currentRound = 1;
    // A third of 3 lands is 1, which is raised to the minimum of 3; the continent adds 2.
    UnitHandoutInfo info = Game().GetHandoutUnitInfo(Seat(0));
    EXPECT_EQ(info.territoryBonus, 3);
    EXPECT_EQ(info.continentBonuses, std::vector{2});
    EXPECT_EQ(info.Total(), 5);
    EXPECT_EQ(Game().GetHandoutUnitInfo(Seat(2)).Total(), 3);
    GameManager::currentRound = 0;
    EXPECT_EQ(Game().GetHandoutUnitInfo(Seat(2)).startingOrderBonus, 1) << "for the last of three";
    EXPECT_EQ(Game().GetHandoutUnitInfo(Seat(1)).startingOrderBonus, 0);

    LoadRow(40);
    StartMatch({"P", "Ann"});
    GameManager::currentRound = 1;
    // A third of the land, rounded down: 11 / 3 is 3, 12 / 3 is 4 and 35 / 3 is 11.
    for (auto [lands, units] : {std::pair(11, 3), {12, 4}, {35, 11}}) {
        for (int i = 0; i < 40; ++i) Land(i).SetPlayer(&Seat(i < lands ? 0 : 1));
        EXPECT_EQ(Game().GetHandoutUnitInfo(Seat(0)).territoryBonus, units);
    }
}

TEST_F(GameControlTest, ATurnEndsInOrder)
{
    Game().SetMode(fortify);
    const int deck = Game().cards().CardsPool().Length();
    Seat(0).countriesConquered = {&Land(1), &Land(2)};
    // A conquest whose move was never settled.
    Land(1).SetUnits(0);
    // The open move says where from and how many: 2 units leave Land(0), which drops from 3 to 1.
    // Ending the turn has to carry it out, or Land(1) would be left with nobody.
    Land(1).unitsBattleCountryBase = &Land(0);
    Land(1).unitsBattleMoveMax = 2;
    EXPECT_TRUE(Game().Next(false));
    EXPECT_EQ(Seat(0).cards.size(), 1u);
    EXPECT_EQ(Game().cards().CardsPool().Length(), deck - 1);
    EXPECT_EQ(Land(1).Units(), 2);
    EXPECT_EQ(Land(0).Units(), 1);
    EXPECT_EQ(Game().player(), &Seat(1));
    EXPECT_EQ(Game().mode(), deploy);
    EXPECT_EQ(Seat(1).Units(), 3);
    EXPECT_EQ(GameManager::currentRound, 1);

    // Without a conquest there is no card, nor for one that a broken line has undone; whoever has no land is passed
    // over, also as the first of a round.
    for (int i = 0; i < 3; ++i) Land(i).SetPlayer(&Seat(1));
    // Land(5) is Bob's, so this entry isn't a conquest that still holds.
    Seat(1).countriesConquered = {&Land(5)};
    Game().SetMode(fortify);
    Game().Next(false);
    EXPECT_TRUE(Seat(1).cards.empty());
    EXPECT_EQ(Game().player(), &Seat(2));
    Game().SetMode(fortify);
    Game().Next(false);
    EXPECT_EQ(Game().player(), &Seat(1));
    EXPECT_EQ(GameManager::currentRound, 2);
}

TEST_F(GameControlTest, WhenTimeRunsOutEverythingIsPlaced)
{
    Game().SetMode(deploy);
    Seat(0).SetUnits(4);
    // One set of three C cards gives 8 and brings the hand down to 3, below the limit, so the
    // second set stays. The 9 on the land, 4 in hand and 8 traded make 21.
    Seat(0).cards = std::vector<Card>(6, {Card::C, &Land(3)});
    Game().ForceNext();
    EXPECT_EQ(Seat(0).cards.size(), 3u);
    EXPECT_EQ(Seat(0).Units(), 0);
    EXPECT_EQ(Seat(0).totalUnits(), 9 + 4 + 8);
    EXPECT_EQ(Game().player(), &Seat(1));
}

TEST_F(GameControlTest, TheTroopCapHoldsEverywhere)
{
    Platform::Init({.isDevelopment = true});
    GameManager::maxTroops = eMaxTroops::Max15;
    // 13, 14 and 15 leave room for 3 under the cap, so the handout falls from 5 to 3.
    for (int i = 0; i < 3; ++i) Land(i).SetUnits(13 + i);
    EXPECT_EQ(Game().GetHandoutUnitInfo(Seat(0)).Total(), 3);
    Game().SetMode(deploy);
    // Land(2) is full, so the land bonus goes to Land(1), which can take 1 of its 2. That leaves
    // room for 2 on Land(0), and the set's 10 are cut to that.
    Seat(0).cards = {{Card::A, &Land(2)}, {Card::B, &Land(1)}, {}};
    EXPECT_TRUE(Game().cards().TradeCards(Seat(0).cards));
    EXPECT_EQ(Land(1).Units(), 15) << "the first one that isn't full";
    EXPECT_EQ(Seat(0).Units(), 2);
    EXPECT_FALSE(Game().Deploy(&Land(1), 1));
    Seat(0).SetUnits(5);
    EXPECT_FALSE(Game().Deploy(&Land(0), 3));
    // Land(0) takes 2 of the 5 and the other 3 are dropped, since no land has room.
    Game().ForceNext();
    EXPECT_EQ(Land(0).Units(), 15);
    EXPECT_EQ(Seat(0).Units(), 0);
}

TEST_F(GameControlTest, DiceKnowTheBoard)
{
    using Qel::Dice::DiceAugment;
    const GameControlDice& dice = Game().gameDices();
    Land(2).SetUnits(3);
    Land(3).SetUnits(1);
    // One of 3 units stays at home, so 2 attack. GetRoundConfig lets the units limit the dice only
    // when its last argument is true.
    EXPECT_EQ(dice.GetBattleConfig(Land(2), Land(3), 1), Qel::Dice::BattleConfig(2, 1, 1));
    EXPECT_EQ(dice.GetRoundConfig(&Land(2), &Land(3), false), Qel::Dice::RoundConfig::Default());
    EXPECT_EQ(dice.GetRoundConfig(&Land(2), &Land(3), true), Qel::Dice::RoundConfig(6, 2, 1, true));
    Land(3).SetIsCapital(true);
    EXPECT_EQ(dice.GetRoundConfig(&Land(2), &Land(3), false).DefendDiceCount(), 3);
    DiceAugment attack, defend;
    dice.GetDiceAugments(&Land(3), &Land(3), attack, defend);
    EXPECT_EQ(attack, DiceAugment::OnCapital);
    EXPECT_EQ(defend, DiceAugment::OnCapital);

    EXPECT_TRUE(dice.GetBalanceConfig());
    // The blitz method is read from new objects, because the fixture has set the one of the match
    // by hand; GetBalanceConfig follows the setting on the same object.
    EXPECT_EQ(GameControlDice().blitzMethod, Qel::Dice::Simulator::BlitzMethod::Smart);
    GameManager::diceRolls = eDiceRoll::TrueRandom;
    EXPECT_FALSE(dice.GetBalanceConfig());
    EXPECT_EQ(GameControlDice().blitzMethod, Qel::Dice::Simulator::BlitzMethod::DiceRoll);
}

TEST_F(GameControlTest, StallingIsNoticed)
{
    struct Session : MatchSession {
        int reports = 0;
        void Report(Player&, int, std::string_view, std::function<void(int)>) override { ++reports; }
    } session;
    struct Account : MatchAccount {
        std::vector<int32_t> blocked;
        void AddBlockedUser(int32_t userID) override { blocked.push_back(userID); }
    } account;
    MatchHost::Set(&session);
    MatchHost::Set(&account);
    Config::SetSetupGameType(eGameSetupType::onlineHost);
    LoadRow(20);
    GameManager::Seats people;
    for (const char* name : {"Ann", "Bob"}) people.push_back(std::make_unique<Player>(name));
    GameManager::InitializeMode();
    GameManager::InitializeControl(MapManager::Map()->Territories());
    GameManager::SetSeats(std::move(people));
    // The id is wider than 32 bits; the blocked list gets the lower 32, which are 77.
    Seat(0).userId = (int64_t(1) << 32) + 77;
    auto deal = [](int leaderLand, int leaderUnits) {
        for (int i = 0; i < 20; ++i) {
            Land(i).SetPlayer(&Seat(i < leaderLand ? 0 : 1));
            Land(i).SetUnits(i < leaderLand ? leaderUnits : 1);
        }
    };
    auto check = [](int times) {
        for (int i = 0; i < times; ++i) Game().detection().CheckStalling();
    };
    Game().SetPlayer(&Seat(0), false);
    // 16 of 20 lands are exactly 80 %, so nine checks go by without a report; 17 are 85 %.
    deal(16, 9);
    check(9);
    EXPECT_EQ(session.reports, 0) << "80 % is not above it";
    deal(17, 9);
    check(3); // the first one sees new land
    EXPECT_EQ(session.reports, 0);
    // Three checks on unchanged land are needed after the one that sees the change; against a
    // single territory two are enough.
    check(1);
    EXPECT_EQ(session.reports, 1);
    EXPECT_THAT(account.blocked, testing::ElementsAre(77));
    deal(19, 9);
    check(3);
    EXPECT_EQ(session.reports, 2) << "sooner against a single territory";
    Game().SetPlayer(&Seat(1), false);
    check(9);
    EXPECT_EQ(session.reports, 2);
}
