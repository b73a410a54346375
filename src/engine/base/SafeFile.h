#pragma once
#include <optional>
#include <string>
#include <string_view>

// Files that are never found half written: the new text replaces the old one in one step, once the disk has it.
class SafeFile {
public:
    static std::optional<std::string> Read(const std::string& path);   // none when it can't be read
    static void Write(const std::string& path, std::string_view text); // for this user alone; throws std::system_error
};
