/*
 * Tests two families of random generators, those of Qel::Dice::RNG and those of Rizezed::Random,
 * here called House. Known seeds are checked against fixed sequences, the others against bounds
 * and coverage over many draws. Further tests cover refused arguments, which generators touch the
 * shared Random state, and how RNGConfig turns a type and seeds into a generator. Many checks
 * depend on the exact number of draws made before them, so adding a draw shifts whatever follows.
 */
#include "Refusal.h"
#include "dice/battleRandom/CryptoRNG.h"
#include "dice/battleRandom/KivoRNG.h"
#include "dice/battleRandom/PCGRNG.h"
#include "dice/battleRandom/RNGConfig.h"
#include "dice/battleRandom/RNGUtil.h"
#include "dice/battleRandom/StatelessKivoRNG.h"
#include "dice/battleRandom/XorShiftRNG.h"
#include "dice/gameRandom/CryptoRNG.h"
#include "dice/gameRandom/KivoRNG.h"
#include "dice/gameRandom/MersenneTwisterRNG.h"
#include "dice/gameRandom/PCGRNG.h"
#include "dice/gameRandom/RandomPoolRNG.h"
#include "dice/gameRandom/SystemRNG.h"
#include "dice/gameRandom/XorShiftRNG.h"
#include "engine/base/Seeds.h"
#include <gmock/gmock.h>

using namespace Qel::Dice::RNG;
namespace House = Rizezed::Random;
using testing::ElementsAre;

namespace {
// The first six outputs of the PCG reference program for state 42 and sequence 54.
constexpr uint32_t published[] = {0xa15c02b7, 0x7b47f409, 0xba1d3330, 0x83d2f293, 0xbfa4784b, 0xcbed606e};

// Calls draw count times in order and keeps the results. The element type follows from what draw
// returns.
template <class Draw> std::vector<std::invoke_result_t<Draw>> Draws(int count, Draw draw)
{
    std::vector<std::invoke_result_t<Draw>> drawn;
    for (int i = 0; i < count; ++i) drawn.push_back(draw());
    return drawn;
}
} // namespace

TEST(Generators, GiveThePublishedSequences)
{
    PCGRNG dice(42, 54);
    House::PCGRNG house(uint64_t(42), uint64_t(54));
    for (uint32_t output : published) {
        EXPECT_EQ(dice.NextUInt(), output);
        EXPECT_EQ(house.NextUInt(), output);
    }
    // The reference program goes on with 65 coins and 33 dice.
    std::string coins, rolls;
    // Goes on with the same generator right after its six outputs; one draw more or less above
    // would change both strings. A 1 is heads and a 0 tails, and each roll of 0 to 5 is moved up
    // to the digits 1 to 6.
    for (int i = 0; i < 65; ++i) coins += dice.NextInt(0, 2) ? 'H' : 'T';
    for (int i = 0; i < 33; ++i) rolls += char('1' + dice.NextInt(0, 6));
    EXPECT_EQ(coins, "HHTTTHTHHHTHTTTHHHHHTTTHHHTHTHTHTTHTTTHHHHHHTTTTHHTTTTTHTTTTTTTHT");
    EXPECT_EQ(rolls, "341122324324335231315141564662633");

    XorShiftRNG xorShift(1, 4);
    EXPECT_THAT(Draws(3, [&] { return xorShift.NextUInt(); }), ElementsAre(0x800049, 0x3000186, 0x3001145));
    House::XorShiftRNG marsaglia(123456789, 362436069, 521288629, 88675123);
    EXPECT_THAT(Draws(3,
                      [&] {
                          uint8_t bytes[4];
                          marsaglia.NextBytes(bytes);
                          // The four bytes are put together lowest first. The last is made
                          // unsigned before the shift, since a byte promotes to int and 24 places
                          // could reach its sign bit.
                          return uint32_t(bytes[0] | bytes[1] << 8 | bytes[2] << 16) | uint32_t(bytes[3]) << 24;
                      }),
                ElementsAre(3701687786, 458299110, 2500872618));
    // 5489 is the default seed of std::mt19937_64, and these are its first two outputs.
    House::MersenneTwisterRNG twister(5489);
    EXPECT_THAT(Draws(2, [&] { return twister.NextUlong(); }),
                ElementsAre(14514284786278117030u, 4620546740167642908u));
}

