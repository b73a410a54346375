/*
 * Checks that preferences, flags, whole numbers and enumerations turn into the same text and back
 * whatever the locale, where a decimal comma or the Turkish i could change them. The fixture
 * clears the preferences before each test. Its helpers go around the cache: one decrypts what was
 * really stored, the other plants an encrypted text, and both call CachedPrefs::Init so that the
 * next Get has to read from storage.
 */
#include "Locales.h"
#include "core/settings/CachedPrefs.h"
#include "core/settings/Des56Bit.h"
#include "core/settings/GameEnums.h"
#include "core/values/BoolUtil.h"
#include "core/values/IntUtil.h"
#include "engine/base/Preferences.h"
#include <gmock/gmock.h>
#include <limits>

using testing::ElementsAre;

namespace {
// The values are single bits, so "A,B" can be combined to 3.
enum class Bits { A = 1, B = 2 };
enum class Small : uint8_t { One = 1 };

class ValueTextsTest : public UnderEachLocale {
protected:
    void SetUp() override
    {
        // Overriding SetUp replaces the one of the base class, so it has to be called by hand.
        UnderEachLocale::SetUp();
        CachedPrefs::DeleteAll();
    }

    // What is written in this run and read in the next.
    template <class T> void ExpectStoredAs(const T& value, std::string_view plain)
    {
        CachedPrefs::Set("key", value);
        EXPECT_EQ(Des56Bit::Decrypt(*Preferences::Get("key")), plain);
        // Without this the value would come from memory and the stored text would go unread.
        CachedPrefs::Init();
        EXPECT_EQ(CachedPrefs::Get("key", T()), value) << plain;
    }
    template <class T> T ReadStored(std::string_view plain, const T& otherwise)
    {
        Preferences::Set("key", Des56Bit::Encrypt(plain));
        CachedPrefs::Init();
        return CachedPrefs::Get("key", otherwise);
    }
};
} // namespace
// A specialisation has to stand outside the unnamed namespace and before its first use. The 1 is
// the number of the first name, so A is 1 and B is 2.
template <> inline constexpr auto EnumNames<Bits> = NamesInOrder<Bits>({"A", "B"}, 1);
template <> inline constexpr auto EnumNames<Small> = NamesInOrder<Small>({"One"}, 1);

EACH_LOCALE(ValueTextsTest);

TEST_P(ValueTextsTest, PreferencesComeBackInTheNextRun)
{
    ExpectStoredAs(true, "1");
    ExpectStoredAs(false, "0");
    // Written as a difference because 2147483648 alone doesn't fit an int and would make the
    // argument a wider type.
    ExpectStoredAs(-2147483647 - 1, "-2147483648");
    ExpectStoredAs(int64_t(638450000000000000), "638450000000000000");
    ExpectStoredAs(0.75f, "0.75");
    ExpectStoredAs(0.00001f, "1E-05");
    ExpectStoredAs(1234567.5, "1234567.5");
    ExpectStoredAs(-1e15, "-1E+15");
    ExpectStoredAs(std::string("İstanbul, ΣλΦ \n"), "İstanbul, ΣλΦ \n");
    // Lists are joined with Φ, while a single string may contain that letter, as the one above
    // does.
    ExpectStoredAs(std::vector<int>{3, 17}, "3Φ17");
    // The empty text in the middle survives as two separators in a row.
    ExpectStoredAs(std::vector<std::string>{"a", "", "ı"}, "aΦΦı");
    ExpectStoredAs(eAIDifficulty::beginner, "4");
}

TEST_P(ValueTextsTest, PreferencesReadTheirDefaultForWhatIsBroken)
{
    EXPECT_TRUE(ReadStored("TRUE", false));
    EXPECT_TRUE(ReadStored("yes", true));
    EXPECT_EQ(ReadStored(" +7 ", 1), 7);
    // One more than the largest int gives the default, while the same text is read in full as an
    // int64_t.
    EXPECT_EQ(ReadStored("2147483648", 1), 1);
    EXPECT_EQ(ReadStored("2147483648", int64_t(1)), 2147483648);
    // A comma is refused even where the locale writes decimals with it.
    EXPECT_EQ(ReadStored("0,75", 2.0f), 2.0f);
    EXPECT_EQ(ReadStored("1,000", 2.0), 2.0);
    // A broken element becomes 0 instead of spoiling the list, and the last separator opens one
    // more, empty element.
    EXPECT_THAT(ReadStored("5ΦxΦ", std::vector<int>()), ElementsAre(5, 0, 0));
    EXPECT_THAT(ReadStored("", std::vector<std::string>{"x"}), ElementsAre("x"));

    for (const char* medium : {"1", "medium", "MEDIUM", " Medium "})
        EXPECT_EQ(ReadStored(medium, eAIDifficulty::hard), eAIDifficulty::medium) << medium;
    // A number without a name is kept as it is; only unreadable text gives the default.
    EXPECT_EQ(ReadStored("7", eAIDifficulty::hard), eAIDifficulty(7));
    EXPECT_EQ(ReadStored("x", eAIDifficulty::hard), eAIDifficulty::hard);
}

