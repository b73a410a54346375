/*
 * Reads the program's sources and layouts as plain text and checks them against the translation
 * tables. AllTexts makes one lookup of all texts, ReadFiles hands over each file, and regular
 * expressions find the places where a text is named. There Values counts what the code passes and
 * Placeholders what the text needs. That count stops at the first gap, so a separate test makes
 * sure that no text leaves out a number.
 */
#include "Folders.h"
#include "core/values/StringUtil.h"
#include "data/TranslationData.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <regex>
#include <set>

namespace {
// Looks for {0}, {1} and so on until one is missing: "{1} of {0}" gives 2, but "{0} {2}" gives
// only 1.
int Placeholders(std::string_view text)
{
    int count = 0;
    while (text.find("{" + std::to_string(count) + "}") != text.npos) ++count;
    return count;
}

// How many values stand between the bracket at this place and the one that closes it.
int Values(const std::string& code, size_t bracket)
{
    // Only commas outside quotes and directly inside the first bracket divide values. In ("a, b",
    // f(x, y), 3) two commas count, which makes three values.
    int depth = 0, commas = 0;
    bool isQuoted = false, isEmpty = true;
    for (size_t i = bracket; i < code.size(); ++i) {
        char c = code[i];
        // Skips the character after a backslash, so that an escaped quote doesn't end the string.
        if (isQuoted && c == '\\') {
            ++i;
            continue;
        }
        if (c == '"') isQuoted = !isQuoted;
        // The outermost bracket is passed over before isEmpty is looked at, or an empty pair would
        // count as one value.
        if (!isQuoted && strchr("([{", c) && depth++ == 0) continue;
        if (!isQuoted && strchr(")]}", c) && --depth == 0) break;
        if (!isQuoted && c == ',' && depth == 1) ++commas;
        isEmpty = isEmpty && isspace(c);
    }
    return isEmpty ? 0 : commas + 1;
}

// Every English text by what code calls it: "copy.popup_quitApp" for its accessor, "popup_quitApp" for its key.
std::map<std::string, std::string_view> AllTexts()
{
    std::map<std::string, std::string_view> texts;
    auto add = [&](const std::string& table, const auto& sheet) {
        for (const auto* row : sheet) {
            std::string name(row->id);
            // The id is stored before it is stripped, because the two ways of naming a text
            // differ: a key keeps its hyphens, while an accessor has only letters, digits and
            // underscores.
            texts[name] = row->en;
            std::erase_if(name, [](char c) { return c != '_' && !isalnum(c); });
            texts[table + "." + name] = row->en;
        }
    };
    add("copy", TranslationData::copy());
    add("error", TranslationData::error());
    add("notification", TranslationData::notification());
    add("tooltip", TranslationData::tooltip());
    add("alert", TranslationData::alert());
    add("floating", TranslationData::floating());
    add("extra", TranslationData::extra());
    return texts;
}

template <class Visit> void ReadFiles(const char* folder, const std::set<std::string>& endings, Visit visit)
{
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SourceFolder() + folder)) {
        // The endings include their dot, as extension() returns it.
        if (!endings.contains(entry.path().extension())) continue;
        std::ifstream file(entry.path());
        visit(std::string(std::istreambuf_iterator(file), {}), entry.path().filename().string());
    }
}
} // namespace

