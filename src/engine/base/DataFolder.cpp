/*
 * Finds the folder for the program's data and makes paths in it. Path settles on the usual place
 * at the first need unless Set named another, and File creates the folders on the way.
 */
#include "engine/base/DataFolder.h"
#include <cstdlib>
#include <filesystem>
#include <pwd.h>
#include <stdexcept>
#include <unistd.h>

namespace {
std::string folder;
} // namespace

std::string DataFolder::Usual()
{
    const char* shared = std::getenv("XDG_DATA_HOME");
    if (shared && *shared == '/') return std::string(shared) + "/zorv";
    const char* home = std::getenv("HOME");
    // The user database is asked only when HOME is missing or not absolute.
    const passwd* user = home && *home == '/' ? nullptr : getpwuid(getuid());
    if (user) home = user->pw_dir;
    return home && *home == '/' ? std::string(home) + "/.local/share/zorv" : "";
}

void DataFolder::Set(std::string path)
{
    folder = std::move(path);
}

const std::string& DataFolder::Path()
{
    if (folder.empty()) folder = Usual();
    return folder;
}

std::string DataFolder::File(std::string_view name)
{
    if (Path().empty())
        throw std::runtime_error("There is no home folder to keep anything in; --data DIR names another");
    std::filesystem::path file = Path() + "/" + std::string(name);
    // True only for a folder made just now, so the permissions of an existing one stay.
    if (std::filesystem::create_directories(Path()))
        std::filesystem::permissions(Path(), std::filesystem::perms::owner_all);
    // The name may itself contain folders.
    std::filesystem::create_directories(file.parent_path());
    return file;
}
