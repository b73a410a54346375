/*
 * Checks that a shared, a seeded and a secure source of random values keep their ranges and
 * spread, and which of them repeat. The fixture fixes the seeds at 7 before each test and releases
 * them afterwards, so the first two give the same numbers in each run. The secure bytes are
 * checked by their properties alone.
 */
#include "engine/base/Random.h"
#include "engine/base/SecureRandom.h"
#include "engine/base/SeededRandom.h"
#include "engine/base/Seeds.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <numeric>

namespace {
class RandomTest : public testing::Test {
protected:
    void SetUp() override { Seeds::Fix(7); }
    void TearDown() override { Seeds::Release(); }
};

std::vector<int> Shuffled()
{
    std::vector<int> list(20);
    std::iota(list.begin(), list.end(), 0);
    Shuffle(list);
    return list;
}
} // namespace

TEST_F(RandomTest, SharedSourceKeepsItsBounds)
{
    int drawn[3] = {};
    for (int i = 0; i < 30000; ++i) {
        // The upper end is left out: -1, 0 and 1 become the indices 0, 1 and 2, and a drawn 2
        // would write past the array.
        ++drawn[Random::Range(-1, 2) + 1];
        float value = Random::Range(-2.0f, 5.0f);
        EXPECT_TRUE(value >= -2 && value <= 5);
        EXPECT_LE(glm::length(Random::InCircle()), 1.0001f);
    }
    // The standard deviation is about 82 here, so 500 leaves room for chance but not for a skewed
    // range.
    for (int count : drawn) EXPECT_NEAR(count, 10000, 500);
    EXPECT_EQ(Random::Range(4, 4), 4);
    EXPECT_LT(Random::Range(INT_MIN, INT_MAX), INT_MAX);

    Random::State before = Random::GetState();
    // An empty list gives null without using up a number, so the state stays equal.
    EXPECT_EQ(Random::Element(std::vector<int*>()), nullptr);
    EXPECT_EQ(Random::GetState(), before);
    float next = Random::Share();
    Random::SetState(before);
    EXPECT_EQ(Random::Share(), next);
}

TEST_F(RandomTest, OneSeedRepeatsAllButTheSecureSource)
{
    auto draw = [] { return std::tuple(Random::Share(), Shuffled(), SeededRandom().Next(), Seeds::Next()); };
    auto first = draw();
    EXPECT_NE(draw(), first);
    Seeds::Fix(7);
    EXPECT_EQ(draw(), first);
    Seeds::Fix(8);
    EXPECT_NE(draw(), first);

    // A glint or a shuffled shop must not change the next battle.
    Seeds::Fix(7);
    Random::Share(), Shuffled(), Shuffled();
    EXPECT_EQ(Seeds::Next(), std::get<3>(first));
}

TEST_F(RandomTest, SeededSourceIsFair)
{
    SeededRandom random(5489);
    EXPECT_EQ(random.Next(), 3499211612u); // the published first number of this seed
    int drawn[6] = {};
    for (int i = 0; i < 60000; ++i) {
        ++drawn[random.Range(0, 6)];
        double share = random.Share();
        EXPECT_TRUE(share >= 0 && share < 1);
    }
    for (int count : drawn) EXPECT_NEAR(count, 10000, 500);
    EXPECT_THAT(Shuffled(), testing::WhenSorted(testing::ElementsAreArray([] {
                    std::vector<int> all(20);
                    std::iota(all.begin(), all.end(), 0);
                    return all;
                }())));
}

TEST_F(RandomTest, SecureBytesWithoutZero)
{
    std::vector<uint8_t> bytes(4096), others(4096);
    // Plain random bytes would hold about 16 zeros in 4096.
    SecureRandom::FillWithoutZero(bytes);
    SecureRandom::FillWithoutZero(others);
    EXPECT_THAT(bytes, testing::Each(testing::Ne(0)));
    EXPECT_NE(bytes, others);
}
