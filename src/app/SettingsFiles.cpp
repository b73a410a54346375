#include "app/SettingsFiles.h"
#include "core/Config.h"
#include "core/Platform.h"
#include "core/Settings.h"
#include "engine/base/CommandLine.h"
#include "engine/base/DataFolder.h"
#include "engine/base/Preferences.h"
#include "engine/scene/Loop.h"
#include <filesystem>
#include <stdexcept>

namespace {
// The player's own file, or the one that the command line names.
void ReadServices()
{
    std::string named = CommandLine::After("--services"), own = DataFolder::File("services.json");
    if (!named.empty() && !Config::ReadServices(named))
        throw std::invalid_argument("There are no services in " + named);
    if (named.empty() && std::filesystem::exists(own)) Config::ReadServices(own);
}
} // namespace

void SettingsFiles::Open()
{
    Platform::SetDevelopment(CommandLine::Has("--development"));
    ReadServices();
    Preferences::Open(DataFolder::File("preferences.json"));
    Settings::Init();
    Loop::Join(Phase::EndOfFrame, CachedPrefs::Flush);
}
