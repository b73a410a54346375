#pragma once
#include "engine/scene/Resources.h"
#include <any>
#include <functional>
#include <string_view>
#include <typeinfo>
#include <utility>

// A picture that is packed with the program, and its one holder while it is shown.
class DResource {
public:
    std::string_view id, path;

    bool IsLoaded() const { return _resource.has_value(); }
    bool IsLoading() const { return _isLoading; }

    template <class T> bool Has() const // loads nothing
    {
        if (IsLoaded()) return std::any_cast<Asset<T>>(&_resource);
        return !AssetStore::FindFile(Resources::TypeOf<T>(), path).empty();
    }

    // Kept until Unload. None, with a line in the log, where there is no such asset or another type is kept.
    template <class T> Asset<T> Load() const
    {
        if (!IsLoaded()) {
            Asset<T> asset = Resources::Load<T>(path);
            if (!asset) return LogMissing(typeid(T)), asset;
            _resource = asset;
            _type = &typeid(T);
        }
        auto* asset = std::any_cast<Asset<T>>(&_resource);
        if (!asset) LogOtherType(typeid(T));
        return asset ? *asset : Asset<T>();
    }

    // Answers at once with what is kept, else later with an asset that only the caller holds; with none after Unload.
    template <class T> void LoadAsync(std::function<void(Asset<T>)> loaded) const
    {
        if (!loaded) loaded = [](Asset<T>) {};
        if (IsLoaded()) return loaded(Load<T>());
        _isLoading = true;
        Resources::Load<T>(path, [this, loaded = std::move(loaded)](Asset<T> asset) {
            if (!std::exchange(_isLoading, false))
                asset.Release();
            else if (!asset)
                LogMissing(typeid(T));
            loaded(std::move(asset));
        });
    }

    void Unload() const
    {
        _isLoading = false;
        _resource.reset();
    }

private:
    void LogMissing(const std::type_info& wanted) const;
    void LogOtherType(const std::type_info& wanted) const;

    mutable std::any _resource; // an Asset of _type
    mutable const std::type_info* _type = nullptr;
    mutable bool _isLoading = false;
};
