/*
 * Settles at the start where settings are kept, in an order that the steps depend on: folder,
 * profile lock, services, server, preferences, settings. What HasFolder finds steers the rest:
 * without a usable folder there is no lock and no preferences file, and services are read only
 * where the command line names them. The server that the services give is noted before --server
 * may replace it, because PreferencesFile compares the two to choose its file. A wrong path and a
 * taken profile stop the start with an exception.
 */
#include "app/SettingsFiles.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "core/settings/Settings.h"
#include "engine/base/CommandLine.h"
#include "engine/base/DataFolder.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/SafeFile.h"
#include "engine/base/WebAddress.h"
#include "engine/scene/Loop.h"
#include <filesystem>
#include <fmt/format.h>
#include <memory>
#include <optional>
#include <stdexcept>

namespace {
// The player's own file, or the one that the command line names.
void ReadServices(bool hasFolder)
{
    std::string named = CommandLine::After("--services"), own = hasFolder ? DataFolder::File("services.json") : "";
    if (!named.empty() && !Config::ReadServices(named))
        throw std::invalid_argument("There are no services in " + named);
    // Without a folder own is empty, and as an empty path doesn't exist, nothing is read.
    if (named.empty() && std::filesystem::exists(own)) Config::ReadServices(own);
}

// Another server means another account, so each has settings of its own. They begin as a copy of the usual ones,
// without the account.
std::string PreferencesFile(const std::string& usualServer)
{
    const std::string usual = DataFolder::File("preferences.json");
    if (Config::ServerUrl().empty() || Config::ServerUrl() == usualServer) return usual;
    const WebAddress server(Config::ServerUrl());
    std::string name = fmt::format("preferences-{}-{}.json", server.host, server.port);
    // The key goes before host and port, so a server that has one keeps its file when its address
    // changes.
    if (!Config::serverKey().empty()) name = "preferences-" + Config::serverKey().substr(0, 16) + ".json";
    const std::string file = DataFolder::File(name);
    const std::optional<Json> former = Json::TryRead(SafeFile::Read(usual).value_or(""));
    // The copy is made once: a file that is there stays as it is, and where the usual one can't be
    // parsed the path is returned with nothing written.
    if (std::filesystem::exists(file) || !former) return file;
    Json::Object kept;
    for (const Json::Member& member : former->Members())
        if (member.first != "session" && member.first != "userID") kept.push_back(member);
    SafeFile::Write(file, Json(std::move(kept)).Write(Json::Style::Indented));
    return file;
}

// Without a folder the game runs all the same, but keeps nothing.
bool HasFolder()
{
    const std::string& folder = DataFolder::Path();
    if (folder.empty()) {
        Log::Warning("Nothing will be saved: there is no home folder; --data DIR names another");
        return false;
    }
    std::error_code unknown;
    // With an error code these calls don't throw, and a path that doesn't exist gets past this
    // check.
    if (std::filesystem::exists(folder, unknown) && !std::filesystem::is_directory(folder, unknown))
        throw std::invalid_argument("Settings and saves need a folder, and " + folder + " is none");
    try {
        std::filesystem::directory_iterator{DataFolder::File("")}; // throws where this user may not look
        return true;
    } catch (const std::filesystem::filesystem_error& failure) {
        Log::Warning(fmt::format("Nothing will be saved: {} can't be used ({})", folder, failure.code().message()));
        return false;
    }
}

// Two games would overwrite each other's saves.
void ClaimProfile()
{
    // Static, so that the lock outlives this function and lasts as long as the program.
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
    const std::string usualServer = Config::ServerUrl();
    if (CommandLine::Has("--server")) Config::SetServer(CommandLine::After("--server"));
    if (hasFolder) Preferences::Open(PreferencesFile(usualServer));
    Settings::Init();
    Loop::Join(Phase::EndOfFrame, CachedPrefs::Flush);
}
