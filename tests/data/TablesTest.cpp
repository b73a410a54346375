/*
 * Compares the generated-style accessors of the tables with access by position and by id, and
 * fixes how many tables each registry holds. ReadAll does the comparison for one sheet; the
 * included list supplies the calls.
 */
#include "data/CoreData.h"
#include "data/GameData.h"
#include "data/MapData.h"
#include "data/TranslationData.h"
#include <gtest/gtest.h>

// The row type is taken from what Item(0) points to, stripped of const and reference.
template <class Sheet> using Row = std::remove_cvref_t<decltype(*std::declval<Sheet>().Item(0))>;

// Accessors must be given in table order, one for each row: the first must return Item(0), the
// second Item(1). The count is compared first, so a row without an accessor is noticed too.
template <class Sheet>
static void ReadAll(const Sheet& sheet, std::initializer_list<const Row<Sheet>* (Sheet::*)() const> accessors)
{
    EXPECT_EQ(int(accessors.size()), sheet.Count());
    int place = 0;
    for (auto accessor : accessors) EXPECT_EQ((sheet.*accessor)(), sheet.Item(place++));
}

TEST(TablesTest, EveryAccessorReadsItsOwnRow)
{
#include "Accessors.inc"
}

TEST(TablesTest, FindsRowsByTheirExactId)
{
    EXPECT_EQ(GameData::map().Item("classic"), GameData::map().classic());
    EXPECT_EQ(GameData::map().Item("Classic"), nullptr);
    EXPECT_EQ(GameData::map().Item("classic "), nullptr);
    EXPECT_EQ(GameData::map().Item(""), nullptr);
    EXPECT_EQ(GameData::map().Item(-1), nullptr);
    // Count() is one past the last valid index.
    EXPECT_EQ(GameData::map().Item(GameData::map().Count()), nullptr);
    EXPECT_EQ(GameData::avatars().Item("AVATAR 1-M-FR"), GameData::avatars().AVATAR1MFR());
    EXPECT_EQ(GameData::map().IndexOf(nullptr), -1);
    EXPECT_EQ(MapData::map().IndexOf(MapData::map().testIslands()), 39);

    // All sets of documents have one id; the newest is found.
    EXPECT_EQ(CoreData::set().Item("common"), CoreData::set().Item(0));
    EXPECT_EQ(CoreData::set().Item(5)->GetSheetConfig().size(), 3u);
    EXPECT_EQ(CoreData::set().Item(5)->GetSheetConfig()[2].className, "MapData");
}

TEST(TablesTest, RegistriesHoldAllTables)
{
    // These totals must change together with the lists of tables.
    EXPECT_EQ(GameData::AllSheets().size(), 32u);
    EXPECT_EQ(TranslationData::AllSheets().size(), 26u);
    EXPECT_EQ(CoreData::AllSheets().size(), 1u);
}
