/*
 * Merges the address manifests below the resources' root into one map, kept until that root
 * changes, and answers look-ups from it; LoadAny turns an address into a file name and leaves the
 * loading to AssetStore.
 */
#include "engine/scene/Addresses.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/SafeFile.h"
#include <algorithm>
#include <filesystem>
#include <unordered_map>

namespace {
using Manifest = std::unordered_map<std::string, std::string>;

Manifest ReadAll(const std::string& root)
{
    Manifest manifest;
    // With the error code, a folder that isn't there gives an empty manifest instead of an
    // exception.
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(root + "/addresses", none)) {
        Json listed = Json::Read(SafeFile::Read(file.path()).value_or(""));
        // The files come in no fixed order and a later entry replaces an earlier one, so an
        // address belongs in one file only. A target that isn't text is kept as empty: Has then
        // says yes, while FileOf gives nothing.
        for (const auto& [address, target] : listed.Members())
            manifest[address] = target.To<std::string>().value_or("");
    }
    return manifest;
}

const Manifest& Now()
{
    static std::string root;
    static Manifest manifest;
    // A manifest that is edited while the root stays the same isn't read again.
    if (root != Resources::Root()) {
        root = Resources::Root();
        manifest = ReadAll(root);
    }
    return manifest;
}
} // namespace

std::vector<std::string> Addresses::All()
{
    std::vector<std::string> all;
    for (const auto& [address, file] : Now()) all.push_back(address);
    std::ranges::sort(all);
    return all;
}

bool Addresses::Has(const std::string& address)
{
    return Now().contains(address);
}

std::string Addresses::FileOf(const std::string& address)
{
    auto found = Now().find(address);
    return found == Now().end() ? std::string() : found->second;
}

void Addresses::LoadAny(std::type_index type, const std::string& address, AssetStore::Answer answer)
{
    std::string file = FileOf(address);
    if (auto asset = AssetStore::Loaded(type, file)) return answer(asset);
    if (AssetStore::IsReadable(type, file)) return AssetStore::Load(type, file, std::move(answer));
    Log::Warning("There is no such asset at the address \"" + address + "\"");
    // Posted, so that this answer too comes after the caller has returned.
    MainThread::Post([answer = std::move(answer)] { answer(nullptr); });
}
