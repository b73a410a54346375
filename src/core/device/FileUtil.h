#pragma once
#include <filesystem>

// Whole folders at once, for developer tools.
class FileUtil {
public:
    static void DeleteAll(const std::filesystem::path& directory); // what is in it; links go, what they lead to stays
    static void CopyAll(const std::filesystem::path& source, const std::filesystem::path& destination,
                        bool showEditorProgresBar = false);
};
