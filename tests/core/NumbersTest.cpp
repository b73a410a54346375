/*
 * Checks the arithmetic behind ranges, lists of numbers, vectors and colors, with results small
 * enough to work out by hand. Most tests pair a usual case with the edges: reversed or empty
 * ranges, ties, overflow, values that are not numbers and texts that are not colors. Where two
 * helpers look alike but treat the same input differently, both are called side by side. Colors
 * are vectors of red, green, blue and alpha from 0 to 1.
 */
#include "core/values/ColorUtil.h"
#include "core/values/MathUtil.h"
#include "core/values/ToolsColor.h"
#include "core/values/VectorUtil.h"
#include <cmath>
#include <gmock/gmock.h>
#include <limits>
#include <stdexcept>

using Qel::Extensions::ExtensionsColor;
using testing::ElementsAre;
using testing::FloatEq;

namespace {
void ExpectNear(const glm::vec4& color, const glm::vec4& expected)
{
    // Allows for rounding, as a hue such as 1/6 has no exact float.
    EXPECT_LT(glm::length(color - expected), 1e-5f) << ColorUtil::GetHexString(color);
}
} // namespace

TEST(MathUtilTest, Ranges)
{
    EXPECT_EQ(MathUtil::Normalize(5, 0, 10, 100, 200, false), 150);
    // The last argument decides whether the result is held within the target range: 15 of 0 to 10
    // gives 1 here and 1.5 on the next line, where the range starts at 0.
    EXPECT_EQ(MathUtil::Normalize(15, 0, 10, true), 1);
    EXPECT_EQ(MathUtil::Normalize(15, 10, false), 1.5f);
    EXPECT_TRUE(MathUtil::IsBetween(2, 2, 5, true));
    EXPECT_FALSE(MathUtil::IsBetween(2, 2, 5, false));
    // The bounds may come in either order.
    EXPECT_TRUE(MathUtil::IsBetween(3, 5, 2, false));
    // The result takes the sign of the divisor, unlike the % operator, which gives -1.
    EXPECT_EQ(MathUtil::Modulo(-1, 3), 2);
    EXPECT_EQ(MathUtil::Modulo(-1.0f, 3.0f), 2);
    // The % operator is undefined for this pair, because the quotient does not fit an int.
    EXPECT_EQ(MathUtil::Modulo(std::numeric_limits<int>::min(), -1), 0);
    EXPECT_THROW(MathUtil::Modulo(1, 0), std::domain_error);
    // 1.25 is 2.5 steps of 0.5; halves go away from zero, to 3 steps, and likewise for the
    // negative number.
    EXPECT_EQ(MathUtil::RoundToNearest(1.25f, 0.5f), 1.5f);
    EXPECT_EQ(MathUtil::RoundToNearest(-1.25f, 0.5f), -1.5f);
    EXPECT_EQ(MathUtil::RoundToNearest(1.25f, 0.5f, 0.75f), 1.75f);
    EXPECT_GT(MathUtil::Clamp01Exclusive(0), 0);
    EXPECT_LT(MathUtil::Clamp01Exclusive(1), 1);
    EXPECT_FALSE(MathUtil::IsReal(NAN));
}

