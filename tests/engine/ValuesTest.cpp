/*
 * Pins down the small value types: number texts, JSON, records, cultures, maths, colours and
 * decimals. Most tests are tables of an input and the exact result, so a changed rounding or
 * format shows up as a single failing row. The number texts come first because JSON builds on the
 * same rules for digits, grouping and exponents. Cultures are the exception to independent values:
 * the one that was set holds for the calls after it.
 */
#include "engine/base/Color.h"
#include "engine/base/Culture.h"
#include "engine/base/Decimal.h"
#include "engine/base/JsonRecord.h"
#include "engine/base/Maths.h"
#include "engine/base/NumberText.h"
#include "engine/base/Plane.h"
#include <cmath>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <random>

using testing::Eq;
using testing::Optional;

TEST(NumberTextTest, WritesFixedDigits)
{
    // Doubles get at most 15 significant digits, which turns 0.1 + 0.2 into 0.3. Exponents begin
    // at 1e15 and below 0.0001, and negative zero loses its sign.
    struct {
        double value;
        const char* text;
    } const doubles[] = {
        {0, "0"},
        {-0.0, "0"},
        {0.75, "0.75"},
        {-1.5, "-1.5"},
        {1e-5, "1E-05"},
        {0.0001, "0.0001"},
        {1.0 / 3, "0.333333333333333"},
        {123456789012345, "123456789012345"},
        {1e15, "1E+15"},
        {-2.5e-120, "-2.5E-120"},
        {100, "100"},
        {0.1 + 0.2, "0.3"},
        {NAN, "NaN"},
        {-INFINITY, "-Infinity"},
    };
    for (const auto& row : doubles) EXPECT_EQ(NumberText::Write(row.value), row.text);

    // Floats get 7 digits, so 12345678 is rounded and needs an exponent while 1234567 stays as it
    // is.
    struct {
        float value;
        const char* text;
    } const floats[] = {
        {0.1f, "0.1"}, {12345678, "1.234568E+07"}, {1234567, "1234567"}, {5.960464e-8f, "5.960464E-08"}, {1, "1"},
    };
    for (const auto& row : floats) EXPECT_EQ(NumberText::Write(row.value), row.text);
}

TEST(NumberTextTest, ExactTextsReadBackEqual)
{
    EXPECT_EQ(NumberText::WriteExact(0.1 + 0.2), "0.30000000000000004");
    // Exact means the shortest text that reads back as the same float, not all the digits of its
    // binary value.
    EXPECT_EQ(NumberText::WriteExact(0.1f), "0.1");
    EXPECT_EQ(NumberText::WriteExact(100000.0), "100000");
    std::mt19937_64 random(1);
    for (int i = 0; i < 20000; ++i) {
        // Random bits rather than random numbers reach all magnitudes, very small ones included.
        // Infinities are skipped, and so is NaN, which wouldn't equal itself. The fixed seed gives
        // the same values in each run.
        double value = std::bit_cast<double>(random());
        float single = std::bit_cast<float>(uint32_t(random()));
        if (std::isfinite(value)) EXPECT_EQ(NumberText::ReadDouble(NumberText::WriteExact(value)), value);
        if (std::isfinite(single)) {
            EXPECT_EQ(NumberText::ReadFloat(NumberText::WriteExact(single)), single);
            EXPECT_EQ(Json::Read(Json(single).Write()).To<float>(), single);
        }
    }
}

TEST(NumberTextTest, ReadsWhatPeopleWrite)
{
    // The two results are for reading without and with group commas. A comma behind the point or
    // at the start is refused either way. Numbers too large are refused, but those too small
    // become 0.
    struct {
        const char* text;
        std::optional<double> plain, grouped;
    } const rows[] = {
        {"0.75", 0.75, 0.75}, {" +2.5e1\t", 25, 25}, {"-.5", -0.5, -0.5}, {"5.", 5, 5},     {"1,234.5", {}, 1234.5},
        {"1.5,0", {}, {}},    {",5", {}, {}},        {"", {}, {}},        {"  ", {}, {}},   {".", {}, {}},
        {"1 2", {}, {}},      {"+-1", {}, {}},       {"- 1", {}, {}},     {"0x10", {}, {}}, {"nan", {}, {}},
        {"1e999", {}, {}},    {"-2e-999", 0, 0},     {"inf", {}, {}},     {"2e", {}, {}},   {"1E-05", 1e-5, 1e-5},
    };
    for (const auto& row : rows) {
        EXPECT_EQ(NumberText::ReadDouble(row.text), row.plain) << row.text;
        EXPECT_EQ(NumberText::ReadDouble(row.text, NumberText::Groups::Accepted), row.grouped) << row.text;
    }
    EXPECT_EQ(NumberText::ReadInteger(" -12 "), -12);
    EXPECT_EQ(NumberText::ReadInteger("+7"), 7);
    // The long number is one more than the largest 64-bit integer.
    for (const char* text : {"", "+-7", "1.0", "9223372036854775808", "x"})
        EXPECT_EQ(NumberText::ReadInteger(text), std::nullopt) << text;
}

