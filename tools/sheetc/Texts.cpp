/*
 * Reads the texts of one table in each language, compares them with the English ones and adds a
 * column for each language that has any. English comes first because it supplies the ids where the
 * sheet has none and is the measure for the rest. Deviations go to problems unless the exceptions
 * allow them, but a translation that is merely absent goes to the table's missing list and doesn't
 * count as a problem.
 */
#include "Texts.h"
#include "Literals.h"
#include "TomlFile.h"
#include "core/settings/GameEnums.h"
#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <regex>
#include <set>

namespace {
struct Text {
    std::string text;
    toml::source_region place;
};

// True for an empty text too.
bool IsBlank(const std::string& text)
{
    return text.find_first_not_of(" \t\n") == text.npos;
}

template <class Found> Found FindAll(const std::string& text, const std::regex& pattern)
{
    Found found;
    for (std::sregex_iterator match(text.begin(), text.end(), pattern), end; match != end; ++match)
        found.insert(match->str());
    return found;
}

// Names the first thing a translation lacks, or returns an empty text. Placeholders are compared
// as a set, so "{name}" may stand once where English has it twice; tags are counted, so two <b>
// need two <b>. The order is free for both.
std::string Loss(const std::string& english, const std::string& translation)
{
    using Once = std::set<std::string>;
    using Each = std::multiset<std::string>;
    static const std::regex placeholder(R"(\{[^{} ]+\}|\[\d\])"), tag("</?[A-Za-z][^<>]*>");
    if (FindAll<Once>(english, placeholder) != FindAll<Once>(translation, placeholder))
        return "other placeholders than the English text";
    if (FindAll<Each>(english, tag) != FindAll<Each>(translation, tag)) return "other tags than the English text";
    bool hasTitle = english.find('\n') != english.npos;
    return hasTitle && translation.find('\n') == translation.npos ? "no line for the title" : "";
}

// False when the exceptions have no such list.
bool Lists(const toml::node_view<const toml::node>& keys, const std::string& key)
{
    const toml::array* list = keys.as_array();
    return list && std::ranges::any_of(*list, [&](const toml::node& item) { return item.value<std::string>() == key; });
}

std::map<std::string, Text> ReadLanguage(const toml::table& file, Problems& problems)
{
    std::map<std::string, Text> texts;
    for (const auto& [key, value] : file) {
        if (!value.is_string()) problems.Add(value.source(), "a text stands in quotation marks");
        texts[std::string(key.str())] = {value.value_or(std::string()), key.source()};
    }
    return texts;
}
} // namespace

void ReadTexts(const std::filesystem::path& folder, const toml::table& exceptions, Table& table, Problems& problems)
{
    auto read = [&](std::string_view language) {
        return ReadToml(folder / language / (table.name + ".toml"), problems);
    };
    toml::table file = read("en");
    if (file.empty()) return;
    auto english = ReadLanguage(file, problems);
    if (table.ids.empty())
        for (const TomlEntry& entry : InOrder(file)) table.ids.push_back(entry.key);
    // Looking up an id without an English text adds an empty one, so from here on english contains
    // each id of the table.
    for (const std::string& id : table.ids)
        if (IsBlank(english[id].text) && !Lists(exceptions["empty"], id))
            problems.Add(english[id].place, id + " has no text");
    for (const auto& [key, text] : english)
        if (std::ranges::find(table.ids, key) == table.ids.end()) problems.Add(text.place, "there is no row " + key);

    for (const auto& [number, language] : EnumNames<eLanguage>) {
        auto texts = language == "en" ? english : ReadLanguage(read(language), problems);
        for (const auto& [key, text] : texts) {
            if (!english.contains(key)) problems.Add(text.place, key + " is unknown in English");
            if (!english.contains(key) || IsBlank(text.text) || Lists(exceptions["loses"][language], key)) continue;
            if (std::string loss = Loss(english[key].text, text.text); !loss.empty())
                problems.Add(text.place, key + " has " + loss);
        }
        const auto& blank = exceptions["blank"];
        // The lookups add empty texts for ids this language lacks. That has to wait until the loop
        // above is through, which should see only what the file holds.
        for (const std::string& id : table.ids) {
            const bool isBlank = IsBlank(texts[id].text), maySo = Lists(blank["all"], id) || Lists(blank[language], id);
            // Blank and listed is as fine as filled and not listed; only the two mixed cases go
            // on.
            if (language == "en" || IsBlank(english[id].text) || isBlank == maySo) continue;
            if (isBlank)
                table.missing.push_back(fmt::format("texts/{}/{}.toml: {}", language, table.name, id));
            else
                problems.Add(texts[id].place, id + " is to stay blank");
        }
        // Also drops a language without a file, whose entries were all added empty above.
        if (std::ranges::all_of(texts, [](const auto& entry) { return entry.second.text.empty(); })) continue;
        Column column{std::string(language), "const char*", {}};
        for (const std::string& id : table.ids) column.values.push_back(TextLiteral(texts[id].text));
        table.columns.push_back(std::move(column));
    }
}
