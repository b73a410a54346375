#pragma once
#include <set>
#include <string>
#include <toml++/toml.h>
#include <utility>

// What is wrong in the files, each with its place. All of it is told at once, so that one build shows every fault.
class Problems {
public:
    void Add(const toml::source_region& place, const std::string& text);
    void Add(const std::string& file, const std::string& text);
    bool Tell() const; // false when there was nothing to tell

private:
    std::set<std::pair<std::pair<std::string, toml::source_index>, std::string>> _problems;
};
