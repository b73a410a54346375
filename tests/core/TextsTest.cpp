/*
 * Checks comparing, measuring, splitting and formatting of texts. The TEST_P cases run once under
 * each locale of the shared fixture and must give the same results in all of them; the plain tests
 * that depend on a culture set it themselves. Many expectations hold for UTF-16 units, although
 * the texts are UTF-8, so characters outside the basic plane count double.
 */
#include "Locales.h"
#include "core/settings/GameEnums.h"
#include "core/values/ExtensionsString.h"
#include "core/values/StringUtil.h"
#include "core/values/ToolsFormat.h"
#include "core/values/ToolsString.h"
#include "engine/base/Json.h"
#include "engine/text/Literal.h"
#include <gmock/gmock.h>

using Qel::Extensions::ExtensionsString;
using testing::ElementsAre;
using testing::IsEmpty;

using TextsTest = UnderEachLocale;
EACH_LOCALE(TextsTest);

TEST_P(TextsTest, ComparisonsIgnoreTheDevicesLanguage)
{
    // Letters are compared one by one, without the Turkish rules: dotless ı doesn't equal I, and ß
    // isn't spread out to SS. A broken byte equals itself.
    struct {
        const char *a, *b;
        bool isEqual;
    } const rows[] = {{"Abc", "aBC", true}, {"title", "TITLE", true}, {"ÄÖσ", "äöΣ", true}, {"a", "ab", false},
                      {"ı", "I", false},    {"İ", "i", false},        {"ß", "SS", false},   {"\xC3", "\xC3", true}};
    for (const auto& row : rows) EXPECT_EQ(StringUtil::IsEqualIgnoreCase(row.a, row.b), row.isEqual) << row.a;
    EXPECT_TRUE(StringUtil::ContainsIgnoreCase("Kırmızı FIELD", "field"));
    EXPECT_TRUE(StringUtil::ContainsIgnoreCase("a", ""));
    EXPECT_FALSE(StringUtil::ContainsIgnoreCase("ab", "abc"));
    EXPECT_EQ(StringUtil::ToUpper("fe80::i1") + StringUtil::ToLower("IÄ\xFF"), "FE80::I1iä\xFF");
}

TEST_P(TextsTest, PercentsNeverRoundToNoneOrAll)
{
    // Only a full share shows 100% and only none shows 0%: 0.996 stays at 99 and 0.001 is lifted
    // to 1. Shares outside the range are held at its ends.
    struct {
        float share;
        const char* text;
    } const rows[] = {{0.001f, "1%"}, {0.996f, "99%"}, {1, "100%"},  {7, "100%"},
                      {-0.5f, "0%"},  {0.125f, "12%"}, {0.5f, "50%"}};
    for (const auto& row : rows) EXPECT_EQ(StringUtil::ToPercentString(row.share), row.text);
}

TEST_P(TextsTest, Clocks)
{
    // The short form drops the hours while they are zero. In the fine form the minutes run on past
    // 60, and the last pair is the fraction times 99, cut off: 0.5 gives 49 and 0.9 gives 89.
    struct {
        float seconds;
        const char *short_, *long_, *fine;
    } const rows[] = {{59.9f, "00:59", "00:00:59", "00:59:89"},         {61.5f, "01:01", "00:01:01", "01:01:49"},
                      {3600, "01:00:00", "01:00:00", "60:00:00"},       {3725, "01:02:05", "01:02:05", "62:05:00"},
                      {360000, "100:00:00", "100:00:00", "6000:00:00"}, {-1, "-01:-01", "-01:-01:-01", "-1:59:00"}};
    for (const auto& row : rows) {
        EXPECT_EQ(ToolsString::SecondsToTimeString(row.seconds, true), row.short_);
        EXPECT_EQ(ToolsString::SecondsToTimeString(row.seconds, false), row.long_);
        EXPECT_EQ(ToolsFormat::FormatTime(row.seconds), row.fine);
    }
    // Zeros are put before the sign until the width is reached, and longer numbers aren't cut.
    EXPECT_EQ(ToolsFormat::MakeDigits(-5, 4) + ToolsFormat::MakeDigits(12345, 4), "00-512345");
}

TEST(StringUtilTest, LengthsCountUtf16Units)
{
    // The emoji takes two units, the other three characters one each: 1 + 1 + 1 + 2 = 5.
    EXPECT_EQ(StringUtil::Length("aä日😀"), 5);
    EXPECT_THAT(StringUtil::Split("abcdefg", 3), ElementsAre("abc", "def", "g"));
    // A pair is never torn apart, so the first piece ends after one unit.
    EXPECT_THAT(StringUtil::Split("a😀b", 2), ElementsAre("a", "😀", "b"));
    EXPECT_THAT(StringUtil::Split("abc", 0), IsEmpty());
    EXPECT_EQ(StringUtil::GetWordCount("  two \u00A0 words "), 2);
    // The sun is a single unit and stays; the face is a pair and goes.
    EXPECT_EQ(ToolsString::FilterOutEmoji("a😀b☀"), "ab☀");
}

