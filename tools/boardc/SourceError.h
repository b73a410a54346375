#pragma once
#include <stdexcept>
#include <string>

// A fault in a board's source, with its place: "boards/classic.toml:12: …".
struct SourceError : std::runtime_error {
    SourceError(const std::string& where, const std::string& what) : std::runtime_error(where + ": " + what) {}
};
