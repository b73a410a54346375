/*
 * Tests how a text row picks its language, fills its numbered placeholders and is found by key.
 * Most rows are built on the spot by Row, so the results don't depend on the real tables.
 */
#include "data/TranslationData.h"
#include <gtest/gtest.h>

namespace {
class TranslationTest : public testing::Test {
protected:
    // The language is static and shared, so each test must leave it at English.
    void TearDown() override { DTranslation::language = eLanguage::en; }
};

DTranslation Row(std::string_view en, std::string_view fr = {})
{
    DTranslation row;
    row.en = en;
    row.fr = fr;
    return row;
}
} // namespace

TEST_F(TranslationTest, ShowsEnglishWhereALanguageHasNoText)
{
    DTranslation::language = eLanguage::fr;
    EXPECT_EQ(Row("Good luck!", "Bonne chance !").copy(), "Bonne chance !");
    EXPECT_EQ(Row("Good luck!").copy(), "Good luck!");
    // Text of nothing but white space counts as missing.
    EXPECT_EQ(Row("Good luck!", " \n").copy(), "Good luck!");
    // For a language without a column, copy falls back to English while GetTrueCopy stays empty.
    DTranslation::language = eLanguage(9);
    EXPECT_EQ(Row("Good luck!", "Bonne chance !").copy(), "Good luck!");
    EXPECT_EQ(Row("Good luck!").GetTrueCopy(eLanguage(9)), "");
}

TEST_F(TranslationTest, FillsPlaceholdersOneAfterTheOther)
{
    EXPECT_EQ(Row("{0} troops for occupying {1}").Vars(3, "Asia"), "3 troops for occupying Asia");
    EXPECT_EQ(Row("{0} troops for occupying {1}").Vars(-3), "-3 troops for occupying {1}");
    // {10} must not be read as {1} followed by a 0, and a placeholder may occur twice.
    EXPECT_EQ(Row("{10} {1} {1}").Vars(0, 1, 2, 3, 4, 5, 6, 7, 8, 9, "ten"), "ten 1 1");
    // Values go in by rising index over the text so far: {0} becomes {1}, which then becomes x. In
    // the next case {0} appears after its turn and stays.
    EXPECT_EQ(Row("{0}").Vars("{1}", "x"), "x");
    EXPECT_EQ(Row("{1}").Vars("x", "{0}"), "{0}");
    EXPECT_EQ(Row("{0}").Vars(), "{0}");
}

TEST_F(TranslationTest, FindsRowsByTheirExactKey)
{
    const auto& chat = TranslationData::chat();
    EXPECT_EQ(chat.Item("message_oops"), chat.message_oops());
    EXPECT_EQ(chat.Item(5), chat.message_oops());
    EXPECT_EQ(chat.IndexOf(chat.message_oops()), 5);
    EXPECT_EQ(chat.Item("Message_oops"), nullptr);
    EXPECT_EQ(chat.Item(""), nullptr);
    EXPECT_EQ(chat.Item(-1), nullptr);
    EXPECT_EQ(chat.Item(chat.Count()), nullptr);
}
