/*
 * Checks what the match log says, keeps and lets the person at the device read. The fixture deals
 * a row of land to three seats; each test hands battles, moves, card trades or turn starts to one
 * GameLog, and the newest entry, which stands at the front, is compared as plain text. Two tests
 * turn on the fog: one looks at what is stored, the other at what Readable gives as the device
 * passes from seat to seat.
 */
#include "match/MatchFixture.h"
#include "match/host/MatchBattle.h"
#include "match/turns/CardTradeResult.h"
#include "screens/game/log/GameLog.h"

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;
using Type = GameLogData::LogType;

namespace {
class LogTest : public MatchFixture {
protected:
    LogTest()
    {
        LoadRow(6);
        StartMatch({"Anna", "Ben", "Carl"});
        DealLand();
    }
    // As it is read, without its tags.
    std::string Newest()
    {
        std::string text;
        bool isTag = false;
        for (char letter : entries.Entries().front().Message) {
            // The flag rises before the letter is tested and falls after it, so both brackets
            // vanish with what lies between them: "<b>Anna</b>" gives "Anna". The log needs at
            // least one entry, as front() has no answer for an empty one.
            isTag |= letter == '<';
            if (!isTag) text += letter;
            isTag &= letter != '>';
        }
        return text;
    }
    // The attacker wins here, and the defender loses all 3 of its troops: 7 - 2 = 5 remain against
    // 3 - 3 = 0. Each side fights from the land with the same index as its seat; tests that need
    // other places overwrite the two pointers.
    MatchBattle Battle(int attacker, int defender)
    {
        MatchBattle battle;
        battle.attacker = battle.winner = &Seat(attacker);
        battle.defender = &Seat(defender);
        battle.attackCountry = &Land(attacker);
        battle.defendCountry = &Land(defender);
        battle.attackUnits = 7;
        battle.defendUnits = battle.defendLoss = 3;
        battle.attackLoss = 2;
        return battle;
    }
    GameLog entries;
};
} // namespace

TEST_F(LogTest, TellsBattlesAndWhoIsOut)
{
    MatchBattle battle = Battle(0, 2);
    battle.defendAugments = "(Capital)";
    entries.AddBattle(battle);
    EXPECT_EQ(Newest(), "Anna attacked Carl (Capital)\n• Territories: Land 0 | Land 2\n• Starting Troops: 7 | 3\n"
                        "• Lost Troops: 2 | 3\n• Remaining Troops: 5 | 0\n• Winner: Anna\n");
    EXPECT_EQ(entries.Entries().size(), 1u);

    for (int place : {2, 5}) Land(place).SetPlayer(&Seat(0));
    // With the defender out, the same figures are told as one line about the defeat, under a type
    // of its own.
    battle.isDefenderOut = true;
    battle.cardsSeized = 1;
    entries.AddBattle(battle);
    EXPECT_EQ(Newest(), "Anna defeated Carl and seized 1 territory card");
    EXPECT_EQ(entries.Entries().front().Type, Type::Defeated);
}

// Who gets the device after them would read where they stand.
TEST_F(LogTest, TheFogHidesWhatOthersDidAtTheSameDevice)
{
    Config::SetSetupGameType(eGameSetupType::localGroup);
    Begin(eGameMode::WorldDomination, 3);
    GameManager::isFogOfWar = true;
    // Even places below 40 go to seat 1 and odd ones to seat 2, so Land 10 and Land 9 fit the
    // battle below. Seat 0 has only places 40 and 41.
    for (int place = 0; place < 42; ++place) Land(place).SetPlayer(&Seat(place < 40 ? place % 2 + 1 : 0)); // far away
    GameManager::game()->SetPlayer(&Seat(1), false);
    MatchBattle battle = Battle(1, 2);
    battle.attackCountry = &Land(10);
    battle.defendCountry = &Land(9);
    entries.AddBattle(battle);
    entries.AddFortify(0, Land(10), Land(8), 3);
    // Both entries were made while seat 1 held the device, and only the reader changes now. Seat 0
    // may read neither of them, seat 2 both.
    GameManager::game()->SetPlayer(&Seat(0), false);
    EXPECT_TRUE(entries.Readable().empty());
    GameManager::game()->SetPlayer(&Seat(2), false);
    EXPECT_EQ(entries.Readable().size(), 2u);
}

