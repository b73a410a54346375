/*
 * Checks the random helpers by replacing chance with known numbers. Script hands a fixed list to
 * an RNG, so each result can be worked out by hand and a draw too many fails. Real generators are
 * used only where the range, the repeatability or the refusal of bad arguments matters. RandomUtil
 * and ZorvRandom hold shared state, which the tests reset after use.
 */
#include "Refusal.h"
#include "dice/gameRandom/RandomUtil.h"
#include "dice/gameRandom/ToolsRandom.h"
#include "dice/gameRandom/XorShiftRNG.h"
#include "dice/gameRandom/ZorvRandom.h"
#include "engine/base/Seeds.h"
#include <gmock/gmock.h>

using Rizezed::Random::RandomUtil;
using Rizezed::Random::RNG;
using testing::ElementsAre;

namespace {
// Gives the numbers in their order: shares as they are, whole numbers within any bounds.
class Script : public Rizezed::Random::IRNG {
public:
    explicit Script(std::vector<double> numbers) : _numbers(std::move(numbers)) {}
    // at() throws once the list is used up, which catches a method that draws more often than
    // expected.
    double NextDouble() override { return _numbers.at(_next++); }
    int NextInt() override { return int(NextDouble()); }
    int NextInt(int) override { return NextInt(); }
    int NextInt(int, int) override { return NextInt(); }
    void NextBytes(std::span<uint8_t>) override {}

private:
    std::vector<double> _numbers;
    std::size_t _next = 0;
};

RNG Scripted(std::vector<double> numbers)
{
    return RNG(std::make_unique<Script>(std::move(numbers)));
}
} // namespace

TEST(RandomDraws, NumbersAndFlips)
{
    RNG rng = Rizezed::Random::XorShiftRNG::CreateNew(1, 2, 3, 4);
    std::set<int> bytes, reversed;
    // About 78 draws for each possible byte, so a value that doesn't turn up can't be put down to
    // chance.
    for (int i = 0; i < 20000; ++i) {
        bytes.insert(rng.Byte());
        // Bounds in the wrong order are swapped, and the larger stays excluded.
        reversed.insert(rng.Int(7, 3));
    }
    EXPECT_EQ(bytes.size(), 255u) << "255 never comes";
    EXPECT_EQ(*bytes.rbegin(), 254);
    EXPECT_THAT(reversed, ElementsAre(3, 4, 5, 6));
    // A quarter of the way from 4 to 8, although the larger bound comes first.
    EXPECT_EQ(Scripted({0.25}).Double(8, 4), 5);
    EXPECT_EQ(Scripted({0.499}).Sign(), 1);
    EXPECT_EQ(Scripted({0.5}).Sign(), -1);
}

TEST(RandomDraws, DirectionsAndColours)
{
    EXPECT_EQ(Scripted({0.5, 0.5, 0.5}).Vector3(2.0), glm::vec3(0)) << "no length is drawn for no direction";
    // Shares of 0.5 and 1 become the direction (0, 1), and 0.25 of 8 is its length 2.
    EXPECT_EQ(Scripted({0.5, 1, 0.25}).Vector2(8.0), glm::vec2(0, 2));
    // The first four shares give the direction (1, 0, 0, 0); the last lies halfway between the
    // lengths 2 and 4.
    EXPECT_EQ(Scripted({1, 0.5, 0.5, 0.5, 0.5}).Vector4(2.0, 4.0), glm::vec4(3, 0, 0, 0));
    // The highest byte is red and the lowest is alpha.
    EXPECT_EQ(Scripted({0x01020304}).Color() * 255.0f, glm::vec4(1, 2, 3, 4));
    // Half of 255 is 127.5, and the fraction is dropped.
    EXPECT_EQ(Scripted({0x01020304}).Color(0.5f).a * 255, 127);
}

TEST(RandomDraws, PicksAndShuffles)
{
    const std::vector<char> list{'a', 'b', 'c'};
    EXPECT_EQ(Scripted({2}).Element(list), 'c');
    EXPECT_EQ(Scripted({1}).WeightedElement(list, std::vector<float>{0, 0, 0}), 'b') << "each is as likely";
    // A negative weight counts as 0, so b owns the whole range and even the shares 0 and 1 must
    // not slip to a neighbour.
    for (double share : {0.0, 0.5, 1.0})
        EXPECT_EQ(Scripted({share}).WeightedElement(list, std::vector<float>{-1, 2, 0}), 'b');
    // The weights add up to 2, and 0.6 of that is 1.2: beyond the 1 of a, but within the 0.5 of b.
    EXPECT_EQ(Scripted({0.6}).WeightedElement(list, [](char letter) { return letter == 'a' ? 1 : 0.5; }), 'b');

    RNG rng;
    EXPECT_EQ(Refusal([&] { rng.Element(std::vector<int>()); }), "list must have at least 1 element");
    EXPECT_EQ(Refusal([&] { rng.WeightedElement(list, std::vector<float>{1, 2}); }),
              "elements count must equal weights count");

    std::vector<int> pair{1, 2};
    Scripted({0}).Shuffle(pair);
    EXPECT_THAT(pair, ElementsAre(2, 1));

    // Three calls use up the three numbers: index 1, then 0.75 * 8, then a share that isn't below
    // 0.5.
    RandomUtil::SetInstance(Scripted({1, 0.75, 0.75}));
    EXPECT_EQ(RandomUtil::Element(list), 'b');
    EXPECT_EQ(RandomUtil::Double(8.0), 6);
    EXPECT_EQ(RandomUtil::Sign(), -1);
    // Otherwise the next user of the shared generator would run into the end of the script.
    RandomUtil::SetInstance(RNG());
}

TEST(ZorvRandom, PicksForTheGame)
{
    Seeds::Fix(1);
    auto draw = [] {
        ZorvRandom::Init();
        std::vector<int> drawn;
        for (int i = 0; i < 50; ++i) drawn.push_back(ZorvRandom::GetDiceRoll());
        return drawn;
    };
    std::vector<int> first = draw();
    EXPECT_THAT(first, testing::Each(testing::AllOf(testing::Ge(0), testing::Le(5))));
    // Fixing the seed again and calling Init starts the same row of rolls once more.
    Seeds::Fix(1);
    EXPECT_EQ(draw(), first) << "the seed option repeats the game";
    Seeds::Release();

    // An empty list gives the type's zero value here, while RNG::Element throws.
    EXPECT_EQ(ZorvRandom::GetElement(std::vector<int>()), 0);
    EXPECT_EQ(ToolsRandom::Random(std::vector<int*>()), nullptr);
    EXPECT_EQ(ToolsRandom::Random(std::vector<int>{4}), 4);
    std::vector<int> order{1, 2, 3, 4, 5, 6, 7, 8};
    ZorvRandom::Shuffle(order);
    EXPECT_THAT(order, testing::UnorderedElementsAre(1, 2, 3, 4, 5, 6, 7, 8));
    EXPECT_EQ(Refusal([] { ZorvRandom::GetInt(0); }), "Max Exclusive must be positive");
    EXPECT_EQ(Refusal([] { ZorvRandom::GetInt(3, 3); }), "MaxExclusive must be larger than MinInclusive");
}
