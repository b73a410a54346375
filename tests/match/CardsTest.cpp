/*
 * Tests the deck, the reinforcement count and the order of lands by their units. The deck cases
 * read the pool of a started match or fill a bare deck by hand. The other two work on a plain
 * handout and on a row of lands.
 */
#include "MatchFixture.h"
#include "match/board/CountryUnitComparer.h"
#include <algorithm>
#include <map>

class CardsTest : public MatchFixture {};

TEST_F(CardsTest, TheDeckHasACardOfEveryLandAndTwoWildOnes)
{
    StartMatch({"P", "Ann"});
    Cards& deck = GameManager::game()->cards().CardsPool();
    EXPECT_EQ(deck.Length(), 44);
    // Wild cards have no territory and share the nullptr key, so 42 lands and that key make 43
    // entries for 44 cards.
    std::map<const Territory*, int> cards;
    for (const Card& card : deck.Array()) {
        ++cards[card.territory];
        EXPECT_EQ(card.type == Card::Wild, !card.territory);
        if (card.territory) EXPECT_EQ(card.type, card.territory->TerritoryInfo()->GetGameCardType());
    }
    EXPECT_EQ(cards.size(), 43);
    EXPECT_EQ(cards[nullptr], 2);
    EXPECT_EQ(Cards(nullptr, MapManager::Map()->Territories()).Length(), 0);
}

TEST_F(CardsTest, ReturnedCardsDontComeBackSoon)
{
    Card returned{Card::C, nullptr};
    // Each case gives the cards already there and the lowest and highest index the returned one
    // may get: with nine it lands on 3 to 8, not on the last index 9.
    for (auto [count, lowest, highest] : {std::tuple(0, 0, 0), {1, 0, 0}, {3, 0, 2}, {4, 3, 3}, {9, 3, 8}}) {
        SCOPED_TRACE(count);
        std::vector<int> places(10);
        // Enough tries for each allowed place to turn up, since one that is missed fails the test
        // too.
        for (int i = 0; i < 300; ++i) {
            Cards deck;
            deck.SetArray(std::vector<Card>(std::size_t(count)));
            deck.Return(returned);
            ++places[std::size_t(std::ranges::find(deck.Array(), returned) - deck.Array().begin())];
        }
        for (int place = 0; place < 10; ++place)
            EXPECT_EQ(places[std::size_t(place)] > 0, place >= lowest && place <= highest);
    }
    Cards empty;
    EXPECT_FALSE(empty.Draw());
}

TEST_F(CardsTest, HandoutsAreCappedAndTravelAsJson)
{
    UnitHandoutInfo info;
    info.territoryBonus = 9;
    info.continentBonus = 5;
    info.continentBonuses = {2, 3};
    info.continentNames = {"A \"b\"", "Ö"};
    EXPECT_EQ(info.Total(), 14);
    EXPECT_EQ(info.RemovedCount(), 0);
    // 9 and 5 make 14; the cap of 10 takes 4 off.
    info.maxCount = 10;
    EXPECT_EQ(info.Total(), 10);
    EXPECT_EQ(info.RemovedCount(), 4);

    std::string text = UnitHandoutInfo::Serialize(info);
    EXPECT_TRUE(text.starts_with("{\"maxCount\":10,\"territoryCount\":0,")) << text;
    EXPECT_EQ(UnitHandoutInfo::Serialize(UnitHandoutInfo::Deserialize(text)), text);
    EXPECT_EQ(UnitHandoutInfo::Deserialize("{broken").Total(), 0);
}

TEST_F(CardsTest, LandSortsByItsUnits)
{
    LoadRow(3);
    for (auto [land, units] : {std::pair(0, 3), {1, 8}, {2, 1}}) Land(land).SetUnits(units);
    auto countries = MapManager::Map()->Territories();
    std::ranges::sort(countries, CountryUnitComparer::Descending);
    EXPECT_THAT(countries, testing::ElementsAre(&Land(1), &Land(0), &Land(2)));
    EXPECT_EQ(CountryUnitComparer::Ascending.Compare(&Land(1), nullptr), 0);
}
