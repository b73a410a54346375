/*
 * Loads an XML layout, keeps its text so that an offset can be told as a line, and works out what
 * an element's attributes hold once a template is filled in. LayoutNode asks Source::Find, which
 * notes the name as read, lets the using element speak for the outermost element of a template and
 * has Filled replace the placeholders. CheckAllRead compares those notes with the attributes, so
 * it has to come after the components have read theirs.
 */
#include "engine/canvas/LayoutFile.h"
#include "engine/base/NumberText.h"
#include "engine/base/SafeFile.h"
#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace {
std::string PlaceOf(const std::string& path, std::string_view text, std::ptrdiff_t offset)
{
    std::string_view before =
        text.substr(0, std::size_t(std::clamp<std::ptrdiff_t>(offset, 0, std::ptrdiff_t(text.size()))));
    return path + ":" + std::to_string(1 + std::count(before.begin(), before.end(), '\n')) + ": ";
}
} // namespace

LayoutFile::LayoutFile(const std::string& path) : _path(path)
{
    std::optional<std::string> text = SafeFile::Read(path);
    if (!text) throw std::runtime_error("The layout " + path + " can't be read");
    _text = std::move(*text);
    pugi::xml_parse_result result = _document.load_buffer(_text.data(), _text.size());
    if (!result) throw std::runtime_error(PlaceOf(path, _text, result.offset) + result.description());
}

Curve LayoutFile::ReadCurve(pugi::xml_node at) const
{
    std::istringstream text(at.text().get());
    std::vector<glm::vec2> points;
    std::string time, value;
    while (text >> time) {
        text >> value;
        auto x = NumberText::ReadFloat(time), y = NumberText::ReadFloat(value);
        // After an odd count of words the last read fails and leaves the previous value in place,
        // so only the state of the stream shows that a time has no partner.
        if (!text || !x || !y) Fail(at, "these are no pairs of numbers");
        if (!points.empty() && *x <= points.back().x) Fail(at, "the times don't grow");
        points.emplace_back(*x, *y);
    }
    return Curve::Through(points);
}

void LayoutFile::Fail(pugi::xml_node at, const std::string& why) const
{
    throw std::runtime_error(PlaceOf(_path, _text, at.offset_debug()) + why);
}

std::string LayoutNode::Source::Filled(std::string_view value) const
{
    std::string text(value);
    for (std::size_t open = 0; use && (open = text.find('{', open)) != text.npos;) {
        std::size_t close = text.find('}', open);
        if (close == text.npos) break;
        std::string name = text.substr(open + 1, close - open - 1);
        const std::string* given = use->element ? use->element->Find(name) : nullptr;
        pugi::xml_attribute own = use->defaults.attribute(name.c_str());
        // What the user gives counts before the template's default, even if it is empty.
        if (!given && !own) {
            open = close; // a placeholder of the text itself
            continue;
        }
        std::string by = given ? *given : own.value();
        text.replace(open, close + 1 - open, by);
        // Goes on behind the inserted text, so braces within it stay as they are: with a="{b}" and
        // b="x", "{a} {b}" becomes "{b} x". A value that names itself can't loop either.
        open += by.size();
    }
    return text;
}

// An attribute that the template declares as a default reaches it through placeholders alone. An
// outermost source must have its use set, as it is followed here unchecked.
bool LayoutNode::Source::TakesFromUser(std::string_view name) const
{
    return isOutermost && use->element && name != "name" && name != "with" &&
           !use->defaults.attribute(std::string(name).c_str());
}

const std::string* LayoutNode::Source::Find(std::string_view name)
{
    pugi::xml_attribute attribute = node.attribute(std::string(name).c_str());
    // Noted even if the user's value wins below, or CheckAllRead would reject the overridden
    // attribute.
    if (attribute) read.emplace_back(name);
    if (TakesFromUser(name))
        if (const std::string* given = use->element->Find(name)) return given;
    if (!attribute) return nullptr;
    auto known = filled.find(name);
    if (known != filled.end()) return &known->second;
    // Kept in a map because the caller gets a pointer: later entries don't move earlier ones, so
    // two results can be held at once.
    return &filled.emplace(name, Filled(attribute.value())).first->second;
}

std::vector<std::string> LayoutNode::Source::Names() const
{
    std::vector<std::string> names;
    for (pugi::xml_attribute attribute : node.attributes()) names.emplace_back(attribute.name());
    if (!isOutermost || !use->element) return names;
    for (const std::string& name : use->element->Names())
        if (TakesFromUser(name)) names.push_back(name);
    return names;
}

// Meant for names that TakesFromUser refuses, such as "with"; for others Find already gives the
// user's words and they would come twice.
std::vector<std::string> LayoutNode::Source::AllWords(std::string_view name)
{
    std::vector<std::string> words;
    LayoutNode(*this).ReadWords(name, words);
    if (!isOutermost || !use->element) return words;
    std::vector<std::string> more = use->element->AllWords(name);
    words.insert(words.end(), more.begin(), more.end());
    return words;
}

void LayoutNode::Source::CheckAllRead() const
{
    for (pugi::xml_attribute attribute : node.attributes())
        if (std::find(read.begin(), read.end(), attribute.name()) == read.end())
            file.Fail(node, std::string("<") + node.name() + "> knows no attribute \"" + attribute.name() + "\"");
}
