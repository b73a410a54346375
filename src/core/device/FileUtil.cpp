/*
 * Empties or copies whole folders. Both operations log an error and return if a folder is not
 * there, and both list the entries before they change anything. Other failures of the file system
 * are thrown as exceptions.
 */
#include "core/device/FileUtil.h"
#include "engine/base/Log.h"
#include <vector>

namespace fs = std::filesystem;

namespace {
bool Exists(const fs::path& directory, std::string_view otherwise)
{
    if (fs::is_directory(directory)) return true;
    Log::Error(std::string(otherwise) + fs::absolute(directory).string());
    return false;
}
} // namespace

void FileUtil::DeleteAll(const fs::path& directory)
{
    if (!Exists(directory, "Directory does no exist: ")) return;
    // Listed first, because removing entries during the iteration would leave open which ones it
    // still visits.
    std::vector<fs::path> entries(fs::directory_iterator(directory), fs::directory_iterator{});
    for (const fs::path& entry : entries) fs::remove_all(entry);
}

void FileUtil::CopyAll(const fs::path& source, const fs::path& destination, bool showEditorProgresBar)
{
    if (!Exists(source, "Source directory does no exist: ")) return;
    // Listed first: the destination may lie inside the source.
    std::vector<fs::directory_entry> entries(fs::recursive_directory_iterator(source),
                                             fs::recursive_directory_iterator{});
    // Taking the error code keeps this call from throwing; the check below then reports a folder
    // that could not be made.
    std::error_code failure;
    fs::create_directories(destination, failure);
    if (!Exists(destination, "Destination directory does no exist: ")) return;
    // A folder is listed before its contents, so it exists in the copy by the time its files
    // arrive. A link to a file is copied as the file's contents, a link to a folder is left out.
    for (const fs::directory_entry& entry : entries) {
        // With source "a" and destination "d", "a/b/c.txt" goes to "d/b/c.txt".
        fs::path copy = destination / entry.path().lexically_relative(source);
        if (entry.is_regular_file())
            fs::copy_file(entry.path(), copy, fs::copy_options::overwrite_existing);
        else if (entry.is_directory() && !entry.is_symlink())
            fs::create_directories(copy);
    }
}