TEST(Generators, ComposeLargerDraws)
{
    // The first output fills the low half and the second the high half; the cast comes before the
    // shift because 32 places don't fit a 32-bit value.
    EXPECT_EQ(PCGRNG(42, 54).NextULong(), published[0] | uint64_t(published[1]) << 32);
    std::vector<uint8_t> bytes(10);
    XorShiftRNG(1, 4).NextBytes(bytes);
    // Each draw gives eight bytes, lowest first: 0x800049 becomes 49 00 80 and five zeros, then
    // 0x3000186 begins with 86 01.
    EXPECT_THAT(bytes, ElementsAre(0x49, 0, 0x80, 0, 0, 0, 0, 0, 0x86, 0x01));

    House::XorShiftRNG whole(1, 2, 3, 4), parts(1, 2, 3, 4);
    std::vector<uint8_t> eight(8), split(8);
    whole.NextBytes(eight);
    // Three bytes and then five must equal eight at once, so the unused rest of a word has to be
    // kept for the next call.
    parts.NextBytes(std::span(split).first(3));
    parts.NextBytes(std::span(split).subspan(3));
    EXPECT_EQ(eight, split) << "one unbroken stream";
}

TEST(Generators, KeepToTheirBounds)
{
    using enum RNGType;
    for (RNGType type : {Crypto, System, Kivo, KivoStateless, MersenneTwister, XorShift, PCG}) {
        SCOPED_TRACE(EnumUtil::ToString(type));
        auto rng = RNGConfig(type).GetRNG();
        ASSERT_TRUE(rng);
        // An empty range gives its lower bound here, whereas the House generators refuse it.
        EXPECT_EQ(rng->NextInt(5, 5), 5);
        // 500 draws over six values practically can't miss one, so the set shows both that the
        // bounds hold and that each value occurs. The upper bound 4 is excluded.
        std::set<int> faces;
        for (int i = 0; i < 500; ++i) {
            faces.insert(rng->NextInt(-2, 4));
            double share = rng->NextDouble();
            EXPECT_TRUE(share >= 0 && share <= 1);
        }
        EXPECT_THAT(faces, ElementsAre(-2, -1, 0, 1, 2, 3));
        // 99 is no multiple of 4 or 8, so the last three bytes come from a partial word. All three
        // are zero by chance only once in about 16 million runs.
        std::vector<uint8_t> bytes(99);
        rng->NextBytes(bytes);
        EXPECT_NE(bytes[96] | bytes[97] | bytes[98], 0);
    }
    std::set<int> backward;
    // With the bounds reversed, ten different values appear and the smallest is 1, so the second
    // bound, 0, stays excluded.
    for (int i = 0; i < 500; ++i) backward.insert(CryptoRNG().NextInt(10, 0));
    EXPECT_EQ(backward.size(), 10u);
    EXPECT_EQ(*backward.begin(), 1);
}

TEST(Generators, OfTheHouseKeepToTheirBounds)
{
    std::vector<std::unique_ptr<House::IRNG>> generators;
    // Has to be the first in the list, as the XorShiftRNG below is seeded from front().
    generators.push_back(std::make_unique<House::CryptoRNG>());
    generators.push_back(std::make_unique<House::KivoRNG>(4));
    generators.push_back(std::make_unique<House::StatelessKivoRNG>());
    generators.push_back(std::make_unique<House::MersenneTwisterRNG>());
    generators.push_back(std::make_unique<House::PCGRNG>(4));
    generators.push_back(std::make_unique<House::RandomPoolRNG>(11));
    generators.push_back(std::make_unique<House::SystemRNG>(4));
    generators.push_back(std::make_unique<House::XorShiftRNG>(*generators.front()));
    for (std::size_t i = 0; i < generators.size(); ++i) {
        // Names the generator by its place in the list when a check fails.
        SCOPED_TRACE(i);
        House::IRNG& rng = *generators[i];
        std::set<int> below, between;
        for (int draw = 0; draw < 500; ++draw) {
            below.insert(rng.NextInt(4));
            between.insert(rng.NextInt(-2, 2));
            EXPECT_GE(rng.NextInt(), 0);
            double share = rng.NextDouble();
            EXPECT_TRUE(share >= 0 && share <= 1);
        }
        EXPECT_THAT(below, ElementsAre(0, 1, 2, 3));
        EXPECT_THAT(between, ElementsAre(-2, -1, 0, 1));
    }
}

