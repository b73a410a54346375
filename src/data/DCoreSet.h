#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// From where the tables of one registry were made.
struct SheetConfig {
    std::string className, documentKey, settingsPath;
};

// From which documents the tables of one version of the game were made.
class DCoreSet {
public:
    std::string_view id; // the same for all
    std::string_view gameVersion;
    std::string_view className, documentID; // one registry and its document a line
    std::span<const std::string_view> settingsPath;

    const std::vector<SheetConfig>& GetSheetConfig() const;
    void Init() const { _sheetConfig.emplace(); } // from here on it has none
    std::string FileName() const { return std::string(id) + ".txt"; }

private:
    mutable std::optional<std::vector<SheetConfig>> _sheetConfig;
};