TEST(MathUtilTest, FiguresOfLists)
{
    const std::vector<float> numbers = {2, 4, 4, 4, 5, 5, 7, 9}, none;
    int index, high;
    EXPECT_EQ(MathUtil::Sum(numbers, 1, 3), 12);
    // An end beyond the list is cut to it, leaving 7 + 9.
    EXPECT_EQ(MathUtil::Sum(numbers, 6, 100), 16);
    EXPECT_EQ(MathUtil::Average(numbers), 5);
    EXPECT_EQ(MathUtil::Average(numbers, 8), 0);
    // These are squares of the distances from the mean of 5: 9 + 1 + 1 + 1 + 0 + 0 + 4 + 16 = 32.
    EXPECT_EQ(MathUtil::SumOfSquares(numbers), 32);
    // Divides by one less than the count: the root of 32 / 7. A single number, as on the next
    // line, gives 0 instead of a division by zero.
    EXPECT_NEAR(MathUtil::CalculateStandardDeviation(numbers), 2.138f, 0.001f);
    EXPECT_EQ(MathUtil::CalculateStandardDeviation(numbers, 7), 0);
    EXPECT_EQ(MathUtil::Average(std::vector{1, 2}), 1.5f);
    EXPECT_EQ(MathUtil::SumOfSquares(std::vector{1, 3}), 2);
    // A sum of ints wraps round on overflow.
    EXPECT_EQ(MathUtil::Sum(std::vector{std::numeric_limits<int>::max(), 1}), std::numeric_limits<int>::min());

    EXPECT_EQ(MathUtil::Max(std::vector<float>{1, 3, 3}, index), 3);
    // Of equal maxima the last one is reported.
    EXPECT_EQ(index, 2);
    EXPECT_EQ(MathUtil::Max(numbers, index, 1, 3), 4);
    EXPECT_EQ(index, 3);
    EXPECT_EQ(MathUtil::Max(none, index), 0);
    // A start past the end gives minus infinity and index -1, whereas an empty list gives 0.
    EXPECT_EQ(MathUtil::Max(numbers, index, 8), -INFINITY);
    EXPECT_EQ(index, -1);
    EXPECT_EQ(MathUtil::MedianSum(std::vector<float>{1, 1, 1, 1}, index), 1);
    EXPECT_EQ(index, 1);
    EXPECT_EQ(MathUtil::MedianSum(std::vector<float>{-3, 1}, index), 0);
    EXPECT_EQ(index, -1);

    // Counts from the first to the last number above the limit, indices 1 to 3, including the 0.2
    // between them that is below it. The next line checks both indices in one figure.
    EXPECT_EQ(MathUtil::AboveRange(std::vector{0.1f, 0.5f, 0.2f, 0.6f}, 0.4f, index, high), 3);
    EXPECT_EQ(index * 10 + high, 13);
    EXPECT_EQ(MathUtil::AboveRange(std::vector{0.1f}, 0.9f, index, high), 0);
    // With no number above the limit both indices are -1.
    EXPECT_EQ(index + high, -2);
}

TEST(MathUtilTest, SumsAreBroughtToTheTarget)
{
    struct {
        std::vector<float> list;
        float sum;
        // A list of zeros has no proportions to keep, so the target is shared out evenly;
        // otherwise all numbers are scaled by one factor, here 2 / 4. A negative target gives
        // zeros, and an empty list stays empty.
        std::vector<float> result;
    } rows[] = {{{0, 0, 0}, 3, {1, 1, 1}}, {{1, 3}, 2, {0.5f, 1.5f}}, {{1, 3}, -1, {0, 0}}, {{}, 1, {}}};
    for (auto& row : rows) {
        MathUtil::NormalizeSum(row.list, row.sum);
        EXPECT_EQ(row.list, row.result);
    }
    std::vector<float> part = {1, 1, 3, 1};
    // Only the elements at 1 and 2 take part: 1 + 3 = 4 is doubled to 8 and the others stay.
    MathUtil::NormalizeSum(part, 8, 1, 2);
    EXPECT_THAT(part, ElementsAre(1, 2, 6, 1));
}

TEST(VectorUtilTest, TurnsAndSpheres)
{
    EXPECT_EQ(VectorUtil::SafeVector(glm::vec2(NAN, 2)), glm::vec2(0, 2));
    EXPECT_EQ(VectorUtil::ZXY({1, 2, 3}), glm::vec3(3, 1, 2));
    EXPECT_EQ(VectorUtil::X_Y({1, 2}, 3), glm::vec3(1, 3, 2));
    EXPECT_LT(glm::distance(VectorUtil::Rotate({1, 0}, 90), glm::vec2(0, 1)), 1e-6f);
    float radius, theta, phi;
    // Angles are in degrees; going there and back must return the same three figures.
    VectorUtil::InverseSpherical(VectorUtil::Spherical(2, 60, 30), radius, theta, phi);
    EXPECT_NEAR(radius, 2, 1e-4f);
    EXPECT_NEAR(theta, 60, 1e-3f);
    EXPECT_NEAR(phi, 30, 1e-3f);
}

