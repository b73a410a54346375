/*
 * Swaps the style tag of every link and continues behind each replacement. Links already in the
 * paper style do not match, so a second call changes nothing.
 */
#include "ui/elements/OnPaper.h"

std::string OnPaper(std::string text)
{
    constexpr std::string_view usual = "<style=Link>", onPaper = "<style=LinkOnPaper>";
    for (std::size_t at = 0; (at = text.find(usual, at)) != text.npos; at += onPaper.size())
        text.replace(at, usual.size(), onPaper);
    return text;
}