TEST_F(LogTest, TheFogHidesWhatOthersDo)
{
    GameManager::isFogOfWar = true;
    LoadRow(12);
    StartMatch({"Anna", "Ben", "Carl"});
    // Seat 0 holds places 0 and 1 alone, and the moves below happen at places 9 to 11.
    for (int place = 0; place < 12; ++place) Land(place).SetPlayer(&Seat(place < 2 ? 0 : place % 2 + 1));
    MatchBattle battle = Battle(1, 2);
    battle.attackCountry = &Land(9);
    battle.defendCountry = &Land(10);
    entries.AddBattle(battle);
    entries.AddFortify(0, Land(9), Land(11), 3);
    EXPECT_TRUE(entries.Entries().empty());
    // Seat 0 is the defender this time, so the battle is stored. The two entries before it were
    // not even kept.
    entries.AddBattle(Battle(1, 0));
    EXPECT_EQ(entries.Entries().size(), 1u);

    // 8 troops for the set and 2 for Land 3 make the 10 in the text. Under the fog the total
    // stays, but the lines that name land and cards are gone.
    CardTradeResult trade{&Seat(1), 8, {Card::A, Card::B, Card::C}, {8}, {"Land 3"}, 2, true};
    entries.AddCardTraded(0, trade);
    EXPECT_EQ(Newest(), "Ben traded in 1 set of ZORV cards for 10 troops total\n\nForced to trade in? Yes\n");
    entries.AddStartTurn(0, Seat(1));
    EXPECT_THAT(Newest(), AllOf(HasSubstr("Ben started their turn with"), Not(HasSubstr("\n"))));
}

TEST_F(LogTest, TellsMovesTradesAndReinforcements)
{
    entries.AddFortify(0, Land(0), Land(3), 1);
    EXPECT_EQ(Newest(), "Anna fortified 1 troop from Land 0 to Land 3");
    entries.AddFortify(0, Land(0), Land(3), 2);
    EXPECT_THAT(Newest(), HasSubstr("2 troops"));

    // 8 + 10 for the sets and 4 for the two lands make 22. The cards are told in threes, each
    // group with the troops at its index: 1, 1, 1 brings 8 and 1, 2, 3 brings 10.
    CardTradeResult trade{&Seat(2), 18, {1, 1, 1, 1, 2, 3}, {8, 10}, {"Land 2", "Land 5"}, 4, false};
    entries.AddCardTraded(3, trade);
    EXPECT_EQ(Newest(), "Carl traded in 2 sets of ZORV cards for 22 troops total:\n"
                        "• Bonus for occupying Land 2 & Land 5 = 4 troops\n"
                        "• Infantry + Infantry + Infantry = 8 troops\n• Infantry + Cavalry + Artillery = 10 troops\n\n"
                        "Forced to trade in? No\n");

    for (int place = 0; place < 6; ++place) Land(place).SetPlayer(&Seat(2));
    entries.AddStartTurn(2, Seat(2));
    EXPECT_THAT(Newest(), AllOf(HasSubstr("territories = 3 troops\n"), HasSubstr(" & ")));
}

TEST_F(LogTest, ForgetsTheOldest)
{
    // Rounds 0 to 59 make 60 entries. With 59 at the front and 15 at the back, 59 - 15 + 1 = 45
    // are left, so the first 15 have been dropped.
    for (int round = 0; round < 60; ++round) entries.AddFortify(round, Land(0), Land(3), 1);
    ASSERT_EQ(entries.Entries().size(), GameLog::ItemsCount);
    EXPECT_EQ(entries.Entries().front().Round, 59);
    EXPECT_EQ(entries.Entries().back().Round, 15);
}
