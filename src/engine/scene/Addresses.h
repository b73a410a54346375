#pragma once
#include "engine/scene/Resources.h"

// Assets by address: an exact text that a manifest leads to a file, never a path or a web address itself. The manifests
// are all files assets/addresses/*.json, each an object of addresses and files below assets.
class Addresses {
public:
    // Answers before it returns when the asset is loaded already, else in a later frame; with none when there is none.
    template <class T> static void Load(const std::string& address, std::function<void(Asset<T>)> then)
    {
        LoadAny(Resources::TypeOf<T>(), address,
                [then = std::move(then)](auto loaded) { then(Asset<T>(std::move(loaded))); });
    }
    static std::vector<std::string> All(); // sorted
    static bool Has(const std::string& address);
    template <class T> static bool Is(const std::string& address) // of this kind: Texture, Sound, Object for templates…
    {
        return AssetStore::IsReadable(Resources::TypeOf<T>(), FileOf(address));
    }

private:
    static std::string FileOf(const std::string& address); // empty when unknown
    static void LoadAny(std::type_index type, const std::string& address, AssetStore::Answer answer);
};
