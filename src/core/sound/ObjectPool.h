#pragma once
#include "core/sound/ISession.h"
#include "engine/base/Random.h"
#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

// Lends out items that are costly to make, up to a number at once. It makes one when none is free.
template <class T> class ObjectPool {
public:
    using dReturnClass = std::function<std::unique_ptr<T>()>;

    ObjectPool(int maxSize, dReturnClass create) : _maxSize(maxSize), _create(std::move(create)) {}

    T* Get(); // none when all are in use
    void Free(T* item);
    void FreeAll();
    const std::vector<std::unique_ptr<T>>& items() const { return _used; } // in use

private:
    int _maxSize;
    dReturnClass _create;
    std::vector<std::unique_ptr<T>> _free, _used;
};

template <class T> T* ObjectPool<T>::Get()
{
    if (!_free.empty()) {
        auto chosen = _free.begin() + Random::Range(0, int(_free.size()));
        _used.push_back(std::move(*chosen));
        _free.erase(chosen);
        _used.back()->Reset();
        return _used.back().get();
    }
    if (int(_used.size()) >= _maxSize || !_create) return nullptr;
    _used.push_back(_create());
    T* item = _used.back().get();
    item->Init();
    return item;
}

template <class T> void ObjectPool<T>::Free(T* item)
{
    auto found = std::find_if(_used.begin(), _used.end(), [item](const auto& used) { return used.get() == item; });
    if (found == _used.end()) return;
    _free.push_back(std::move(*found));
    _used.erase(found);
}

template <class T> void ObjectPool<T>::FreeAll()
{
    while (!_used.empty()) Free(_used.front().get());
}
