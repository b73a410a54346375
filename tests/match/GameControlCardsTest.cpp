/*
 * Tests how card sets are found, valued and traded in. Hands are written as letters and turned
 * into cards by Hand, and Letters turns the result back for comparing. The fixture puts the match
 * into the deploy phase, since in combat no set is found and no trade goes through.
 */
#include "MatchFixture.h"

namespace {
// Cards by their letters, "-" for a wild one; of land that nobody has.
std::vector<Card> Hand(std::string_view letters)
{
    std::vector<Card> cards;
    // 'A' - 'A' + 1 is 1, so the letters become the types 1 to 3, in step with the string in
    // Letters, where the wild type is 0.
    for (char letter : letters)
        cards.push_back(letter == '-' ? Card()
                                      : Card{Card::CardType(letter - 'A' + 1), &*MapManager::Map()->Territories()[40]});
    return cards;
}

std::string Letters(const std::vector<Card>& cards)
{
    std::string letters;
    for (const Card& card : cards) letters += "-ABC"[card.type];
    return letters;
}

class GameControlCardsTest : public MatchFixture {
protected:
    GameControlCardsTest()
    {
        StartMatch({"P", "Ann"});
        GameManager::game()->SetMode(GameControl::eMode::deploy);
    }
    static GameControlCards& Cards() { return GameManager::game()->cards(); }
};
} // namespace

TEST_F(GameControlCardsTest, FindsTheBestSet)
{
    // AAA gives 4, BBB 6, CCC 8 and one of each 10, with wild cards filling gaps. AAABC therefore
    // yields ABC rather than AAA, and BBCC- uses its wild card as the missing A.
    const std::vector<std::tuple<const char*, const char*, int>> cases = {
        {"AAABC", "ABC", 10}, {"BBCC-", "-BC", 10}, {"AA-", "AA-", 4},  {"C--", "--C", 10},
        {"---", "---", 10},   {"BBB", "BBB", 6},    {"CC-", "CC-", 8},  {"CCCAA", "CCC", 8},
        {"--", "", 0},        {"AABB", "", 0},      {"B-A", "AB-", 10}, {"", "", 0},
    };
    for (auto [hand, set, troops] : cases) {
        SCOPED_TRACE(hand);
        Seat(0).cards = Hand(hand);
        int found = -1;
        EXPECT_EQ(Letters(Cards().GetBestCardMatch(Seat(0), found)), set);
        EXPECT_EQ(found, troops);
        EXPECT_EQ(Cards().MatchAvailable(), troops > 0);
    }
    Seat(0).cards = Hand("ABC");
    GameManager::game()->SetMode(GameControl::eMode::combat);
    EXPECT_TRUE(Cards().GetBestCardMatch(Seat(0)).empty()) << "only while deploying";
    EXPECT_FALSE(Cards().TradeCards(Seat(0).cards));
}

TEST_F(GameControlCardsTest, ATradeGivesUnitsAndReturnsTheCards)
{
    const int deck = Cards().CardsPool().Length();
    const std::vector<Card> set = {{}, {Card::A, &Land(3)}, {Card::B, &Land(5)}};
    EXPECT_FALSE(Cards().TradeCards(set)) << "not in the hand";
    EXPECT_EQ(Cards().CardsPool().Length(), deck);
    for (int i : {3, 5}) {
        Land(i).SetPlayer(&Seat(0));
        Land(i).SetUnits(1);
    }
    Seat(0).cards = set;
    Seat(0).cards.push_back({});
    Seat(0).SetUnits(2);
    EXPECT_FALSE(Cards().TradeCards({set[0], set[1], set[1]})) << "one card twice";
    EXPECT_TRUE(Cards().TradeCards(set));
    // 2 were in hand and the mixed set gives 10; the 2 extra for owned land go straight onto
    // Land(3), not into the hand.
    EXPECT_EQ(Seat(0).Units(), 12);
    EXPECT_EQ(Land(3).Units(), 3);
    EXPECT_EQ(Land(5).Units(), 1) << "one territory a set";
    EXPECT_EQ(Letters(Seat(0).cards), "-");
    EXPECT_EQ(Cards().CardsPool().Length(), deck + 3);
    EXPECT_EQ(Seat(0).statsCardsTraded, 3);
}

TEST_F(GameControlCardsTest, ProgressiveSetsGrowForAll)
{
    GameManager::isFixedCardValues = false;
    for (int i = 1; i <= 20; ++i) {
        // The two seats take turns, but the bonus is shared: 15 at the sixth set, then 5 more each
        // time, so the twentieth gives 15 + 14 * 5 = 85.
        Player& player = Seat(i % 2);
        GameManager::game()->SetPlayer(&player, false);
        player.cards = Hand("AAA");
        player.SetUnits(0);
        ASSERT_TRUE(Cards().TradeCards(player.cards));
        if (i == 1) EXPECT_EQ(player.Units(), 4);
        if (i == 6) EXPECT_EQ(player.Units(), 15);
        if (i == 7) EXPECT_EQ(player.Units(), 20);
        if (i == 20) EXPECT_EQ(player.Units(), 85);
    }
    // The hands are made up instead of drawn, so 20 sets of 3 come on top of the 44.
    EXPECT_EQ(Cards().CardsPool().Length(), 44 + 60);
    Cards().SetCardBonus(2545);
    Seat(0).cards = Hand("AAA");
    EXPECT_TRUE(Cards().TradeCards(Seat(0).cards));
    EXPECT_EQ(Cards().CardBonus(), 2545) << "the last one stays";
}