// Reads the program's own code: nobody shall ever see a "{0}" or miss a text because of a misspelt key.
TEST(CopyTest, CodeFillsEveryPlaceholder)
{
    const auto texts = AllTexts();
    auto check = [&](const std::string& text, const std::string& code, size_t values, const std::string& file) {
        // The pattern for rows also fits calls that have nothing to do with translations, so
        // unknown names are passed over. More values than needed are allowed.
        if (auto found = texts.find(text); found != texts.end())
            EXPECT_GE(Values(code, values), Placeholders(found->second)) << file << " shows " << text << " unfilled";
    };
    // A row, then what becomes of it: ->Vars(…), ->copy() or, for a popup, a list of values after the row or its key.
    const std::regex row(R"((\w+)\(\)\s*\.\s*(\w+)\(\)\s*(?:->\s*(?:Vars|copy)\s*(?=\()|,\s*(?=\{)))");
    const std::regex key(R"re("((?:popup|pop-up|error|battleLog|[uU]i_[a-zA-Z]+)_\w*[a-zA-Z0-9])"(\s*,\s*(?=\{))?)re");
    ReadFiles("/src", {".cpp", ".h"}, [&](const std::string& code, const std::string& file) {
        for (std::sregex_iterator match(code.begin(), code.end(), key), end; match != end; ++match) {
            const std::string named = match->str(1);
            // Gives the exact key if there is one, and otherwise the next in order, which is where
            // keys that begin with this text would stand.
            const auto found = texts.lower_bound(named);
            // A key followed by " +" is completed while the program runs, so it is enough that
            // some text begins with it.
            const bool isBeginning = code.compare(size_t(match->position() + match->length()), 2, " +") == 0;
            EXPECT_TRUE(found != texts.end() && (isBeginning ? found->first.starts_with(named) : found->first == named))
                << file << " names " << named;
            // The second group is there only if a list of values follows the key; a key on its own
            // isn't checked for its placeholders.
            if (match->length(2)) check(match->str(1), code, size_t(match->position() + match->length()), file);
        }
        if (code.find("TranslationData") == code.npos) return;
        for (std::sregex_iterator match(code.begin(), code.end(), row), end; match != end; ++match)
            check(match->str(1) + "." + match->str(2), code, size_t(match->position() + match->length()), file);
    });
}

TEST(CopyTest, LayoutsNameTextsThatExist)
{
    std::set<std::string> keys;
    // insert reports false if the capitals of this id are already there. Layout names are compared
    // in capitals too, so two such keys couldn't be told apart.
    for (const DTranslation* row : TranslationData::copy())
        EXPECT_TRUE(keys.insert(row->UpperID()).second) << row->id << " differs from another key only in case";
    for (const DTranslation* row : TranslationData::extra()) keys.insert(row->UpperID());
    // Templates hand a title or a line about it on to their own labels.
    const std::regex use(R"re(\b(?:copy=|(?:title|about)=(?="[a-zU]\w*_))"([^"{]+)")re");
    ReadFiles("/art/layouts", {".xml"}, [&](const std::string& layout, const std::string& file) {
        for (std::sregex_iterator match(layout.begin(), layout.end(), use), end; match != end; ++match)
            EXPECT_TRUE(keys.contains(StringUtil::ToUpper(match->str(1)))) << file << " names " << match->str(1);
    });
}

TEST(CopyTest, NumbersPlaceholdersFromZero)
{
    const std::regex placeholder(R"(\{(\d+)\})");
    for (const DTranslation* row : TranslationData::copy()) {
        std::string text(row->en);
        // In "{0} {2}" the count is 1, so the 2 isn't below it and the text is reported.
        for (std::sregex_iterator match(text.begin(), text.end(), placeholder), end; match != end; ++match)
            EXPECT_LT(std::stoi(match->str(1)), Placeholders(text)) << row->id;
    }
}

TEST(CopyTest, FillsALongBattleReport)
{
    const DTranslation& report = *TranslationData::copy().battleLog_attackSummary();
    // Thirteen values reach up to index 12, so numbers of two digits are filled as well. The two
    // empty ones leave nothing behind in the result.
    std::string text = report.Vars("Ana", "", "Ben", "", "Peru", "Brazil", 9, 5, 2, 5, 7, 0, "Ana");
    EXPECT_EQ(text, "<b>Ana</b> attacked <b>Ben</b> \n"
                    "• Territories: <b>Peru</b> | <b>Brazil</b>\n"
                    "• Starting Troops: <b>9</b> | <b>5</b>\n"
                    "• Lost Troops: <b>2</b> | <b>5</b>\n"
                    "• Remaining Troops: <b>7</b> | <b>0</b>\n"
                    "• Winner: <b>Ana\n");
}
