/*
 * Collects problems in a set, so Tell prints them by file and line, and the same one added twice
 * appears once.
 */
#include "Problems.h"
#include <fmt/format.h>

void Problems::Add(const toml::source_region& place, const std::string& text)
{
    _problems.insert({{place.path ? *place.path : "", place.begin.line}, text});
}

void Problems::Add(const std::string& file, const std::string& text)
{
    _problems.insert({{file, 1}, text});
}

bool Problems::Tell() const
{
    for (const auto& [place, text] : _problems)
        fmt::print(stderr, "{}:{}: error: {}\n", place.first, place.second, text);
    return !_problems.empty();
}
