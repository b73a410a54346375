/*
 * Keeps the texts in a map in memory and writes them to disk as one indented JSON object. Open
 * fills the map, and reads and changes then touch the map and its flags alone. A save turns the
 * whole map into text at that moment, gives it a number and hands both to Write, on a background
 * thread or the caller's own. The map and the flags have no lock, so they belong to one thread;
 * Write shares only what the mutex guards. SaveWhatIsDue, called again and again, starts the saves
 * that nobody asked for.
 */
#include "engine/base/Preferences.h"
#include "engine/base/Clock.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "engine/base/Worker.h"
#include <filesystem>
#include <fmt/format.h>
#include <map>
#include <mutex>
#include <sstream>
#include <utility>

namespace {
std::string file;
std::map<std::string, std::string, std::less<>> texts;
// A deletion makes the next SaveWhatIsDue save at once; a mere Set waits for somebody to call
// Save.
bool hasChanged = false, hasDeletion = false;
double nextTry = 0; // after a save that failed; 0 when none did
constexpr double secondsBetweenTries = 10;

// The saves of one file, one after the other; a late one never undoes a newer one.
std::mutex writing;
// Each save takes its number from the first; the second follows when its text is on disk. They
// differ while a save is under way or after the newest one failed.
uint64_t newestAsked = 0, newestWritten = 0;
bool hasFailed = false;

std::string WriteTexts()
{
    Json::Object members;
    members.reserve(texts.size());
    for (const auto& [key, text] : texts) members.emplace_back(key, text);
    return Json(std::move(members)).Write(Json::Style::Indented);
}

bool ReadTexts(const std::string& source)
{
    std::optional<Json> json = Json::TryRead(source);
    if (!json || !json->IsObject()) return false;
    for (const auto& [key, text] : json->Members()) {
        // Drops what was read so far, so that ReadWholeLines starts from an empty map.
        if (!text.As<std::string>()) return texts.clear(), false;
        texts[key] = *text.As<std::string>();
    }
    return true;
}

// Of a broken file, what stands on whole lines: each text has one.
void ReadWholeLines(const std::string& source)
{
    std::istringstream lines(source);
    for (std::string line; std::getline(lines, line);) {
        // The line becomes an object of its own, without its trailing comma: from "volume": "7",
        // comes {"volume": "7"}. The outer braces and cut lines don't parse or have no members,
        // and are skipped.
        std::optional<Json> json = Json::TryRead("{" + line.substr(0, line.find_last_not_of(", \r") + 1) + "}");
        if (!json || json->Members().empty()) continue;
        const auto& [key, text] = json->Members().front();
        if (text.As<std::string>()) texts[key] = *text.As<std::string>();
    }
    // The file they came from is about to be renamed, so the rescued texts need a save to be on
    // disk under the usual name again.
    hasChanged = !texts.empty();
}

bool Write(const std::string& path, const std::string& text, uint64_t number)
{
    std::lock_guard lock(writing);
    // When save 5 gets the lock before save 4, then 4 writes nothing and still counts as written,
    // since the disk has newer texts.
    if (number < newestWritten) return true;
    try {
        SafeFile::Write(path, text);
        newestWritten = number;
        if (std::exchange(hasFailed, false)) Log::Info("The preferences are saved again");
        return true;
    } catch (const std::exception& failure) {
        if (!std::exchange(hasFailed, true)) // said once, however often it is tried again
            Log::Error(std::string("The preferences could not be saved: ") + failure.what());
        return false;
    }
}

bool IsAllWritten()
{
    std::lock_guard lock(writing);
    return newestWritten == newestAsked;
}

// What a killed game left half written. No other one writes here: the profile is this one's.
void RemoveLeftovers(const std::filesystem::path& path)
{
    std::error_code unknown;
    // A folder that can't be listed gives an empty round through the loop.
    for (const auto& entry : std::filesystem::directory_iterator(path.parent_path(), unknown)) {
        const std::string name = entry.path().filename();
        // Matches the names that SafeFile::Write gives its unfinished files: the path, a process
        // number and .new.
        if (name.starts_with(path.filename().string() + ".") && name.ends_with(".new"))
            std::filesystem::remove(entry.path(), unknown);
    }
}

// Another name, so that whoever mends the file finds it whole.
void SetAside(const std::string& path)
{
    std::string aside;
    // Counts up to the first free name, so files set aside earlier are kept.
    for (int i = 1; std::filesystem::exists(aside = path + ".unreadable" + std::to_string(i)); ++i) {
    }
    std::error_code failure;
    std::filesystem::rename(path, aside, failure);
    if (failure) {
        // Without a path Save and SaveNow do nothing, which keeps the unreadable file from being
        // overwritten.
        file.clear();
        Log::Error("The preferences can't be read, nor set aside; nothing will be saved: " + path);
    } else {
        Log::Error(fmt::format("The preferences can't be read as a whole: {} of them go on, the file was set aside: {}",
                               texts.size(), aside));
    }
}
} // namespace

