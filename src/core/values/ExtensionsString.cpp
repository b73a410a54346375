/*
 * Joins words into identifiers and fills places in texts. Both colour methods share one helper
 * that swaps a bracketed place for the hexadecimal colour; they differ only in what stands between
 * the brackets, an index or the colour's own channels.
 */
#include "core/values/ExtensionsString.h"
#include "core/values/ColorUtil.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "core/values/ToolsString.h"
#include <fmt/format.h>

namespace Qel::Extensions {
namespace {
std::string Fill(std::string input, const std::string& place, const glm::vec4& color)
{
    return StringUtil::Replace(std::move(input), "<color=[" + place + "]>",
                               "<color=" + ColorUtil::GetHexString(color) + ">");
}
} // namespace

std::string ExtensionsString::ToCamelCase(std::string_view input)
{
    // Takes off a single space, not all of them.
    if (input.starts_with(' ')) input.remove_prefix(1);
    std::string camel;
    bool isFirst = true;
    for (std::string_view word : StringUtil::SplitAt(input, " ")) {
        // The first word is taken over as it stands; only later ones get a capital.
        camel += isFirst ? std::string(word) : StringUtil::FirstLetterToUpperCase(word);
        isFirst = false;
    }
    return camel;
}

std::string ExtensionsString::ToPascalCase(std::string_view input)
{
    return StringUtil::FirstLetterToUpperCase(ToCamelCase(input));
}

std::string ExtensionsString::OnlyAlphabetical(std::string_view input)
{
    return ToolsString::GetOnlyAlphabetical(input);
}

std::string ExtensionsString::FormatVariables(std::string input, const std::vector<std::string>& args)
{
    // "{0} of {1}" with "3" and "5" becomes "3 of 5"; a place without an argument stays in the
    // text.
    for (int i = 0; i < int(args.size()); ++i)
        input = StringUtil::Replace(std::move(input), "{" + IntUtil::ToString(i) + "}", args[std::size_t(i)]);
    return input;
}

std::string ExtensionsString::ReplaceColor(std::string input, int index, const glm::vec4& color)
{
    return Fill(std::move(input), IntUtil::ToString(index), color);
}

std::string ExtensionsString::ReplaceColors(std::string input, const std::vector<glm::vec4>& colors)
{
    // The place must spell the channels just as they are formatted here, with a space after each
    // comma and 1 rather than 1.0, or it is not found.
    for (const glm::vec4& color : colors)
        input = Fill(std::move(input), fmt::format("RGBA({}, {}, {}, {})", color.r, color.g, color.b, color.a), color);
    return input;
}
} // namespace Qel::Extensions
