#pragma once
#include "core/settings/CurrentLanguage.h"
#include "engine/base/Json.h"
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

// What an operator edits: the files of server/content/, each by its name. A changed file counts within a few seconds; a
// broken one is told once, and the former stays. Texts come in the language of whoever asks where the file names a row
// of texts/en/extra.toml ("server_…"), else as they are written.
class Content {
public:
    explicit Content(std::string folder); // throws when it isn't there or holds a broken file
    const Json& operator[](const std::string& file);
    static std::string InLanguage(const std::string& text);

private:
    struct File {
        std::filesystem::file_time_type changed;
        int64_t looked = 0;
        Json written;
        std::map<eLanguage, Json> values, former; // which a caller may still look at
    };
    void Read(const std::string& name, File& file);

    std::string _folder;
    std::map<std::string, File> _files;
};
