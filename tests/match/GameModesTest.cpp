/*
 * Checks what single game modes change about a match: how it starts, what a turn hands out, when
 * it ends and who then wins. Begin starts a match in the mode under test. A test then pushes it on
 * through the turn control with Next, ForceNext or SetMode, or shapes the board with Give and sets
 * the round by hand, and asks GameManager or its mode() for the result. Land, round and seats are
 * shared state that these answers are drawn from, so they have to be in place before the question
 * is put.
 */
#include "match/modes/GameModes.h"
#include "MatchFixture.h"
#include "TestHorde.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnnouncements.h"
#include "match/host/MatchDebug.h"
#include "match/modes/CapitalGameControl.h"
#include "match/modes/SpeedyGameControl.h"
#include "match/modes/ZombieGameControl.h"
#include "match/turns/GameControlDice.h"

using enum GameControl::eMode;

namespace {
// Installs the horde and the counting announcements before a test begins its match, since an
// outbreak can already happen while Begin runs. The AI maker is global and would outlive the
// fixture, so the destructor resets it for the tests that follow.
class GameModesTest : public MatchFixture {
protected:
    struct Announcements : MatchAnnouncements {
        int capitalSelects = 0, outbreaks = 0;
        void ShowCapitalSelect(Player*) override { ++capitalSelects; }
        void ShowZombieOutbreak(std::span<Territory* const> territories, std::span<Player* const>, Player*) override
        {
            EXPECT_FALSE(territories.empty());
            ++outbreaks;
        }
    } announcements;

    GameModesTest()
    {
        TestHorde::Install();
        MatchHost::Set(&announcements);
    }
    ~GameModesTest() override { AI::SetMaker(nullptr); }

    template <class T> static T& Game() { return dynamic_cast<T&>(*GameManager::game()); }

    // So many territories to each seat, one after the other; the last seat gets the rest.
    static void Give(std::vector<int> counts)
    {
        // A seat whose count is 0 is passed over, also at the start: {0, 42, 0} goes straight to
        // seat 1. The search stops at the last seat, whose count sinks below 0 if there is more
        // land than the counts add up to.
        std::size_t seat = 0;
        for (Territory* country : MapManager::Map()->Territories()) {
            while (seat + 1 < counts.size() && !counts[seat]) ++seat;
            country->SetPlayer(&Seat(int(seat)));
            country->SetUnits(1);
            --counts[seat];
        }
    }
};
} // namespace

TEST_F(GameModesTest, EverybodyPicksACapital)
{
    Begin(eGameMode::CapitalConquest, 3);
    auto& game = Game<CapitalGameControl>();
    EXPECT_EQ(game.mode(), capitalSelect);
    // Seat(1) picks first, so the picks go 1, 2, 0 and the last to pick also begins round 0. The
    // player then doesn't change between pick and turn, yet the time still has to go back to 0.
    game.SetPlayer(&Seat(1), false);
    EXPECT_EQ(GameManager::currentRound, -1);
    EXPECT_EQ(announcements.capitalSelects, 1);
    Player& first = *game.player();
    Territory* capital = first.countriesOwn()[0];
    const int units = capital->Units();
    EXPECT_FALSE(game.SelectCapital(game.nextPlayer()->countriesOwn()[0]));
    EXPECT_TRUE(game.SelectCapital(capital));
    EXPECT_EQ(capital->Units(), units + 3);
    EXPECT_FALSE(game.SelectCapital(first.countriesOwn()[1])) << "a second one";
    EXPECT_TRUE(game.Next(false));
    EXPECT_NE(game.player(), &first);
    game.ForceNext();
    game.SetTimePassed(20);
    game.ForceNext();
    EXPECT_TRUE(game.AllCapitalsSelected());
    EXPECT_EQ(game.timePassed(), 0) << "also for whoever picked last and begins";
    EXPECT_EQ(game.mode(), deploy);
    EXPECT_EQ(game.player(), &Seat(0));
    EXPECT_EQ(GameManager::currentRound, 0);
    EXPECT_EQ(game.GetHandoutUnitInfo(first).capitalBonus, 2);

    for (Player* player : GameManager::players) player->OriginalCapital()->SetPlayer(&first);
    // Each capital held is worth 2 units: 2 before with one, 6 now with all three.
    EXPECT_EQ(game.GetHandoutUnitInfo(first).capitalBonus, 6);
    // Holding all capitals doesn't end the match early: it still goes on in round 2 and is over in
    // round 3.
    for (auto [round, isOver] : {std::pair(2, false), {3, true}}) {
        GameManager::currentRound = round;
        EXPECT_EQ(GameManager::IsGameOver(), isOver) << round;
    }
    EXPECT_EQ(GameManager::mode()->GetWinnerPlayer(), &first);
}

