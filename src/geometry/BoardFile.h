#pragma once
#include <string>

// A board's file: its description as text, which the match reads, and after it the geometry, which is read only when
// the board is shown.
class BoardFile {
public:
    static std::string ReadDescription(const std::string& path);
    static std::string ReadGeometry(const std::string& path);
    static void Write(const std::string& path, const std::string& description, const std::string& geometry);
};