TEST(StringUtilTest, SpacesAndUnderscores)
{
    EXPECT_EQ(StringUtil::Trim("\u3000\t a b\u00A0"), "a b");
    EXPECT_EQ(StringUtil::WithoutAllWhiteSpace(" a\u2003b\n"), "ab");
    // A run of blanks shrinks to its first character, here the tab.
    EXPECT_EQ(StringUtil::WithoutMultiWhiteSpace("a\t  b c"), "a\tb c");
    EXPECT_EQ(StringUtil::CleanUnderscores("__a___b_"), "a_b");
    // Longer runs don't shrink to a single underscore: five leave two.
    EXPECT_EQ(StringUtil::CleanUnderscores("a_____b"), "a__b");
    EXPECT_EQ(StringUtil::CleanUnderscores("___"), "");
    EXPECT_EQ(StringUtil::AddSpaces("playerName", false), "player Name");
    EXPECT_EQ(StringUtil::AddSpaces("HTMLParser", false), "HTMLParser");
    // With true, a run of capitals is parted from the word that follows it; with false it stays
    // joined.
    EXPECT_EQ(StringUtil::AddSpaces("HTMLParserUI", true), "HTML Parser UI");
}

TEST(StringUtilTest, IdentifiersBecomeWords)
{
    Culture::Set("en_US");
    struct {
        const char *identifier, *words;
    } const rows[] = {
        {"playerName", "Player Name"}, {"_big__world", "Big World"}, {"HTMLParser", "Html Parser"}, {"", ""}};
    for (const auto& row : rows) EXPECT_EQ(StringUtil::ToDisplayString(row.identifier), row.words);
    EXPECT_EQ(StringUtil::ToDisplayString(eGameMode::CapitalConquest), "Capital Conquest");

    // A letter after a digit starts a word again, one after an apostrophe doesn't.
    EXPECT_EQ(StringUtil::ToTitleCase("don't SHOUT, élan 3rd iPAD", false), "Don't SHOUT, Élan 3Rd Ipad");
    EXPECT_EQ(StringUtil::ToCamelCase("hello BIG world") + StringUtil::ToCamelCase("  "), "helloBigWorld");
    // These two keep the case of the first letter, while the function above lowers it.
    for (auto camel : {ExtensionsString::ToCamelCase, ToolsString::GetCamelCase}) {
        EXPECT_EQ(camel(" hello world"), "helloWorld");
        EXPECT_EQ(camel("Hello  world"), "HelloWorld");
        EXPECT_EQ(camel("   "), "");
    }
    EXPECT_EQ(ExtensionsString::ToPascalCase("hello world"), "HelloWorld");

    // Turkish capitals have a dotted İ. The culture is shared by the whole process, so it is set
    // back afterwards.
    Culture::Set("tr_TR");
    EXPECT_EQ(StringUtil::FirstLetterToUpperCase("istanbul"), "İstanbul");
    Culture::Set("en_US");
}

TEST(StringUtilTest, RichTextsAndPlaces)
{
    // The channel is cut here, 0.5 x 255 = 127.5 to 7F, but rounded to 80 in the replacements
    // below. Alpha is left out in both.
    EXPECT_EQ(StringUtil::ColorRichText("x", {1, 0.5f, 0, 0.2f}), "<color=#FF7F00>x</color>");
    EXPECT_EQ(ExtensionsString::ReplaceColor("<color=[0]>a</color><color=[1]>", 0, {1, 0.5f, 0, 1}),
              "<color=#FF8000>a</color><color=[1]>");
    EXPECT_EQ(ExtensionsString::ReplaceColors("<color=[RGBA(1, 0.5, 0, 1)]>", {{1, 0.5f, 0, 1}}), "<color=#FF8000>");
    EXPECT_EQ(ExtensionsString::FormatVariables("{1} {0}{0} {2}", {"a", "b"}), "b aa {2}");
    // An invisible joiner is put behind the brace of a Literal, so that a player's name can't act
    // as a placeholder and draw in the next argument.
    EXPECT_EQ(ExtensionsString::FormatVariables("{0}: {1}", {Literal("{1}"), "b"}), "{\u20601}: b") << "a name";
    // The patterns are applied in turn, each to the result of the last: "abcab" becomes "-c-",
    // then "--".
    EXPECT_EQ(StringUtil::ReplaceAll("abcab", {"ab", "c-"}, "-"), "--");
    EXPECT_EQ(ToolsString::GetOnlyAlphabetical("troop_12a3"), "troop_a");
    EXPECT_EQ(StringUtil::DictionaryToString(Json::Read(R"({"a":1,"b":null})")),
              R"("a" = "1" (Integer) | "b" = "" (null))");
}

TEST(StringUtilTest, LongNamesBreakNearTheirMiddle)
{
    // The text has 28 characters, and the blank after the first 14 is nearest to the middle.
    // Without a blank nothing is broken.
    EXPECT_EQ(StringUtil::InTwoLines("Battle for the United States"), "Battle for the\nUnited States");
    EXPECT_EQ(StringUtil::InTwoLines("Australia"), "Australia");
}

TEST(StringUtilTest, DigestsAreInCapitals)
{
    EXPECT_EQ(StringUtil::MD5Encode("abc"), "900150983CD24FB0D6963F7D28E17F72");
    // Each UTF-16 unit outside ASCII is hashed as a question mark, one for ä and two for the
    // emoji, so different texts can share a digest.
    EXPECT_EQ(StringUtil::MD5Encode("ä😀"), StringUtil::MD5Encode("???"));
    EXPECT_EQ(StringUtil::MD5Encode(""), "");
}