void Preferences::Open(std::string path)
{
    Reset();
    file = std::move(path);
    RemoveLeftovers(file);
    std::error_code unknown;
    // No file yet is the normal first start. If even that can't be told, the file is treated as
    // unreadable below.
    if (!std::filesystem::exists(file, unknown) && !unknown) return;
    std::optional<std::string> source = SafeFile::Read(file);
    if (source && ReadTexts(*source)) return;
    ReadWholeLines(source.value_or(""));
    SetAside(file);
}

std::optional<std::string> Preferences::Get(std::string_view key)
{
    auto found = texts.find(key);
    return found == texts.end() ? std::nullopt : std::optional(found->second);
}

void Preferences::Set(std::string_view key, std::string_view text)
{
    texts.insert_or_assign(std::string(key), std::string(text));
    hasChanged = true;
}

bool Preferences::Has(std::string_view key)
{
    return texts.find(key) != texts.end();
}

void Preferences::Delete(std::string_view key)
{
    auto found = texts.find(key);
    if (found == texts.end()) return;
    texts.erase(found);
    hasChanged = hasDeletion = true;
}

void Preferences::DeleteAll()
{
    if (texts.empty()) return;
    texts.clear();
    hasChanged = hasDeletion = true;
}

void Preferences::Save()
{
    if (!hasChanged || file.empty()) return;
    // Cleared before the result is known: a Set during the writing marks a change again, and that
    // mark must not be lost when the writing succeeds.
    hasChanged = hasDeletion = false;
    nextTry = 0;
    // The text is made here, on the caller's thread; the background job works on its own copies
    // and never sees the map.
    auto write = [path = file, text = WriteTexts(), number = ++newestAsked] { return Write(path, text, number); };
    BackgroundResult(write, [path = file](bool isWritten) {
        // Another file may have been opened in the meantime; its state must not change for a
        // failure of the old one.
        if (isWritten || path != file) return;
        hasChanged = true;
        // A failure at second 50 is tried again from second 60 on.
        nextTry = Clock::Real() + secondsBetweenTries;
    });
}

bool Preferences::SaveNow()
{
    // Even without a change a background save may still be on its way or have failed. Then the
    // texts are written here under a newer number, and the late one is skipped.
    if (file.empty() || (!hasChanged && IsAllWritten())) return true;
    bool isWritten = Write(file, WriteTexts(), ++newestAsked);
    // After a failure both flags are up, so the next SaveWhatIsDue tries again.
    hasChanged = hasDeletion = !isWritten;
    return isWritten;
}

void Preferences::SaveWhatIsDue()
{
    if (hasDeletion || (nextTry > 0 && Clock::Real() >= nextTry)) Save();
}

void Preferences::Reset()
{
    file.clear();
    texts.clear();
    hasChanged = hasDeletion = false;
    nextTry = 0;
    // A background save may be using this flag right now. The two numbers go on counting, so none
    // is given out twice.
    std::lock_guard lock(writing);
    hasFailed = false;
}
