/*
 * Checks the small helpers that turn values into what players read: remaining times, currency
 * symbols, colons, indented text and colours. Each test compares finished strings or colours with
 * expected ones and needs no screen.
 */
#include "data/DTranslation.h"
#include "engine/base/Color.h"
#include "ui/elements/Colors.h"
#include "ui/elements/TextBuilder.h"
#include "ui/elements/TextLabelUtil.h"
#include "ui/elements/TimeText.h"
#include "ui/elements/UIColor.h"
#include <gtest/gtest.h>

TEST(ValuesTest, RemainingTimes)
{
    // In seconds; the table multiplies them by the ticks of a second to get a TimeSpan.
    constexpr int64_t minute = 60, hour = 3600, day = 86400;
    struct {
        int64_t seconds;
        const char* text;
    } const cases[] = {{100 * day + 5 * hour, "100d"}, {day, "1d 0h"},        {59, "0m 59s"}, {2 * hour + 30, "2h 0m"},
                       {7 * minute + 30, "7m 30s"},    {-12 * hour, "1d 12h"}};
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(TimeText(TimeSpan(seconds * TimeSpan::ticksPerSecond)).ToString(), text);

    // With hours present the text ends at the minutes, so two times that differ in their seconds
    // alone are equal and must share a hash.
    TimeText hours(0, 5, 3, 0);
    EXPECT_TRUE(hours.Equals({0, 5, 3, 59})) << "seconds aren't seen";
    EXPECT_EQ(hours.GetHashCode(), TimeText(0, 5, 3, 59).GetHashCode());
    EXPECT_FALSE(hours.Equals({0, 5, 4, 0}));
    // The left side decides what is compared: without days it ignores the other's day, while one
    // with a day sees the difference.
    EXPECT_TRUE(hours.Equals({1, 5, 3, 0}));
    EXPECT_FALSE(TimeText(1, 5, 3, 0).Equals(hours));
}

TEST(ValuesTest, CurrencySymbols)
{
    EXPECT_EQ(TextLabelUtil::ReplaceUnsupportedCurrencySymbols("100 ৳"), "BDT 100 ");
    // The code goes in front with a space, and each occurrence of that symbol is taken out while
    // the spaces around it stay. The second symbol remains.
    EXPECT_EQ(TextLabelUtil::ReplaceUnsupportedCurrencySymbols("دج 5 ৳ دج"), "DZD  5 ৳ ")
        << "only the first of the list";
    EXPECT_EQ(TextLabelUtil::ReplaceUnsupportedCurrencySymbols("€ 4.99"), "€ 4.99");
    EXPECT_EQ(TextLabelUtil::ReplaceUnsupportedCurrencySymbols(""), "");
}

TEST(ValuesTest, ColonsOfLanguages)
{
    // The language is shared by the whole process, so it is put back for the tests that follow.
    const auto before = DTranslation::language;
    for (auto [language, caption] : {std::pair(DTranslation::eLanguage::de, "Karte:"),
                                     {DTranslation::eLanguage::fr, "Karte\u00a0:"},
                                     {DTranslation::eLanguage::zh, "Karte\uff1a"}}) {
        DTranslation::language = language;
        EXPECT_EQ(TextLabelUtil::WithColon("Karte"), caption);
    }
    DTranslation::language = before;
}

TEST(ValuesTest, IndentedLines)
{
    TextBuilder text;
    // An indent taken back at zero must stay zero, or the lines below would shift.
    text.DecrementIndent();
    text.OpenScope("X");
    text.Append("Y");
    text.CloseScope();
    EXPECT_EQ(text.ToString(), "X\n{\n\tY\n}\n");
}

TEST(ValuesTest, ThreeTones)
{
    // The highlight goes three tenths of the way to white, as 0.4 + 0.3 * 0.6 = 0.58, and the
    // outline is a twentieth of the colour, as 0.8 / 20 = 0.04.
    auto [highlight, main, outline] = UIColor::GetGradient({0.8f, 0.4f, 0.2f, 1});
    EXPECT_TRUE(Color::IsSame(highlight, {0.86f, 0.58f, 0.44f, 1}));
    EXPECT_TRUE(Color::IsSame(main, {0.8f, 0.3f, 0.125f, 1}));
    EXPECT_TRUE(Color::IsSame(outline, {0.04f, 0.02f, 0.01f, 1}));
    EXPECT_EQ(Color::Write(Colors::UI::Gold), "#FFD800");
    EXPECT_EQ(Color::Write(Colors::MapPreview::SciFi.Border), "#5ED6DD");
}