TEST(Generators, RefuseWhatMakesNoSense)
{
    House::PCGRNG rng(1);
    // A twin with the same seed tells what the first draw must be. If a refused call had drawn
    // before checking its arguments, the comparison after the refusals would fail.
    const uint32_t next = House::PCGRNG(1).NextUInt();
    EXPECT_EQ(Refusal([&] { rng.NextInt(0); }), "Max Exclusive must be positive");
    EXPECT_EQ(Refusal([&] { rng.NextInt(5, 5); }), "MaxExclusive must be larger than MinInclusive");
    EXPECT_EQ(Refusal([&] { rng.NextFloat(0); }), "MaxInclusive must be larger than 0");
    EXPECT_EQ(Refusal([&] { rng.NextDouble(2, 1); }), "Max must be larger than min");
    EXPECT_EQ(rng.NextUInt(), next) << "a refusal draws nothing";
    // Equal bounds are fine for doubles, though the integer version refuses them.
    EXPECT_EQ(rng.NextDouble(2, 2), 2);
    EXPECT_EQ(Refusal([] { House::RandomPoolRNG(7); }), "poolSize must be greater than 8");
    std::vector<uint8_t> nine(9);
    // Nine bytes are more than a pool of eight can supply.
    EXPECT_EQ(Refusal([&] { House::RandomPoolRNG(8).NextBytes(nine); }), "data Length must be less than poolSize");
}

TEST(Generators, OnlyTheStatelessOneTouchesTheSharedSource)
{
    Random::Seed(9);
    // A snapshot of the shared state. The seeded generators keep their own, so it must still match
    // after their draws.
    const Random::State before = Random::GetState();
    KivoRNG dice(1), same(1);
    House::KivoRNG house(1);
    EXPECT_EQ(dice.NextULong(), same.NextULong());
    EXPECT_NE(dice.NextULong(), KivoRNG(2).NextULong());
    house.NextInt();
    EXPECT_EQ(Random::GetState(), before);
    // Draws straight from the shared source and thereby moves it on.
    StatelessKivoRNG().NextDouble();
    EXPECT_NE(Random::GetState(), before);
}

TEST(RNGConfig, MakesWhatItNames)
{
    EXPECT_TRUE(dynamic_cast<PCGRNG*>(RNGConfig::Default().GetRNG().get()));
    // Without given seeds each configuration gets different ones, so two generators don't agree.
    EXPECT_NE(RNGConfig::Default().GetRNG()->NextULong(), RNGConfig::Default().GetRNG()->NextULong());

    RNGConfig pcg(RNGType::PCG);
    // Two 64-bit seeds serve as state and sequence, which leads back to the published numbers.
    pcg.SetSeed(uint64_t(42), uint64_t(54));
    EXPECT_EQ(pcg.GetRNG()->NextUInt(), published[0]);
    pcg.SetSeed(7);
    // A seed of a kind the generator doesn't support yields null instead of an exception.
    EXPECT_EQ(pcg.GetRNG(), nullptr);
    std::string error;
    EXPECT_FALSE(pcg.ValidateSeedMode(SeedMode::Int, error));
    EXPECT_EQ(error, "Selected RNG does not support seed mode | RNG: PCG | Seed Mode: Int");
    pcg.ValidateSeedMode(SeedMode::None, error);
    EXPECT_THAT(error, testing::EndsWith("Int")) << "the first text stays";

    RNGConfig unknown(RNGType(7));
    // IsValid doesn't promise a generator, so callers have to check the pointer from GetRNG as
    // well.
    EXPECT_TRUE(unknown.IsValid());
    EXPECT_EQ(unknown.GetRNG(), nullptr);

    RNGConfig twister(RNGType::MersenneTwister);
    twister.SetSeed({1, 2, 3});
    // Each call makes a new generator from the stored seeds, so both start at the same number.
    EXPECT_EQ(twister.GetRNG()->NextUInt(), twister.GetRNG()->NextUInt());
    twister.RandomizeSeeds();
    // The seed forms overlap after randomizing: the int seed equals the low 32 bits of the first
    // 64-bit seed and the first entry of the list.
    EXPECT_EQ(uint32_t(twister.IntSeed()), uint32_t(twister.UlongSeed1()));
    EXPECT_EQ(uint32_t(twister.IntSeed()), twister.UintsSeed().front());
}

TEST(RNGConfig, TheSeedOptionRepeatsTheDice)
{
    auto roll = [] {
        // Fixing anew before each roll restarts the source of seeds; otherwise the two would
        // differ as in the default case above.
        Seeds::Fix(5);
        return RNGConfig::Default().GetRNG()->NextULong();
    };
    EXPECT_EQ(roll(), roll());
    // The fixed seed is shared by the process and would carry over into later tests.
    Seeds::Release();
}

TEST(RNGUtil, DrawsNothingForAnEmptyList)
{
    PCGRNG rng(42, 54);
    // The fallback is returned without a draw, which the next line proves: the generator still
    // gives its first output.
    EXPECT_EQ(RNGUtil::GetElement(rng, std::vector<int>(), 8), 8);
    EXPECT_EQ(rng.NextUInt(), published[0]);
    EXPECT_EQ(RNGUtil::GetElement(rng, std::vector<int>{3}), 3);
}