TEST(JsonTest, KeepsOrderAndKinds)
{
    const char* text = R"({"z":1,"a":1.0,"m":[true,null,"é\n\"",-5],"e":{},"l":[],"big":1E+300})";
    Json json = Json::Read(text);
    // The same text comes back only if keys keep their order and 1 and 1.0 stay different kinds.
    EXPECT_EQ(json.Write(), text);
    EXPECT_TRUE(json["z"].As<int64_t>());
    EXPECT_FALSE(json["z"].As<double>());
    EXPECT_TRUE(json["a"].As<double>());
    // A missing key gives null, and looking further into that null gives null again, so deep
    // lookups need no checks on the way.
    EXPECT_TRUE(json["missing"]["deeper"].IsNull());

    Json built;
    built["list"].Add(1);
    built["list"].Add("x");
    EXPECT_EQ(built.Write(Json::Style::Indented), "{\n    \"list\": [\n        1,\n        \"x\"\n    ]\n}");
}

TEST(JsonTest, RefusesBrokenText)
{
    // The brackets of the closed text match, so it can be refused only for its depth of 300.
    std::string deep(300, '['), closed = deep + std::string(300, ']');
    for (std::string text : {"", "{", "{\"a\":1,}", "[1] x", "nul", "\"\xff\"", "'a'", closed.c_str()})
        EXPECT_THROW(Json::Read(text), JsonError) << text;
    EXPECT_EQ(Json::TryRead("{]"), std::nullopt);
    // For a repeated key the last value wins, but it stays in the place of the first.
    EXPECT_EQ(Json::Read(R"({"a":1,"b":2,"a":3})").Write(), R"({"a":3,"b":2})");
}

TEST(JsonTest, ConvertsLeniently)
{
    // Each row is read as four types, and an empty entry means that the conversion is refused.
    // Halves go to the even number: 2.5 becomes 2 and 3.5 becomes 4. 2147483648 is one too many
    // for an int but fits a float, while 1e300 is too large for both and still counts as true.
    struct {
        const char* json;
        std::optional<int> whole;
        std::optional<float> number;
        std::optional<bool> flag;
        std::optional<std::string> text;
    } const rows[] = {
        {"42", 42, 42, true, "42"},
        {"2.5", 2, 2.5f, true, "2.5"},
        {"3.5", 4, 3.5f, true, "3.5"},
        {"0.0", 0, 0, false, "0"},
        {"true", 1, 1, true, "True"},
        {R"("12")", 12, 12, {}, "12"},
        {R"("1,200.5")", {}, 1200.5f, {}, "1,200.5"},
        {R"(" TRUE ")", {}, {}, true, " TRUE "},
        {R"("1")", 1, 1, {}, "1"},
        {"2147483648", {}, 2147483648.0f, true, "2147483648"},
        {"1e300", {}, {}, true, "1E+300"},
        {"null", {}, {}, {}, {}},
        {"[1]", {}, {}, {}, {}},
    };
    for (const auto& row : rows) {
        Json value = Json::Read(row.json);
        EXPECT_EQ(value.To<int>(), row.whole) << row.json;
        EXPECT_EQ(value.To<float>(), row.number) << row.json;
        EXPECT_EQ(value.To<bool>(), row.flag) << row.json;
        EXPECT_EQ(value.To<std::string>(), row.text) << row.json;
    }
}

namespace {
enum class Kind { Free = 0, Gem = 7 };
struct Badge {
    std::string name = "none";
    // One list of keys and members serves both directions: the field passed in either writes the
    // member or reads into it. The order of the calls is the order in the JSON.
    void Fields(auto& field) { field("_name", name); }
};
struct Profile {
    bool isAdult = true;
    int64_t gems = 5;
    float rank = 0.1f;
    Kind kind = Kind::Free;
    std::vector<Badge> badges;
    std::optional<Badge> vip;
    void Fields(auto& field)
    {
        field("_adult", isAdult), field("_gems", gems), field("_rank", rank), field("_kind", kind);
        field("_badges", badges), field("_vip", vip);
    }
};
} // namespace