TEST_F(GameModesTest, TheHordeComesAndComesBack)
{
    Begin(eGameMode::ZombieApocalypse, 4);
    auto& game = Game<ZombieGameControl>();
    Player& horde = Seat(0);
    EXPECT_EQ(game.zombiePlayer(), &horde) << "it moves first";
    EXPECT_EQ(game.player(), &horde);
    EXPECT_EQ(horde.CountriesOwnCount(), 3) << "one from each of the others";
    EXPECT_EQ(announcements.outbreaks, 1);
    EXPECT_EQ(GameManager::currentRound, 0);
    EXPECT_FALSE(horde.isDefeated());
    int growth = 0;
    // Half of the units on each territory, rounded up: 3 units give (3 + 1) / 2 = 2, and 1 gives
    // 1. Rounding is done for each territory alone, so half of the sum could come out too low.
    for (const Territory* country : horde.countriesOwn()) growth += (country->Units() + 1) / 2;
    EXPECT_EQ(horde.Units(), growth);
    EXPECT_TRUE(game.Next(false));
    EXPECT_EQ(game.mode(), combat) << "what it doesn't place is lost";
    EXPECT_EQ(horde.Units(), 0);

    // It earns no cards, not even by conquests.
    horde.countriesConquered = horde.countriesOwn();
    game.SetMode(fortify);
    game.Next(false);
    EXPECT_TRUE(horde.cards.empty());

    // Traded cards feed it where it stands.
    Territory* own = horde.countriesOwn()[0];
    const int units = own->Units();
    game.player()->cards = {{Card::A, own}, {}, {}};
    EXPECT_TRUE(game.cards().TradeCards(game.player()->cards));
    EXPECT_EQ(own->Units(), units + 2);
    using Qel::Dice::DiceAugment;
    DiceAugment attack, defend;
    game.gameDices().GetDiceAugments(own, own->Links()[0], attack, defend);
    EXPECT_EQ(attack, DiceAugment::IsZombie);

    // Wiped out, until it breaks out again.
    for (Territory* country : horde.countriesOwn()) country->SetPlayer(&Seat(1));
    for (auto mode : {claim, combat}) {
        game.SetMode(mode);
        GameManager::CheckGameOver();
        EXPECT_EQ(horde.isDefeated(), mode == combat) << "it comes after the claims";
    }
    // Ends one turn after another until the horde is back. The limit of 100 makes the test fail,
    // rather than run forever, if it doesn't return.
    for (int turn = 0; turn < 100 && horde.isDefeated(); ++turn) {
        game.SetMode(fortify);
        game.Next(false);
    }
    EXPECT_EQ(horde.CountriesOwnCount(), 1);
    EXPECT_EQ(game.player(), &horde);

    // The last person falls: it has won.
    for (Territory* country : MapManager::Map()->Territories()) country->SetPlayer(&horde);
    EXPECT_TRUE(GameManager::CheckGameOver());
    EXPECT_EQ(GameManager::mode()->GetWinnerPlayer(), &horde);
}

