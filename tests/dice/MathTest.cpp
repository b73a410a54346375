/*
 * Tests the numeric helpers of the dice code: rounding and clamping, sums and statistics, line
 * fitting, single bits and percentages. The cases sit mostly at the edges, such as halves, NaN,
 * empty totals and lists of unequal length, where a plausible rewrite would change the result.
 */
#include "dice/util/BitwiseUtil.h"
#include "dice/util/SimpleLinearRegression.h"
#include "dice/util/StringUtil.h"
#include "engine/base/Culture.h"
#include <gmock/gmock.h>

using namespace Qel::Dice::Utility;
using testing::ElementsAre;

TEST(DiceMath, RoundsAndClamps)
{
    constexpr double smallest = std::numeric_limits<double>::denorm_min();
    EXPECT_EQ(MathUtil::Increment(0), smallest);
    // One step up from the smallest negative number is negative zero, which only the sign bit
    // reveals.
    EXPECT_TRUE(std::signbit(MathUtil::Increment(-smallest)));
    EXPECT_TRUE(std::isnan(MathUtil::Increment(NAN)));
    EXPECT_EQ(MathUtil::Increment(-INFINITY), -INFINITY);
    // Just below 1 neighbouring doubles lie 2^-53 apart.
    EXPECT_EQ(MathUtil::Decrement(1), 1 - 0x1p-53);
    EXPECT_EQ(MathUtil::Clamp01Exclusive(1.5), 1 - 0x1p-53);
    EXPECT_EQ(MathUtil::Clamp01Exclusive(-2), smallest);
    EXPECT_TRUE(std::isnan(MathUtil::Clamp01(NAN)));

    EXPECT_EQ(MathUtil::RoundToNearest(7.5, 5), 10);
    // The third argument shifts the grid: steps of 5 from 1 give 11 and 16, and 12 is nearer to
    // 11.
    EXPECT_EQ(MathUtil::RoundToNearest(12, 5, 1), 11);
    EXPECT_EQ(MathUtil::RoundToNearest(0.125, 0.25), 0.25);
    // Halves go to the even neighbour, unlike in RoundToNearest, where half a step above zero goes
    // up to 0.25.
    for (auto [value, rounded] : {std::pair(0.5, 0), {1.5, 2}, {2.5, 2}, {-1.5, -2}})
        EXPECT_EQ(MathUtil::RoundToInt(value), rounded) << value;
    EXPECT_EQ(MathUtil::CeilToInt(1.2), 2);
    EXPECT_EQ(MathUtil::FloorToInt(-1.2), -2);
    // (15 - 10) / (20 - 10) is 0.5, and half of the range 0 to 4 is 2.
    EXPECT_EQ(MathUtil::Normalize(15, 10, 20, 0, 4), 2);
    EXPECT_EQ(MathUtil::Normalize(30, 10, 20), 2);
    // Here 10 is the maximum and true asks for clamping: 30 / 10 = 3 is cut to 1.
    EXPECT_EQ(MathUtil::Normalize(30, 10, true), 1);
    EXPECT_EQ(MathUtil::Lerp(2, 4, 3, true), 4);
}

TEST(DiceMath, SumsUpLists)
{
    const std::vector<double> numbers{1, 2, 3, 4};
    EXPECT_EQ(MathUtil::SumAsDouble(numbers, 1, 2), 5);
    EXPECT_EQ(MathUtil::SumAsDouble(numbers, 1), 9);
    EXPECT_EQ(MathUtil::Median(numbers), 2.5);
    EXPECT_EQ(MathUtil::Median(std::vector<int>{5}), 5);
    // The mean is 5 and the squared deviations add up to 32. Division is by n - 1 = 7, so a single
    // value gives 0 / 0, NaN.
    EXPECT_DOUBLE_EQ(MathUtil::StandardDeviation(std::vector<uint8_t>{2, 4, 4, 4, 5, 5, 7, 9}), std::sqrt(32 / 7.0));
    EXPECT_TRUE(std::isnan(MathUtil::StandardDeviation(std::vector<int>{3})));
    int index;
    EXPECT_EQ(MathUtil::Max(std::vector<double>{1, 3, 3}, index), 3);
    // Of equal maxima the first one counts.
    EXPECT_EQ(index, 1);

    struct Case {
        std::vector<double> values;
        double sum;
        std::vector<double> scaled;
    };
    // Scaling is by 8 / 4 = 2 in the first case. A total of zero can't be scaled, so the sum is
    // shared equally. Each case is copied because the list is changed in place.
    for (Case list : {Case{{1, 1, 2}, 8, {2, 2, 4}}, Case{{0, 0}, 1, {0.5, 0.5}}, Case{{1, 2}, 0, {0, 0}}}) {
        MathUtil::NormalizeSum(list.values, list.sum);
        EXPECT_EQ(list.values, list.scaled);
    }
}

TEST(DiceMath, FitsALine)
{
    auto line = SimpleLinearRegression::GetEquation(std::vector<double>{1, 2, 3}, std::vector<double>{2, 4, 6});
    EXPECT_EQ(line.ToString(), "y = 2x + 0");
    // Solves for x: 5 = 2x + 0 gives 2.5.
    EXPECT_EQ(line.EvaluateX(5), 2.5);
    const std::vector<int> x{50000, 60000, 90000}, y{70000, 80000, 110000};
    // Products such as 60000 * 80000 exceed a 32-bit int.
    EXPECT_NEAR(SimpleLinearRegression::GetSlope(x, y), 1, 1e-12) << "large numbers don't overflow";
    // With lists of unequal length GetSlope returns 0, but GetEquation throws.
    EXPECT_EQ(SimpleLinearRegression::GetSlope(x, std::vector<int>{1}), 0);
    EXPECT_THROW(SimpleLinearRegression::GetEquation(x, std::vector<int>{1}), std::invalid_argument);
}

TEST(DiceMath, ReachesSingleBits)
{
    std::vector<uint8_t> bytes{0, 0};
    // Bits count from the lowest of the first byte and the end is excluded: 4 to 7 give 0xf0, 8 to
    // 11 give 0x0f.
    BitwiseUtil::SetBitRange(bytes, true, 4, 12);
    EXPECT_THAT(bytes, ElementsAre(0xf0, 0x0f));
    EXPECT_TRUE(BitwiseUtil::GetBit(bytes, 11));
    EXPECT_FALSE(BitwiseUtil::GetBit(bytes, 1, 4));
    BitwiseUtil::InvertBitRange(bytes, 0, 12);
    BitwiseUtil::SetBit(bytes, 1, 3, true);
    EXPECT_THAT(bytes, ElementsAre(0x0f, 0x08));
    // Reading past the byte gives false, while writing past the list throws.
    EXPECT_FALSE(BitwiseUtil::GetBit(uint8_t(0xff), 8));
    EXPECT_THROW(BitwiseUtil::SetBit(bytes, 16, true), std::out_of_range);
}

TEST(DiceMath, WritesPercentages)
{
    Culture::Set("en_US");
    EXPECT_EQ(StringUtil::ToPercentString(0.5), "50%");
    EXPECT_EQ(StringUtil::ToPercentString(0.125, 1), "12.5%");
    EXPECT_EQ(StringUtil::ToPercentString(1, 0), "100%");
    Culture::Set("de_DE");
    // Unneeded decimals are dropped, and the culture decides between point and comma.
    EXPECT_EQ(StringUtil::ToPercentString(0.125), "12,5%");
    // The culture is shared, so it is reset for later tests.
    Culture::Set("");
}
