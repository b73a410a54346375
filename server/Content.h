#pragma once
#include "engine/base/Json.h"
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

// What an operator edits: the files of server/content/, each by its name. A changed file counts within a few seconds; a
// broken one is told once, and the former stays.
class Content {
public:
    explicit Content(std::string folder); // throws when it isn't there
    const Json& operator[](const std::string& file);

private:
    struct File {
        std::filesystem::file_time_type written;
        int64_t looked = 0;
        Json values;
    };
    void Read(const std::string& name, File& file);

    std::string _folder;
    std::map<std::string, File> _files;
};
