#pragma once
#include "engine/scene/Asset.h"
#include "engine/scene/AssetStore.h"
#include <optional>
#include <string>
#include <string_view>

// What the program brings along: files below the folder assets beside the executable, named by path without ending.
class Resources {
public:
    static const std::string& Root();                               // the folder assets
    static void SetRoot(std::string folder);                        // tests: another folder
    static std::optional<std::string> Bytes(std::string_view path); // of a file that ends in .bytes

    template <class T> static Asset<T> Load(std::string_view path) { return Asset<T>(LoadAny(TypeOf<T>(), path)); }
    // In the background, with the answer in a later frame.
    template <class T> static void Load(std::string_view path, std::function<void(Asset<T>)> then)
    {
        LoadAny(TypeOf<T>(), path, [then = std::move(then)](auto loaded) { then(Asset<T>(std::move(loaded))); });
    }

    // Components are loaded with the template that carries them.
    template <class T> static std::type_index TypeOf()
    {
        if constexpr (std::is_base_of_v<Component, T>)
            return typeid(Object);
        else
            return typeid(T);
    }

private:
    static std::shared_ptr<Referable> LoadAny(std::type_index type, std::string_view path);
    static void LoadAny(std::type_index type, std::string_view path, AssetStore::Answer answer);
};
