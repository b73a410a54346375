#include "engine/AssetFile.h"
#include <filesystem>

std::string AssetFile(std::string_view name)
{
    static const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets";
    return folder / name;
}