TEST(ColorsTest, FromAndToTexts)
{
    glm::vec4 orange(1, 0.5f, 0, 1);
    EXPECT_EQ(ToolsColor::ColorToHex_24bit(orange), "FF7F00"); // cut off
    EXPECT_EQ(ColorUtil::GetHexString(orange), "#FF8000");     // rounded
    EXPECT_EQ(ToolsColor::ColorToHex_24bit(glm::u8vec4(78, 121, 181, 0)), "4E79B5");
    EXPECT_EQ(ToolsColor::ColorToHex_24bit(ExtensionsColor::HexToColor("4e79b5ff")), "4E79B5");
    // The last two have six characters and would pass a lenient number parser, which accepts a
    // sign or a leading space. One reader throws on all of these, the other returns white.
    for (const char* broken : {"", "#FF0000", "FF00", "GG0000", "-12345", " 12345"}) {
        EXPECT_THROW(ExtensionsColor::HexToColor(broken), std::invalid_argument) << broken;
        EXPECT_EQ(ToolsColor::HexToColor_24bit(broken), glm::vec4(1)) << broken;
    }
    EXPECT_EQ(ColorUtil::FromHexString("#FF0000", 0.75f), glm::vec4(1, 0, 0, 0.75f));
    EXPECT_EQ(ColorUtil::FromHexString("a word"), glm::vec4(0));
}

TEST(ColorsTest, FromHueSaturationAndBrightness)
{
    for (int sector = 0; sector <= 6; ++sector) {
        int corners[] = {0xFF0000, 0xFFFF00, 0x00FF00, 0x00FFFF, 0x0000FF, 0xFF00FF, 0xFF0000};
        // A channel is either FF or 00, so its lowest bit is already the 1 or 0 expected.
        glm::vec4 expected(corners[sector] >> 16 & 1, corners[sector] >> 8 & 1, corners[sector] & 1, 1);
        ExpectNear(ToolsColor::HsbToColor(float(sector) / 6, 1, 1), expected);
    }
    ExpectNear(ToolsColor::HsbToColor(0.5f, 0, 0.4f, 0.5f), {0.4f, 0.4f, 0.4f, 0.5f});
    // A hue above 1 is not wrapped round but gives black.
    ExpectNear(ToolsColor::HsbToColor(1.2f, 1, 1), {0, 0, 0, 1});
    EXPECT_EQ(ToolsColor::ColorToHex_24bit(ExtensionsColor::GetColorTemperature(-1)), "1E419B");
    EXPECT_EQ(ExtensionsColor::GetColorTemperature(0), glm::vec4(1));
    EXPECT_EQ(ToolsColor::ColorToHex_24bit(ExtensionsColor::GetColorTemperature(3)), "EE1C25");
}

TEST(ColorsTest, ChannelsByStrength)
{
    EXPECT_EQ(ColorUtil::GetMiddleComponent({0.2f, 0.9f, 0.5f, 1}), 0.5f);
    EXPECT_EQ(ColorUtil::SetMiddleComponent({0.2f, 0.9f, 0.5f, 1}, 0), glm::vec4(0.2f, 0.9f, 0, 1));
    // Of two equal minima only the first channel is changed.
    EXPECT_EQ(ColorUtil::SetMinComponent({0.3f, 0.3f, 0.8f, 1}, 0), glm::vec4(0, 0.3f, 0.8f, 1));
    // Mixes with opaque black, so alpha rises from 0 to 0.5 while the other channels are halved.
    ExpectNear(ColorUtil::Darken({1, 0.5f, 0, 0}, 0.5f), {0.5f, 0.25f, 0, 0.5f});
}

TEST(ColorsTest, WritingOnDarkPanelsIsLightEnough)
{
    const auto shown = [](const char* color) {
        return ColorUtil::GetHexString(ColorUtil::Readable(ColorUtil::FromHexString(color)));
    };
    EXPECT_EQ(shown("#F44747"), "#F44747"); // it is
    EXPECT_EQ(shown("#444444"), "#858585");
    // All channels grow by the same factor of about 1.43, which keeps the hue.
    EXPECT_EQ(shown("#7A553F"), "#AF7A5A"); // still brown
    EXPECT_EQ(shown("#000000"), "#858585");
    // Blue is already full and cannot grow, so red and green are raised instead.
    EXPECT_EQ(shown("#0000FF"), "#7575FF");
}

TEST(ColorsTest, WritingOnPaperIsDarkEnough)
{
    const auto shown = [](const char* color) {
        return ColorUtil::GetHexString(ColorUtil::ReadableOnPaper(ColorUtil::FromHexString(color)));
    };
    EXPECT_EQ(shown("#2371C9"), "#2371C9"); // it is
    // Here the channels shrink by one factor, about 0.54.
    EXPECT_EQ(shown("#FDDC56"), "#89772F"); // still yellow
}
