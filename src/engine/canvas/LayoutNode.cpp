/*
 * Turns the text of attributes into values. Every reader here ends in the Read for strings, which
 * asks the Source; ReadWords splits its result, and ReadNumbers makes numbers of the words for the
 * numeric overloads. A missing attribute returns false and leaves the caller's value alone, so
 * defaults are set beforehand. A value that can't be used ends in Fail, which throws.
 */
#include "engine/base/NumberText.h"
#include "engine/canvas/LayoutFile.h"
#include "engine/canvas/Style.h"
#include <algorithm>

namespace {
std::vector<std::string> Split(const std::string& text)
{
    std::vector<std::string> words;
    for (std::size_t at = 0; (at = text.find_first_not_of(" \t\n", at)) != text.npos;) {
        // The last word has no separator behind it; the end of the text stands in for npos, and
        // the next search then finds nothing and ends the loop.
        std::size_t end = std::min(text.find_first_of(" \t\n", at), text.size());
        words.push_back(text.substr(at, end - at));
        at = end;
    }
    return words;
}
} // namespace

void LayoutNode::Fail(const std::string& why) const
{
    _source.file.Fail(_source.node, why);
}

bool LayoutNode::Read(std::string_view name, std::string& value) const
{
    const std::string* general = _source.Find(name);
    // Both names are looked up even though the component's own wins, so that both count as read.
    // With alpha="1" and Group.alpha="0.5", Group gets 0.5 and other components get 1.
    const std::string* own =
        _component.empty() ? nullptr : _source.Find(std::string(_component) + "." + std::string(name));
    if (const std::string* found = own ? own : general) value = *found;
    return own || general;
}

bool LayoutNode::Read(std::string_view name, bool& value) const
{
    return Read(name, value, {{"true", true}, {"false", false}});
}

bool LayoutNode::ReadWords(std::string_view name, std::vector<std::string>& words) const
{
    std::string text;
    if (!Read(name, text)) return false;
    words = Split(text);
    return true;
}

// The values need room for the largest of the counts. The count is checked before anything is
// written, so a list that is too long fails instead of running over the caller's array.
bool LayoutNode::ReadNumbers(std::string_view name, float* values, std::initializer_list<int> counts, int& count) const
{
    std::vector<std::string> words;
    if (!ReadWords(name, words)) return false;
    count = int(words.size());
    if (std::find(counts.begin(), counts.end(), count) == counts.end())
        Fail(std::string(name) + " can't have " + std::to_string(count) + " values");
    for (int i = 0; i < count; ++i) {
        std::optional<float> number = NumberText::ReadFloat(words[i]);
        if (!number) number = Style::Length(words[i]);
        if (!number)
            Fail(std::string(name) + ": \"" + words[i] + "\" is neither a number nor a length of the style sheet");
        values[i] = *number;
    }
    return true;
}

bool LayoutNode::Read(std::string_view name, float& value) const
{
    int count;
    return ReadNumbers(name, &value, {1}, count);
}

bool LayoutNode::Read(std::string_view name, int& value) const
{
    float number;
    if (!Read(name, number)) return false;
    value = int(number);
    // "2.5" becomes 2, which differs from 2.5 and fails. A named length has to be whole here too.
    if (float(value) != number) Fail(std::string(name) + " must be a whole number");
    return true;
}

bool LayoutNode::Read(std::string_view name, glm::vec2& value) const
{
    int count;
    float numbers[2];
    if (!ReadNumbers(name, numbers, {1, 2}, count)) return false;
    // The last number is the second one or the only one: "8" gives {8, 8}, "8 4" gives {8, 4}.
    value = {numbers[0], numbers[count - 1]};
    return true;
}

bool LayoutNode::Read(std::string_view name, glm::vec4& value) const
{
    int count;
    float numbers[4];
    if (!ReadNumbers(name, numbers, {1, 2, 4}, count)) return false;
    if (count == 4)
        value = {numbers[0], numbers[1], numbers[2], numbers[3]};
    else
        value = {numbers[0], numbers[count - 1], numbers[0], numbers[count - 1]};
    return true;
}

bool LayoutNode::ReadColor(std::string_view name, glm::vec4& color) const
{
    std::string text;
    if (!Read(name, text)) return false;
    color = ColorNamed(text);
    return true;
}

bool LayoutNode::ReadAlignment(std::string_view name, glm::vec2& alignment) const
{
    std::vector<std::string> words;
    if (!ReadWords(name, words)) return false;
    // Each word sets one axis and the other keeps what the caller had: "center" makes {0.5, 1} of
    // {0, 1}. Of two words for the same axis the later one counts.
    for (const std::string& word : words) {
        if (word == "left" || word == "right")
            alignment.x = word == "right";
        else if (word == "center")
            alignment.x = 0.5f;
        else if (word == "top" || word == "bottom")
            alignment.y = word == "top";
        else if (word == "middle")
            alignment.y = 0.5f;
        else
            Fail(std::string(name) + " can't be \"" + word + "\"");
    }
    return true;
}

// "gold" or "gold 80%".
glm::vec4 LayoutNode::ColorNamed(const std::string& text) const
{
    std::vector<std::string> words = Split(text);
    std::optional<glm::vec4> found = words.empty() ? std::nullopt : Style::Color(words[0]);
    if (!found || words.size() > 2) Fail("\"" + text + "\" is no color");
    if (words.size() == 2) {
        std::optional<float> share;
        if (words[1].ends_with('%'))
            share = NumberText::ReadFloat(std::string_view(words[1]).substr(0, words[1].size() - 1));
        if (!share) Fail("\"" + text + "\" is no color");
        // The percentage scales the alpha that the color already has: 80% of an alpha of 0.5 gives
        // 0.4.
        found->a *= *share / 100;
    }
    return *found;
}

// Only notes the wish, since the element on the path may not be built yet. The note points to the
// object and the file, and the function made by Link refers to the caller's target, so all three
// must still be there when the links are followed.
void LayoutNode::LinkLater(std::string_view name, std::function<bool(Object&)> take) const
{
    std::string path;
    if (!Read(name, path)) return;
    if (!_source.links) Fail("nothing can be linked here");
    _source.links->push_back({_source.object, path, std::move(take), &_source.file, _source.node});
}
