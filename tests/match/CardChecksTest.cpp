/*
 * Captures what the card checks write to the log and compares it with a fresh deck, a hand that
 * has one land twice, and the first eight steps of the card bonus.
 */
#include "match/devtools/CardChecks.h"
#include "engine/base/Log.h"
#include "match/MatchFixture.h"
#include <gmock/gmock.h>

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::SizeIs;

class CardChecks : public MatchFixture {
protected:
    // The former sink goes back in after the check, so later logging doesn't write into the local
    // vector once that is gone.
    std::vector<std::string> Logged(const std::function<void()>& check)
    {
        std::vector<std::string> lines;
        auto former = Log::SetSink([&](const Log::Line& line) { lines.push_back(line.text); });
        check();
        Log::SetSink(former);
        return lines;
    }
};

TEST_F(CardChecks, TellWhatIsWrongWithADeck)
{
    StartMatch({"A", "B"});
    const std::size_t cards = GameManager::game()->cards().CardsPool().Array().size();
    EXPECT_THAT(Logged([] { UnitTestCardsOnMap::GetCards(true); }),
                AllOf(Contains("Cards in pool? " + std::to_string(cards)), Contains("Duplicates by name? False"),
                      Contains("Cards with null country reference? 2"), Contains("Number of duplicates: 0"),
                      SizeIs(cards + 10)));
    // Land(0) is on the first and the last card under different letters, so the match is by
    // territory, and its name is given once.
    const std::vector<Card> twice{{Card::A, &Land(0)}, {}, {Card::B, &Land(1)}, {Card::C, &Land(0)}};
    EXPECT_TRUE(UnitTestCardsOnMap::AnyDuplicateCountries_ByReference(twice));
    EXPECT_THAT(UnitTestCardsOnMap::GetDuplicateCards_ByName(twice), ElementsAre(Land(0).TerritoryInfo()->name));
}

TEST_F(CardChecks, TellWhatSetsGive)
{
    auto lines = Logged([] { UnitTestProgressiveCardBonus::Test(8); });
    ASSERT_THAT(lines, SizeIs(9));
    EXPECT_EQ(lines[1], "(0) : 4");
    EXPECT_EQ(lines[8], "(7) : 25");
}
