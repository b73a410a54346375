/*
 * Handles SVG text by plain string search, without building a tree. The tag removers first collect
 * the matching pieces and then delete them by their own text. The attribute readers all go through
 * GetVariables, which turns an element into names and values; opacity, transform and rectangle
 * take their numbers from such a map. A number that can't be read counts as 0.
 */
#include "geometry/SvgTools.h"
#include "core/values/StringUtil.h"
#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include <cmath>
#include <fmt/format.h>
#include <fmt/ranges.h>

constexpr auto nowhere = std::string_view::npos;

std::string SvgTools::RemoveUnwatnedTags(std::string svg)
{
    svg = RemoveAll(std::move(svg), "<svg ", ">");
    // Cuts such a group with its content, up to the first closing tag. It has to run before the
    // next line removes the closing tags, or the search would find no end and cut nothing.
    svg = RemoveAll(std::move(svg), "<g transform=\"matrix( 1, 0, 0, 1, 0,0)", "</g>");
    for (const char* key : {"</g>", "<defs>", "</defs>"}) svg = RemoveAll(std::move(svg), key);
    svg = RemoveAll(std::move(svg), "<!--", "-->");
    for (const char* key : {"<font-face ", "<hkern ", "<glyph "}) svg = RemoveAll(std::move(svg), key, "/>");
    return RemoveAll(std::move(svg), "<font ", ">");
}

std::string SvgTools::RemoveAll(std::string svg, std::string_view keyA, std::string_view keyB)
{
    // The elements are copies, so svg can be moved away and rebuilt while the loop goes on.
    for (const std::string& element : GetElements(svg, keyA, keyB))
        svg = StringUtil::Replace(std::move(svg), element, "");
    return svg;
}

std::string SvgTools::RemoveAll(std::string svg, std::string_view key)
{
    return StringUtil::Replace(std::move(svg), StringUtil::Trim(key), "");
}

std::vector<std::string> SvgTools::GetElements(std::string_view svg, std::string_view keyA, std::string_view keyB)
{
    std::vector<std::string> elements;
    // With "<!--a--><!--b-->" the first piece ends before index 8 and the search goes on there. An
    // opening without an end stops the loop, and what was found so far is returned.
    for (size_t start = 0; (start = svg.find(keyA, start)) != nowhere;) {
        const size_t end = svg.find(keyB, start + keyA.size());
        if (end == nowhere) break;
        elements.emplace_back(StringUtil::Trim(svg.substr(start, end + keyB.size() - start)));
        start = end + keyB.size();
    }
    return elements;
}

std::vector<std::string> SvgTools::GetElements(std::string_view svg, std::string_view keyVolume, std::string_view keyA,
                                               std::string_view keyB)
{
    std::vector<std::string> elements;
    for (size_t at = 0; (at = svg.find(keyVolume, at)) != nowhere; at += keyVolume.size()) {
        // Two occurrences of keyVolume inside the same element yield that element twice.
        const size_t start = svg.rfind(keyA, at), end = svg.find(keyB, at);
        if (start != nowhere && end != nowhere)
            elements.emplace_back(StringUtil::Trim(svg.substr(start, end + keyB.size() - start)));
        else
            Log::Info(
                fmt::format("no no, {}, {}, {} = _{}_ {}", at, int64_t(start), int64_t(end), svg.substr(at, 64), keyB));
    }
    return elements;
}

int SvgTools::GetCount(std::string_view svg, std::string_view key)
{
    int count = 0;
    // Counts without overlap: "aa" is once in "aaa". An empty key would match without moving on,
    // so it counts as 0.
    for (size_t at = 0; !key.empty() && (at = svg.find(key, at)) != nowhere; at += key.size()) count++;
    return count;
}

float SvgTools::GetOpacity(const Variables& variables, std::string_view key)
{
    const auto found = variables.find(key);
    if (found == variables.end()) return 0;
    // Rounds to hundredths: 0.456 becomes 45.6, then 46, then 0.46.
    return std::nearbyint(NumberText::ReadFloat(found->second).value_or(0.f) * 100) / 100;
}

SvgTools::Variables SvgTools::GetVariables(std::string_view svg)
{
    Variables variables;
    // Works outwards from each equals sign: in <rect x="5" the sign is at 7, the space before it
    // at 5 and the quotes at 8 and 10, which gives x and 5. Of a repeated name the first value
    // stays.
    for (size_t equals = 0; (equals = svg.find('=', equals)) != nowhere; equals++) {
        const size_t space = svg.rfind(' ', equals), open = svg.find('"', equals);
        const size_t close = open == nowhere ? nowhere : svg.find('"', open + 2);
        if (close == nowhere) break;
        const size_t begin = space == nowhere ? 0 : space;
        const std::string name(StringUtil::Trim(svg.substr(begin, equals - begin)));
        if (!variables.emplace(name, svg.substr(open + 1, close - open - 1)).second)
            Log::Info("SVG var already collected: " + name);
    }
    return variables;
}

std::vector<float> SvgTools::GetTransformMatrix(std::string_view svg)
{
    std::vector<float> numbers;
    const Variables variables = GetVariables(svg);
    const auto found = variables.find("transform");
    if (found == variables.end()) return numbers;
    const std::string& text = found->second;
    const size_t open = text.find('('), close = text.rfind(')');
    if (open == nowhere || close == nowhere || close < open) return numbers;
    // "matrix(1,0,0,1,5,7)" gives six numbers. An unreadable one becomes 0 rather than being
    // dropped, so the others keep their positions.
    for (std::string_view word : StringUtil::SplitAt(std::string_view(text).substr(open + 1, close - open - 1), ","))
        numbers.push_back(NumberText::ReadFloat(word).value_or(0.f));
    return numbers;
}

glm::vec4 SvgTools::GetTransformRect(std::string_view svg)
{
    const Variables variables = GetVariables(svg);
    glm::vec4 rectangle(0);
    int found = 0;
    for (const char* key : {"x", "y", "width", "height"}) {
        const auto variable = variables.find(key);
        // A missing key shifts the later values forward, but then found stays below 4 and the
        // rectangle is discarded. With all four, 10, 20, 30, 40 comes back as 10, 20, 30, -40.
        if (variable != variables.end()) rectangle[found++] = NumberText::ReadFloat(variable->second).value_or(0.f);
    }
    if (found == 4) return rectangle * glm::vec4(1, 1, 1, -1);
    std::vector<std::string> names;
    for (const auto& [name, value] : variables) names.push_back(name);
    Log::Info(fmt::format("Does not contain x,y,width,height keys. Found keys: {}", fmt::join(names, ", ")));
    return glm::vec4(0);
}