TEST(JsonTest, RecordsKeepOrderAndDefaults)
{
    Profile profile;
    profile.kind = Kind::Gem;
    profile.badges = {{"a"}, {"b"}};
    const char* text =
        R"({"_adult":true,"_gems":5,"_rank":0.1,"_kind":7,"_badges":[{"_name":"a"},{"_name":"b"}],"_vip":null})";
    EXPECT_EQ(JsonRecord::ToJson(profile).Write(), text);

    // Each entry tries one rule: an unreadable number keeps the default 5, an unknown key is
    // passed over, and an empty badge gets its default name. Members that aren't mentioned also
    // keep their defaults.
    auto read =
        JsonRecord::From<Profile>(Json::Read(R"({"_gems":"x","new":1,"_kind":7,"_badges":[{}],"_vip":{"_name":"v"}})"));
    ASSERT_TRUE(read);
    EXPECT_EQ(read->gems, 5);
    EXPECT_EQ(read->kind, Kind::Gem);
    ASSERT_EQ(read->badges.size(), 1u);
    EXPECT_EQ(read->badges[0].name, "none");
    EXPECT_EQ(read->vip->name, "v");
    // Only a value of the wrong kind as a whole gives no record.
    EXPECT_FALSE(JsonRecord::From<Profile>(Json::Read("[1]")));
}

TEST(CultureTest, FollowsTheDevice)
{
    // The Turkish capital of i keeps its dot. The long date takes its order from the given pattern
    // and only the month name from the culture, while the short date takes everything from the
    // culture.
    struct {
        const char *name, *language, *upper, *number, *date, *shortDate;
    } const rows[] = {
        {"en_US", "en", "TITI", "1,234,567", "March 05, 2024", "3/5/2024"},
        {"tr_TR", "tr", "TİTİ", "1.234.567", "Mart 05, 2024", "05.03.2024"},
        {"de_DE", "de", "TITI", "1.234.567", "März 05, 2024", "5.3.2024"},
    };
    for (const auto& row : rows) {
        Culture::Set(row.name);
        EXPECT_EQ(Culture::Language(), row.language);
        EXPECT_EQ(Culture::ToUpper("titi"), row.upper);
        EXPECT_EQ(Culture::Number(1234567.4), row.number);
        EXPECT_EQ(Culture::Date(DateTime(2024, 3, 5), "MMMM dd, yyyy"), row.date);
        EXPECT_EQ(Culture::ShortDate(DateTime(2024, 3, 5)), row.shortDate);
    }
    Culture::Set("fr_FR");
    // Comparing bytes would put the accented capital behind F, and small letters behind all
    // capitals.
    EXPECT_LT(Culture::Compare("Étienne", "Fabien"), 0);
    EXPECT_LT(Culture::Compare("anna", "Bert"), 0);
    // Two digits and the French decimal comma, but no grouping.
    EXPECT_EQ(Culture::PlainNumber(1234.5, 2), "1234,50");

    // An empty name takes the culture from the environment, and the C locale, which names no
    // language, counts as English.
    setenv("LC_ALL", "C", 1);
    Culture::Set("");
    EXPECT_EQ(Culture::Language(), "en");
    unsetenv("LC_ALL");
    Culture::Set("en_US");
    // A default date is the first day of year 1, padded to four digits.
    EXPECT_EQ(Culture::Date(DateTime(), "yyyy-MM-dd"), "0001-01-01");
}

TEST(MathsTest, RoundsAndWraps)
{
    // The lower limit is checked first: 5 is below 10 and gives 10, while 11 passes it and is then
    // above 0.
    EXPECT_EQ(Maths::Clamp(5, 10, 0), 10); // crossed limits
    EXPECT_EQ(Maths::Clamp(11, 10, 0), 0);
    EXPECT_EQ(Maths::RoundToEven(2.5), 2);
    EXPECT_EQ(Maths::RoundAwayFromZero(-2.5), -3);
    EXPECT_EQ(Maths::RoundDown(-0.5), -1);
    // The value doesn't fit an int, so the result stops at the largest one.
    EXPECT_EQ(Maths::RoundDown(1e20), std::numeric_limits<int>::max());
    EXPECT_EQ(Maths::Wrap(-1, 3), 2);
    // Adding 3 to so small a negative float rounds to 3 itself, which is outside the range and has
    // to become 0.
    EXPECT_EQ(Maths::Wrap(-1e-9f, 3), 0);
    EXPECT_FLOAT_EQ(Maths::Wrap(-1.5f, 3), 1.5f);
}