TEST_F(GameModesTest, SpeedyPlacesRarelyAndInSecret)
{
    Begin(eGameMode::Speedy, 3);
    auto& game = Game<SpeedyGameControl>();
    EXPECT_TRUE(game.IsManualDeploy());
    for (int seat = 0; seat < 3; ++seat) {
        ASSERT_EQ(game.player(), &Seat(seat));
        EXPECT_EQ(Seat(seat).Units(), seat == 2 ? 31 : 30);
        EXPECT_FALSE(Seat(seat).HasAutomatedAI());
        Territory* country = Seat(seat).countriesOwn()[0];
        const int units = country->Units();
        EXPECT_TRUE(game.Deploy(country, 30));
        // Placed units wait as pending and leave Units() as it was. They join the board when the
        // last seat is done, which is why a territory holds more than 30 in round 1.
        EXPECT_EQ(country->Units(), units);
        EXPECT_EQ(country->PendingUnits(), 30);
        EXPECT_TRUE(game.Next(false));
    }
    EXPECT_EQ(GameManager::currentRound, 1);
    EXPECT_EQ(game.mode(), combat);
    EXPECT_GT(Seat(2).countriesOwn()[0]->Units(), 30);
    EXPECT_TRUE(Seat(0).HasAutomatedAI());
    EXPECT_TRUE(game.isFastForward);

    Give({14, 8, 20});
    GameManager::currentRound = 5;
    const int continents = Seat(0).continentsOwnBonus();
    // The numbers fit four ordinary turns at once: 14 territories / 3 = 4, times 4 is 16, and 8
    // territories fall under a minimum of 3, times 4 is 12.
    EXPECT_EQ(game.GetHandoutUnitInfo(Seat(0)).Total(), 16 + continents);
    EXPECT_EQ(game.GetHandoutUnitInfo(Seat(1)).territoryBonus, 12);
    EXPECT_EQ(game.GetHandoutUnitInfo(Seat(2)).startingOrderBonus, 4);

    using enum AI::Persona;
    EXPECT_EQ(game.AutomatedPersona(), continental);
    game.SwapAutomatedPersona(-1);
    EXPECT_EQ(game.AutomatedPersona(), aggressive);
    game.SwapAutomatedPersona(1);
    EXPECT_EQ(game.AutomatedPersona(), continental);
}

TEST_F(GameModesTest, InSpeedyTheTroopCapCountsWhatIsPlacedInSecret)
{
    Platform::Init({.isDevelopment = true});
    GameManager::maxTroops = eMaxTroops::Max15;
    Begin(eGameMode::Speedy, 3);
    Land(0).SetPlayer(&Seat(0));
    Land(0).SetUnits(9);
    EXPECT_TRUE(GameManager::game()->Deploy(&Land(0), 6));
    EXPECT_FALSE(GameManager::game()->Deploy(&Land(0), 1));

    // Two territories take 2 x 15 = 30 at most. They carry 1 unit each and Land(0) still has 6
    // pending, so 30 - 2 - 6 = 22 find a place.
    Give({2, 20, 20});
    EXPECT_EQ(GameManager::game()->GetHandoutUnitInfo(Seat(0)).Total(), 22) << "no more than find a place";
}

TEST_F(GameModesTest, ASpeedySeatPlaysByItselfAgainAfterAResume)
{
    Begin(eGameMode::Speedy, 3);
    for (int seat = 0; seat < 3; ++seat) GameManager::game()->ForceNext();
    ASSERT_EQ(GameManager::currentRound, 1);
    ASSERT_TRUE(Seat(0).HasAutomatedAI());
    const std::string saved = GameState::complete();
    ASSERT_TRUE(GameManager::LoadGameState(saved, GameManager::eGameStateType::OfflineRestore, false));
    // The load alone isn't the whole resume; GameStarted sets the match going again, so the
    // automatic play is checked after it.
    GameManager::GameStarted();
    EXPECT_EQ(GameManager::game()->player(), &Seat(0));
    EXPECT_TRUE(Seat(0).HasAutomatedAI());
    EXPECT_TRUE(GameManager::game()->isFastForward);
}

TEST_F(GameModesTest, ADeadHordeHasNotWon)
{
    Begin(eGameMode::ZombieApocalypse, 4); // the horde, two people and another AI player
    auto& game = Game<ZombieGameControl>();
    Player* horde = game.zombiePlayer();
    Seat(3).SetupAI(AI::Type::classic, AI::Difficulty::easy, AI::Persona::friendly);
    for (Territory* country : MapManager::Map()->Territories()) country->SetPlayer(&Seat(3));
    for (int seat : {1, 2}) Seat(seat).OnDefeated();
    EXPECT_TRUE(GameManager::IsGameOver());
    EXPECT_EQ(GameManager::mode()->GetWinnerPlayer(), &Seat(3));
    Land(0).SetPlayer(horde);
    // A single territory is enough for the horde to win, although Seat(3) holds all the others.
    EXPECT_EQ(GameManager::mode()->GetWinnerPlayer(), horde);
}

TEST_F(GameModesTest, SpeedyStartsWithTheFirstSeatWhoeverPlacedLast)
{
    GameManager::isAutoSetup = false;
    GameManager::isFogOfWar = true; // everybody places all units at once
    Begin(eGameMode::Speedy, 4);
    while (GameManager::game()->mode() == claim) GameManager::game()->ForceNext();
    EXPECT_EQ(GameManager::currentRound, 0);
    EXPECT_EQ(GameManager::game()->player(), &Seat(0));
    EXPECT_EQ(Seat(0).Units(), 30);
}