TEST_P(ValueTextsTest, Flags)
{
    struct {
        const char* text;
        std::optional<bool> flag;
    } const rows[] = {{"1", true}, {"0", false}, {"TRUE", true}, {" false ", false}, {"tRuE\t", true},
                      {"", {}},    {"yes", {}},  {"2", {}},      {" 1", {}}};
    for (const auto& row : rows) {
        // Starts as true to show that a failed TryParse sets the flag to false, while Parse
        // returns the default it was given.
        bool flag = true;
        EXPECT_EQ(BoolUtil::TryParse(row.text, flag), row.flag.has_value()) << row.text;
        EXPECT_EQ(flag, row.flag.value_or(false)) << row.text;
        EXPECT_EQ(BoolUtil::Parse(row.text, true), row.flag.value_or(true)) << row.text;
    }
    // Zero characters are trimmed like blanks. The length is needed because a plain C string would
    // end at the first of them.
    EXPECT_TRUE(BoolUtil::Parse(std::string_view("\0 true\0", 7)));
}

TEST_P(ValueTextsTest, WholeNumbers)
{
    for (int number : {0, 399, 400, -199, -200, 1234567, std::numeric_limits<int>::min()}) {
        std::string text = IntUtil::ToString(number);
        EXPECT_EQ(text, std::to_string(number));
        EXPECT_EQ(IntUtil::ParseInt(text, 5), number);
    }
    // Each is refused whole: no leading part such as the 1 of "1.5" is used.
    for (const char* broken : {"", " ", "1.5", "2147483648", "1 2", "+-1", "1,000", "0x1"})
        EXPECT_EQ(IntUtil::ParseInt(broken, 5), 5) << broken;
    EXPECT_EQ(IntUtil::ParseInt("\t-12 "), -12);
    EXPECT_EQ(IntUtil::ToJoinedString(", ", std::vector{1, -2}), "1, -2");
}

TEST_P(ValueTextsTest, Enumerations)
{
    struct {
        const char* text;
        std::optional<int> number;
    } const rows[] = {{"a", 1},  {" B ", 2}, {"A,B", 3}, {"A , b", 3}, {"3", 3},    {"-1", -1},
                      {"+2", 2}, {"A,", {}}, {"", {}},   {"C", {}},    {"+-2", {}}, {"4294967297", {}}};
    // Names joined by commas are combined bit by bit, 1 | 2 = 3. A failed TryParse leaves 0, while
    // Parse gives its default B, which is 2. 4294967297 is 2^32 + 1 and must not wrap round to 1.
    for (const auto& row : rows) {
        Bits bits = Bits::B;
        EXPECT_EQ(EnumUtil::TryParse(row.text, bits), row.number.has_value()) << row.text;
        EXPECT_EQ(int(bits), row.number.value_or(0)) << row.text;
        EXPECT_EQ(EnumUtil::Parse(row.text, Bits::B), Bits(row.number.value_or(2))) << row.text;
    }
    // 256 doesn't fit the eight bits of Small and ends as 0.
    EXPECT_EQ(EnumUtil::Parse<Small>("256"), Small(0));
    // Bits(3) has no name of its own, so its number is written.
    EXPECT_EQ(EnumUtil::ToString(Bits::A) + EnumUtil::ToString(Bits(3)), "A3");
    // The capital I is no Turkish letter in a name.
    EXPECT_EQ(EnumUtil::Parse<FilterMap>("iap"), FilterMap::IAP);
    EXPECT_EQ(EnumUtil::Parse<eMaxTroops>("UNLIMITED", eMaxTroops::Max15), eMaxTroops::Unlimited);

    using enum eAIDifficulty;
    // The order matters to ElementsAre: beginner comes last, as its number is 4.
    EXPECT_THAT(EnumUtil::GetValues<eAIDifficulty>(), ElementsAre(easy, medium, hard, expert, beginner));
}
