#include "app/SettingsFiles.h"
#include "core/Config.h"
#include "core/Platform.h"
#include "core/Settings.h"
#include "engine/base/CommandLine.h"
#include "engine/base/DataFolder.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/SafeFile.h"
#include "engine/scene/Loop.h"
#include <filesystem>
#include <fmt/format.h>
#include <memory>
#include <stdexcept>

namespace {
// The player's own file, or the one that the command line names.
void ReadServices(bool hasFolder)
{
    std::string named = CommandLine::After("--services"), own = hasFolder ? DataFolder::File("services.json") : "";
    if (!named.empty() && !Config::ReadServices(named))
        throw std::invalid_argument("There are no services in " + named);
    if (named.empty() && std::filesystem::exists(own)) Config::ReadServices(own);
}

// Without a folder the game runs all the same, but keeps nothing.
bool HasFolder()
{
    const std::string& folder = DataFolder::Path();
    std::error_code unknown;
    if (std::filesystem::exists(folder, unknown) && !std::filesystem::is_directory(folder, unknown))
        throw std::invalid_argument("Settings and saves need a folder, and " + folder + " is none");
    try {
        DataFolder::File("");
        return true;
    } catch (const std::filesystem::filesystem_error& failure) {
        Log::Warning(fmt::format("Nothing will be saved: {} can't be made ({})", folder, failure.code().message()));
        return false;
    }
}

// Two games would overwrite each other's saves.
void ClaimProfile()
{
    static std::unique_ptr<FileLock> lock;
    lock = std::make_unique<FileLock>(DataFolder::File("profile.lock"));
    if (lock->IsTaken())
        throw std::runtime_error(
            fmt::format("Another game uses the profile in {}; --data DIR gives this one its own", DataFolder::Path()));
}
} // namespace

void SettingsFiles::Open()
{
    Platform::SetDevelopment(CommandLine::Has("--development"));
    const bool hasFolder = HasFolder();
    if (hasFolder) ClaimProfile();
    ReadServices(hasFolder);
    if (hasFolder) Preferences::Open(DataFolder::File("preferences.json"));
    Settings::Init();
    Loop::Join(Phase::EndOfFrame, CachedPrefs::Flush);
}
