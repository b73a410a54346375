/*
 * Scans the texts a player can see for formatting mistakes: unclosed tags, placeholders left
 * unfilled and raw keys. Each sheet is paired with the number of values its callers supply, either
 * one figure for the sheet or one worked out from the row's id. Further tests cover country lookup
 * and the names joined to content rows.
 */
#include "data/GameData.h"
#include "data/TranslationData.h"
#include <gtest/gtest.h>
#include <regex>

namespace {
// Whether each <b> or <color=…> is closed, in the right order.
bool HasBalancedTags(const std::string& text)
{
    // Group 1 holds the slash of a closing tag and group 2 the name. The rest of the pattern takes
    // in attributes such as "=red" without running into another tag.
    static const std::regex tag("<(/?)([a-z-]+)[^<>]*>");
    std::vector<std::string> open;
    for (std::sregex_iterator found(text.begin(), text.end(), tag), end; found != end; ++found) {
        std::string name = found->str(2);
        // These tags stand alone and have no closing partner, so they never go on the stack.
        if (name == "sprite" || name == "br" || name == "split") continue;
        // An opening tag is pushed, and a closing one must match the latest still open. In
        // "<b><color=red>x</b>" the top is color when </b> comes, so the text is refused.
        if (!found->length(1))
            open.push_back(name);
        else if (open.empty() || open.back() != name)
            return false;
        else
            open.pop_back();
    }
    return open.empty();
}

// Whether callers who give so many values leave no brace for the player to see.
bool IsFilled(const DTranslation& row, int values)
{
    // Every value is a plain "x", so a brace that remains comes from the text itself. With two
    // values, {0} and {1} are filled but {2} stays and fails.
    std::string text = row.Vars(std::vector<std::string>(std::size_t(values), "x"));
    return text.find_first_of("{}") == text.npos;
}

// The longer prefix must be tested first, because its ids also begin with "ui_gameHelp_" and would
// otherwise get 3 instead of 4.
int ValuesOfTooltip(std::string_view id)
{
    if (id.starts_with("ui_gameHelp_cardBonus")) return 4;
    if (id.starts_with("ui_gameHelp_")) return 3;
    // The comparison converts to 1 for this single id and to 0 for the others.
    return id == "ui_playFriends_Help"; // help icons give none
}
} // namespace

TEST(TextsTest, PlayersSeeNoKeyNoBraceAndNoOpenTag)
{
    auto check = [](const auto& sheet, auto values) {
        for (const DTranslation* row : sheet) {
            std::string text(row->en);
            // The report of a battle ends in bold print, which ends with the text.
            EXPECT_TRUE(HasBalancedTags(text) || row->id == "battleLog_attackSummary") << row->id;
            EXPECT_TRUE(IsFilled(*row, values(row->id))) << row->id;
            // Keys are written with underscores, so one in a text hints at a key shown in place of
            // words.
            EXPECT_EQ(text.find('_'), text.npos) << row->id;
        }
    };
    // Wraps a fixed count as a function of the id, so that check can treat it like
    // ValuesOfTooltip. A count of 13 allows {0} to {12}.
    auto upTo = [](int count) { return [count](std::string_view) { return count; }; };
    check(TranslationData::copy(), upTo(13));
    check(TranslationData::error(), upTo(1));
    check(TranslationData::notification(), upTo(5));
    check(TranslationData::tooltip(), ValuesOfTooltip);
    check(TranslationData::alert(), upTo(2));
    check(TranslationData::aiAdvice(), upTo(8));
    check(TranslationData::floating(), upTo(1));
    check(GameData::tutorial(), upTo(7));
    check(TranslationData::help(), upTo(1));
    check(TranslationData::map(), upTo(0));
    check(TranslationData::region(), upTo(0));
    check(TranslationData::territory(), upTo(0));
    check(TranslationData::chat(), upTo(0));
    check(TranslationData::chatEmote(), upTo(0));
    check(TranslationData::mapPack(), upTo(0));
    check(TranslationData::avatar(), upTo(0));
    check(TranslationData::dice(), upTo(0));
    check(TranslationData::troopPiece(), upTo(0));
    check(TranslationData::frame(), upTo(0));
    check(TranslationData::playerColor(), upTo(0));
    check(TranslationData::aiAdviceHeader(), upTo(0));
    check(TranslationData::preloader(), upTo(0));
    check(TranslationData::tooltipBox(), upTo(0));
    check(TranslationData::gameMode(), upTo(0));
    check(TranslationData::discordRichPresence(), upTo(0));
    check(TranslationData::country(), upTo(0));
}

TEST(TextsTest, CountriesAreFoundByTheirCode)
{
    EXPECT_EQ(DCountry::GetCountry("DE")->copy(), "Germany");
    EXPECT_EQ(DCountry::GetCountry("DE")->ISO(), "DE");
    // The code must match in case too; whatever isn't found shares one fallback row.
    for (const char* unknown : {"de", "", "XX", "ZZ"})
        EXPECT_EQ(DCountry::GetCountry(unknown), TranslationData::country().country_XX()) << unknown;
}

TEST(TextsTest, ContentKnowsItsNames)
{
    // Must run before the name pointers are read below.
    GameData::FindReferences();
    auto check = [](const auto& sheet) {
        for (const auto* row : sheet) {
            if (row->id == "None") continue;
            // A failed assertion leaves only this lambda, so the remaining tables are still
            // checked.
            ASSERT_TRUE(row->name) << row->id;
            // Names must be empty for exactly the ids with this prefix; a missing name elsewhere
            // fails, and so does a filled one here.
            EXPECT_EQ(row->name->en.empty(), row->id.starts_with("mapPack_amazonPrime")) << row->id;
        }
    };
    check(GameData::custom());
    check(GameData::mapPack());
    check(GameData::gameMode());
    check(GameData::dice());
    check(GameData::frame());
    check(GameData::troopPiece());
    check(GameData::playerColor());
    check(GameData::avatars());
    check(GameData::chatEmote());
    EXPECT_EQ(GameData::custom().custom_usa()->shortName->en, "United States");
    EXPECT_EQ(GameData::playerColor().color_royale()->name->en, "Purple");
}