TEST(MathsTest, FollowArrivesWithoutSwinging)
{
    // The velocity is passed by reference and carries over from frame to frame, so it must live
    // outside the loop. In these two seconds x may neither step back nor pass 10.
    glm::vec3 place(0), velocity(0), target(10, 0, -4);
    float last = 0;
    for (int frame = 0; frame < 120; ++frame) {
        place = Maths::Follow(place, target, velocity, 0.1f, 1 / 60.0f);
        EXPECT_GE(place.x, last);
        EXPECT_LE(place.x, 10);
        last = place.x;
    }
    EXPECT_LT(glm::distance(place, target), 0.001f);

    float value = 0, speed = 0;
    value = Maths::Follow(value, 1.0f, speed, 0.1f, 1 / 60.0f);
    // Here x is 2 × (1 / 60) / 0.1 = 1 / 3, which gives 1 - 4 / 3 × 0.7165 = 0.0446.
    EXPECT_NEAR(value, 0.0446f, 0.001f); // 1 - (1 + x)e^-x with x = 2 × delta / smoothing
}

TEST(MathsTest, TurnsAndMeets)
{
    glm::vec3 forward = glm::normalize(glm::vec3(1, -2, 3));
    EXPECT_LT(glm::distance(Maths::LookRotation(forward) * glm::vec3(0, 0, 1), forward), 1e-5f);
    EXPECT_GT((Maths::LookRotation(forward) * glm::vec3(0, 1, 0)).y, 0);
    // Straight down runs along the up axis, so no sideways direction follows from the two; the
    // rotation must still meet its target.
    EXPECT_LT(glm::distance(Maths::LookRotation({0, -1, 0}) * glm::vec3(0, 0, 1), glm::vec3(0, -1, 0)), 1e-5f);

    glm::vec3 middle = Maths::BlendAlongArc({2, 0, 0}, {0, 0, 4}, 0.5f);
    // Length and direction blend apart: halfway between 2 and 4 is 3, where a straight blend would
    // be shorter.
    EXPECT_NEAR(glm::length(middle), 3, 1e-5f);
    EXPECT_NEAR(middle.x, middle.z, 1e-5f);
    // Opposite directions have no single arc between them, and a straight blend would pass through
    // zero.
    EXPECT_NEAR(glm::length(Maths::BlendAlongArc({1, 0, 0}, {-1, 0, 0}, 0.5f)), 1, 1e-5f);

    Ray down{{3, 10, 1}, {0, -1, 0}};
    // From a height of 10 down to 2. The normal is 5 long, which must not change the distance.
    EXPECT_EQ(Plane::Through({0, 2, 0}, {0, 5, 0}).Hit(down), 8);
    // This plane lies above the start of the ray, thus behind it.
    EXPECT_EQ(Plane::Through({0, 12, 0}, {0, 1, 0}).Hit(down), std::nullopt);
}

TEST(ColorTest, ReadsWritesAndTurns)
{
    struct {
        const char *text, *written;
    } const rows[] = {
        {"#32A7EC", "#32A7ECFF"}, {"#abc8", "#AABBCC88"}, {"red", "#FF0000FF"}, {"#01020304", "#01020304"}};
    for (const auto& row : rows) EXPECT_EQ(Color::WriteWithAlpha(Color::Read(row.text).value()), row.written);
    // The text with the minus has the right length, so each character must be checked to be a hex
    // digit.
    for (const char* text : {"", "#", "32A7EC", "#12345", "#GG0000", "#-12345", "nothing"})
        EXPECT_EQ(Color::Read(text), std::nullopt) << text;

    // The grey one has no hue, yet must come back unchanged.
    for (const char* text : {"#32A7EC", "#FF0000", "#00FF10", "#101010", "#FF00FE"}) {
        glm::vec4 color = Color::Read(text).value();
        EXPECT_TRUE(Color::IsSame(Color::FromHsv(Color::ToHsv(color)), color)) << text;
    }
    // Hues run from 0 to 1, and blue is at 240 of 360 degrees.
    EXPECT_FLOAT_EQ(Color::ToHsv({0, 0, 1, 1}).x, 2 / 3.0f);
}

TEST(DecimalTest, SharesComeOutAsOnPaper)
{
    // For 7 of 8 this is (1 - 0.875) × 100 = 12.5, and the whole number is 12. A cost above the
    // base gives a negative share, as with 3 of 2.
    auto percentOff = [](int cost, int base) { return ((Decimal(1) - Decimal(cost) / base) * 100).ToInteger(); };
    EXPECT_EQ(percentOff(7, 8), 12);  // 12.5
    EXPECT_EQ(percentOff(39, 40), 2); // 2.5, which binary sums miss
    EXPECT_EQ(percentOff(100, 150), 33);
    EXPECT_EQ(percentOff(3, 2), -50);
    // A double can't hold this number exactly, so the division has to work on all 64 bits.
    EXPECT_EQ((Decimal(UINT64_MAX) / UINT64_MAX).ToDouble(), 1.0);
    EXPECT_DOUBLE_EQ((Decimal(1) / 3).ToDouble(), 1 / 3.0);
    EXPECT_THROW(Decimal(1) / 0, std::domain_error);
}
