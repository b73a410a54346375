#pragma once
#include "assets/PooledInstance.h"
#include "assets/PrefabPoolDescriptor.h"
#include <list>

// The copies of one template: idle ones wait below the pool's object, inactive.
class PrefabPool {
public:
    PrefabPool(Object& pool, PrefabPoolDescriptor descriptor) : _pool(pool), _descriptor(std::move(descriptor)) {}
    PrefabPool(const PrefabPool&) = delete;
    ~PrefabPool() { DestroyAll(); }
    void Initialize(); // makes the first copies

    Object* Spawn(); // none when it has no copy to give
    template <class T> T* Spawn();
    void Despawn(PooledInstance& instance);
    void Despawn(Object& object);
    void DespawnAll();
    void DestroyAll();

    Object* Prefab() const { return _descriptor.prefab.Get(); }
    int IdleCount() const { return int(_idle.size()); }

private:
    using Instances = std::list<Ref<PooledInstance>>; // copies that others destroyed read as none
    PooledInstance* Take();
    PooledInstance* Exhausted();
    void Grow(int count);
    void PutBack(PooledInstance& instance);
    template <class Handler> void Notify(Object& copy, void (Handler::*call)()) const;
    void TellSpawned(Object& copy) const;
    void TellNearest(Object& copy) const;

    Object& _pool;
    PrefabPoolDescriptor _descriptor;
    Instances _idle, _active; // first in, first out
};

template <class T> T* PrefabPool::Spawn()
{
    PooledInstance* instance = Take();
    if (!instance) return nullptr;
    T* component = instance->Self().template Get<T>();
    if (component)
        TellSpawned(instance->Self());
    else
        PutBack(*instance);
    return component;
}
