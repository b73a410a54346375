/*
 * Loads assets by type and name at the first request and holds them until Reset, so that users of
 * the bare pointers from Get needn't own anything until then.
 */
#include "engine/scene/Library.h"
#include "engine/base/Log.h"
#include <map>

namespace {
struct Shelf {
    std::string folder;
    std::map<std::string, std::shared_ptr<Referable>, std::less<>> assets;
};
std::map<std::type_index, Shelf> shelves;
} // namespace

void Library::Open(std::type_index type, std::string folder)
{
    shelves[type].folder = std::move(folder);
}

bool Library::IsOpen(std::type_index type)
{
    return shelves.contains(type);
}

Referable* Library::Get(std::type_index type, std::string_view name)
{
    auto shelf = shelves.find(type);
    if (shelf == shelves.end()) return nullptr;
    auto& [folder, assets] = shelf->second;
    // The transparent std::less<> of the map lets a string_view be looked up without making a
    // string.
    if (auto known = assets.find(name); known != assets.end()) return known->second.get();

    std::string file = AssetStore::FindFile(type, folder + "/" + std::string(name));
    auto asset = file.empty() ? nullptr : AssetStore::Load(type, file);
    // A miss isn't remembered, so the next request for the name searches the folder and warns
    // again.
    if (!asset) {
        Log::Warning("There is no \"" + std::string(name) + "\" in the library of " + folder);
        return nullptr;
    }
    return assets.emplace(name, std::move(asset)).first->second.get();
}

void Library::Reset()
{
    // The folders go too, so each type has to be opened anew.
    shelves.clear();
}
