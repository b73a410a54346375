/*
 * Keeps one list of typed commands for the whole program and runs lines against it. Run splits a
 * line into words, finds the entry by the first and hands the rest to its run, which converts them
 * with the Read overloads before the call.
 */
#include "engine/controls/TextCommands.h"
#include "engine/base/Contain.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include <algorithm>
#include <iomanip>
#include <sstream>
#include <utility>

namespace {
std::vector<TextCommands::Entry> entries;

std::vector<std::string> Words(std::string_view line)
{
    std::istringstream source{std::string(line)};
    std::vector<std::string> words;
    // Quotes are taken off, and a backslash escapes inside them: say "a b" gives two words.
    for (std::string word; source >> std::quoted(word);) words.push_back(word);
    return words;
}
} // namespace

void TextCommands::Clear()
{
    entries.clear();
}

const std::vector<TextCommands::Entry>& TextCommands::All()
{
    return entries;
}

void TextCommands::Store(Entry entry)
{
    // A name added again replaces its entry and moves to the end.
    std::erase_if(entries, [&](const Entry& one) { return one.name == entry.name; });
    entries.push_back(std::move(entry));
}

bool TextCommands::Run(std::string_view line)
{
    std::vector<std::string> words = Words(line);
    if (words.empty()) return false;
    auto known = std::find_if(entries.begin(), entries.end(), [&](const Entry& one) { return one.name == words[0]; });
    if (known == entries.end()) {
        Log::Warning("There is no command \"" + words[0] + "\"");
        return false;
    }
    words.erase(words.begin());
    Entry entry = *known; // it may change the list
    // The count is compared first, as run steps through the words without looking for their end.
    bool isUnderstood = words.size() == entry.argumentCount;
    bool isWell = Contain("Command", nullptr, [&] { isUnderstood = isUnderstood && entry.run(words); });
    if (!isUnderstood) Log::Warning("The command \"" + entry.name + "\" is written: " + entry.description);
    return isWell && isUnderstood;
}

bool TextCommands::Read(const std::string& word, int& value)
{
    std::optional<int64_t> number = NumberText::ReadInteger(word);
    // A number too large for int is refused, not cut.
    if (!number || !std::in_range<int>(*number)) return false;
    value = int(*number);
    return true;
}

bool TextCommands::Read(const std::string& word, bool& value)
{
    value = word == "true" || word == "1";
    return value || word == "false" || word == "0";
}