TEST_F(GameModesTest, NoTurnBeginsAfterTheLastRound)
{
    Begin(eGameMode::RapidRound, 2);
    GameManager::currentRound = GameManager::roundLimit;
    GameManager::hasEnded = true; // another device has found it
    GameManager::game()->SetMode(fortify);
    GameManager::game()->Next(false);
    EXPECT_EQ(GameManager::game()->mode(), fortify);
}

TEST_F(GameModesTest, EndsWhenItsRuleSaysSo)
{
    struct Case {
        eGameMode mode;
        std::vector<int> land;
        int round;
        bool isOver;
        int winner;
    };
    using enum eGameMode;
    // The winner is checked in unfinished matches too, where it is whoever leads. The limit of
    // RapidPercentage lies between 29 / 42, about 69 %, and 30 / 42, about 71 %. In RapidRound the
    // same land is undecided in round 4 and over in round 5.
    for (const Case& test : std::vector<Case>{
             {WorldDomination, {41, 1, 0}, 9, false, 0},
             {WorldDomination, {0, 42, 0}, 9, true, 1},
             {RapidRound, {12, 10, 20}, 4, false, 2},
             {RapidRound, {12, 10, 20}, 5, true, 2},
             {RapidPercentage, {29, 10, 3}, 1, false, 0},
             {RapidPercentage, {0, 12, 30}, 1, true, 2},
             {Speedy, {0, 0, 42}, 1, true, 2},
         }) {
        SCOPED_TRACE(EnumUtil::ToString(test.mode) + " " + std::to_string(test.round));
        Begin(test.mode, 3);
        Give(test.land);
        GameManager::currentRound = test.round;
        EXPECT_EQ(GameManager::IsGameOver(), test.isOver);
        EXPECT_EQ(GameManager::mode()->GetWinnerPlayer(), &Seat(test.winner));
        // One territory without an owner keeps the match open, even in the cases that were over
        // just before.
        Land(0).SetPlayer(nullptr);
        EXPECT_FALSE(GameManager::CheckGameOver()) << "with free land";
    }

    // Of equals, whoever lost fewer units.
    Begin(RapidRound, 2);
    LoadRow(6);
    Begin(RapidRound, 2);
    Give({3, 3});
    for (Player* player : GameManager::players) {
        player->cards.clear();
        player->SetUnits(0);
    }
    // Makes both halves of the row worth the same. With 3 territories each and neither cards nor
    // units in hand, the losses are what is left to decide, and 4 beats 5.
    row.regions[1].captureBonus = row.regions[0].captureBonus;
    Seat(0).statsLost = 5;
    Seat(1).statsLost = 4;
    EXPECT_EQ(GameManager::mode()->GetWinnerPlayer(), &Seat(1));

    // Who leaves has lost, however well an AI player plays on there.
    Begin(RapidRound, 3);
    Give({12, 10, 20});
    Seat(2).isQuit = true;
    EXPECT_EQ(GameManager::mode()->GetWinnerPlayer(), &Seat(0));
    EXPECT_EQ(GameManager::GetPlayerRanking().back(), &Seat(2));
    // One seat has left, but two others can still play, so the match goes on.
    EXPECT_FALSE(GameManager::IsGameOver());
    Give({0, 0, 42});
    for (int seat : {1, 0}) Seat(seat).OnDefeated();
    EXPECT_TRUE(GameManager::IsGameOver());
    EXPECT_EQ(GameManager::mode()->GetWinnerPlayer(), &Seat(2)) << "who was beaten hasn't won";
    // Both seats with land have now left and the remaining one was beaten, so nobody is there to
    // play on. Having left still ranks above having been defeated.
    Give({0, 22, 20});
    Seat(1).isQuit = true;
    EXPECT_TRUE(GameManager::IsGameOver());
    EXPECT_EQ(GameManager::mode()->GetWinnerPlayer(), &Seat(1)) << "though all with land have left";

    // With AI players only nobody waits for the end.
    Begin(WorldDomination, 3);
    for (Player* player : GameManager::players)
        player->SetupAI(AI::Type::classic, AI::Difficulty::easy, AI::Persona::friendly);
    EXPECT_TRUE(GameManager::IsGameOver());
    // A battle among AI players is the exception: it has no people from the start, so their
    // absence must not end it.
    MatchHost::debug.isAIBattle = true;
    EXPECT_FALSE(GameManager::IsGameOver());
}
