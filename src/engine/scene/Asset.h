#pragma once
#include "engine/scene/Object.h"
#include <memory>

// Keeps a loaded asset in memory: the last of its holders frees it. For a component type it holds the template and
// refers to the component on it. A cloned component's assets start empty.
template <class T> class Asset {
public:
    Asset() = default;
    explicit Asset(std::shared_ptr<Referable> loaded) : _loaded(std::move(loaded))
    {
        if constexpr (std::is_base_of_v<Component, T>) {
            if (auto* object = dynamic_cast<Object*>(_loaded.get())) _asset = object->Get<T>();
        } else {
            _asset = dynamic_cast<T*>(_loaded.get());
        }
        if (!_asset) _loaded.reset();
    }
    Asset(const Asset& other)
    {
        if (!Cloning::IsActive()) _loaded = other._loaded, _asset = other._asset;
    }
    Asset(Asset&&) noexcept = default;
    Asset& operator=(Asset other) noexcept
    {
        std::swap(_loaded, other._loaded);
        std::swap(_asset, other._asset);
        return *this;
    }

    void Release() { *this = {}; }
    T* Get() const { return _asset.Get(); }
    T* operator->() const { return &*_asset; }
    T& operator*() const { return *_asset; }
    explicit operator bool() const { return bool(_asset); }

private:
    std::shared_ptr<Referable> _loaded;
    Ref<T> _asset;
};
