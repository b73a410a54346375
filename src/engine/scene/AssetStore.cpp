/*
 * Loads files through readers registered by type and ending, and keeps one entry for each pair of
 * type and file, so that all holders share one asset. Reading may happen on a worker and yields a
 * Finish; making the asset, remembering it and answering belong to the main thread. The entries
 * hold assets weakly, so a file is read again once its last holder has let go. Requests that come
 * while a file is being read wait in its entry and share that one read.
 */
#include "engine/scene/AssetStore.h"
#include "engine/base/Contain.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/Worker.h"
#include "engine/scene/Resources.h"
#include <algorithm>
#include <filesystem>
#include <map>
#include <utility>
#include <vector>

namespace {
struct Format {
    std::string ending;
    AssetStore::Reader reader;
};

struct Entry {
    std::weak_ptr<Referable> asset;
    Ref<Referable> isThere; // a template can go before its holders, with the whole scene
    // Not empty means that a read is under way, so only the first to wait starts one.
    std::vector<AssetStore::Answer> waiting;
};

auto& Formats()
{
    static std::map<std::type_index, std::vector<Format>> formats;
    return formats;
}

auto& Entries()
{
    static std::map<std::pair<std::type_index, std::string>, Entry> entries;
    return entries;
}

Entry& EntryOf(std::type_index type, const std::string& file)
{
    return Entries()[{type, file}];
}

std::shared_ptr<Referable> Remember(std::type_index type, const std::string& file, std::shared_ptr<Referable> asset)
{
    EntryOf(type, file).asset = asset;
    EntryOf(type, file).isThere = asset.get();
    return asset;
}

const Format* FormatOf(std::type_index type, std::string_view file)
{
    // Endings are tried in the order they were added: with ".json" before ".map.json", the file
    // "x.map.json" goes to the reader of ".json".
    for (const Format& format : Formats()[type])
        if (file.ends_with(format.ending)) return &format;
    return nullptr;
}

// A file that is missing or broken becomes none and one warning.
std::shared_ptr<Referable> Make(const AssetStore::Finish& finish, const std::string& file)
{
    std::shared_ptr<Referable> asset;
    if (finish) Contain("Loading " + file, nullptr, [&] { asset = finish(); });
    if (!asset) Log::Warning("No asset could be made of " + file);
    return asset;
}

AssetStore::Finish Read(const AssetStore::Reader& reader, const std::string& file)
{
    // What a reader throws is kept and thrown again by the Finish, so that it surfaces inside
    // Make, which contains it and warns.
    try {
        return reader(Resources::Root() + "/" + file);
    } catch (...) { // told on the main thread
        return
            [failure = std::current_exception()]() -> std::shared_ptr<Referable> { std::rethrow_exception(failure); };
    }
}
} // namespace

void AssetStore::AddReader(std::type_index type, std::string ending, Reader reader)
{
    Formats()[type].push_back({std::move(ending), std::move(reader)});
}

std::shared_ptr<Referable> AssetStore::Loaded(std::type_index type, const std::string& file)
{
    Entry& entry = EntryOf(type, file);
    // Both are asked, because holders can keep the memory of a destroyed template alive, and lock
    // alone would still hand it out.
    return entry.isThere ? entry.asset.lock() : nullptr;
}

std::shared_ptr<Referable> AssetStore::Load(std::type_index type, const std::string& file)
{
    if (auto asset = Loaded(type, file)) return asset;
    const Format* format = FormatOf(type, file);
    return Remember(type, file, Make(format ? Read(format->reader, file) : nullptr, file));
}

void AssetStore::Load(std::type_index type, const std::string& file, Answer answer)
{
    if (auto asset = Loaded(type, file)) {
        MainThread::Post([answer = std::move(answer), asset] { answer(asset); });
        return;
    }
    Entry& entry = EntryOf(type, file);
    entry.waiting.push_back(std::move(answer));
    if (entry.waiting.size() > 1) return;

    const Format* format = FormatOf(type, file);
    // The reader and the file name are copied for the worker: format points into a vector that
    // moves its elements when AddReader lets it grow.
    auto read = [reader = format ? format->reader : nullptr, file] { return reader ? Read(reader, file) : nullptr; };
    BackgroundResult(read, [type, file](Finish finish) {
        auto asset = Loaded(type, file); // somebody may have needed it at once meanwhile
        if (!asset) asset = Remember(type, file, Make(finish, file));
        // The list is emptied before the answers run, so an answer that asks for the same file
        // again doesn't add to the list being walked.
        for (Answer& one : std::exchange(EntryOf(type, file).waiting, {}))
            Contain("Asset's answer", nullptr, [&] { one(asset); });
    });
}

void AssetStore::Reset()
{
    for (auto& [file, entry] : Entries()) entry.waiting.clear();
}

std::string AssetStore::FindFile(std::type_index type, std::string_view path)
{
    std::filesystem::path steps(path);
    // Steps are compared whole: "a/../b" finds nothing, while a name such as "a..b" may pass.
    if (steps.is_absolute() || std::find(steps.begin(), steps.end(), "..") != steps.end()) return {};
    for (const Format& format : Formats()[type]) {
        std::string file = std::string(path) + format.ending;
        if (std::filesystem::exists(Resources::Root() + "/" + file)) return file;
    }
    return {};
}

bool AssetStore::IsReadable(std::type_index type, std::string_view file)
{
    // Goes by the ending alone; the file needn't exist.
    return FormatOf(type, file);
}
