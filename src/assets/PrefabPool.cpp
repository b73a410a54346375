/*
 * Moves copies of one template between two lists, idle and active. Both Spawn variants go through
 * Take, which asks Exhausted when nothing is idle, and then tell the handlers; Despawn goes
 * through PutBack and tells them afterwards. New arrivals join the end of a list and takers use
 * the front, so the front of the active list is the copy that has been out longest. Others may
 * destroy copies at any time, so entries are checked before use.
 */
#include "assets/PrefabPool.h"
#include "engine/base/Contain.h"
#include "engine/base/Log.h"
#include <algorithm>

void PrefabPool::Initialize()
{
    Grow(_descriptor.count);
}

void PrefabPool::Grow(int count)
{
    for (int i = 0; i < count && Prefab(); ++i) {
        Object& copy = Prefab()->Clone(&_pool);
        copy.SetActive(false);
        PooledInstance& instance = copy.Add<PooledInstance>();
        instance.Bind(*this);
        _idle.emplace_back(instance);
    }
}

PooledInstance* PrefabPool::Take()
{
    // Dead entries go first, so that the front of either list is a living copy, here and in
    // Exhausted.
    _idle.remove_if([](const auto& one) { return !one; });
    _active.remove_if([](const auto& one) { return !one; });
    PooledInstance* instance = _idle.empty() ? Exhausted() : _idle.front().Get();
    if (!instance) return nullptr;
    // Splicing moves the entry to the end of the active list, which keeps that list in the order
    // of lending.
    _active.splice(_active.end(), _idle, std::find(_idle.begin(), _idle.end(), instance));
    // Set before the copy is activated, so code that runs on activation already sees it as
    // spawned.
    instance->_isSpawned = true;
    instance->Self().SetActive(true);
    return instance;
}

// There is no idle copy: what the pool's type says.
PooledInstance* PrefabPool::Exhausted()
{
    const std::string name = Prefab() ? Prefab()->Name() : "none";
    switch (_descriptor.type) {
    case PrefabPoolType::Flexible:
        if (_descriptor.growSize <= 0)
            Log::Error("Prefab pool type is Flexible, but does not allow growth (" + name + ")", &_pool);
        // With growSize 4, four copies are made, the first is lent and three stay idle. With 0
        // nothing is made and the caller gets none.
        Grow(_descriptor.growSize);
        break;
    case PrefabPoolType::Fixed:
        if (_descriptor.errorIfExhausted) Log::Error("Fixed prefab pool is exhausted (" + name + ")", &_pool);
        break;
    case PrefabPoolType::FIFO:
        if (_active.empty())
            Log::Error("Prefab pool type is FIFO, but there are no instances (" + name + ")", &_pool);
        else
            Despawn(*_active.front());
        break;
    }
    return _idle.empty() ? nullptr : _idle.front().Get();
}

Object* PrefabPool::Spawn()
{
    PooledInstance* instance = Take();
    if (!instance) return nullptr;
    Object& copy = instance->Self();
    TellNearest(copy);
    return &copy;
}

void PrefabPool::Despawn(PooledInstance& instance)
{
    if (instance.GetPrefabPool() != this)
        return Log::Error("Prefab does not belong to pool: " + (Prefab() ? Prefab()->Name() : "none"),
                          &instance.Self());
    // A second despawn ends here. PutBack relies on this, as it must find the copy in the active
    // list.
    if (!instance.IsSpawned()) return;
    // Reparenting and deactivating can run other code that destroys the copy; the Ref then reads
    // as none and nobody is told.
    Ref<PooledInstance> copy(instance);
    PutBack(instance);
    if (copy) Notify(copy->Self(), &IPooledInstanceDespawnedHandler::OnPooledInstanceDespawned);
}

void PrefabPool::Despawn(Object& object)
{
    PooledInstance* instance = object.Get<PooledInstance>();
    if (!instance) return Log::Error("Tried to despawn an object that is not pooled", &object);
    Despawn(*instance);
}

void PrefabPool::PutBack(PooledInstance& instance)
{
    // Spawn<T> also comes here, when the copy lacks the wanted component; handlers hear nothing
    // then.
    _idle.splice(_idle.end(), _active, std::find(_active.begin(), _active.end(), &instance));
    // Cleared before the next two steps, so that a Despawn called from within them returns at
    // once.
    instance._isSpawned = false;
    instance.Self().SetParent(&_pool, Keep::World);
    instance.Self().SetActive(false);
}

void PrefabPool::DespawnAll()
{
    // Walks over a copy of the list, because each Despawn moves an entry from _active to _idle
    // under the loop.
    for (const Ref<PooledInstance>& one : Instances(_active))
        if (one) Despawn(*one);
}

void PrefabPool::DestroyAll()
{
    for (Instances* list : {&_idle, &_active}) {
        for (const Ref<PooledInstance>& one : *list)
            if (one) one->Self().Destroy();
        list->clear();
    }
}

void PrefabPool::TellSpawned(Object& copy) const
{
    Notify(copy, &IPooledInstanceSpawnedHandler::OnPooledInstanceSpawned);
}

// Who takes a copy without asking for a component lets the nearest object answer for it: the copy, or one above.
void PrefabPool::TellNearest(Object& copy) const
{
    if (_descriptor.eventExecution == EventExecution::None) return;
    std::vector<IPooledInstanceSpawnedHandler*> handlers;
    // Climbs until an object has enabled handlers, and calls all of that object's. If the copy has
    // none and its parent has two, both are called and nobody further up. With Self it doesn't
    // climb.
    for (Object* object = &copy; object && handlers.empty(); object = object->Parent()) {
        for (const auto& component : object->Components())
            if (auto* handler = dynamic_cast<IPooledInstanceSpawnedHandler*>(component.get());
                handler && component->IsEnabled())
                handlers.push_back(handler);
        if (_descriptor.eventExecution == EventExecution::Self) break;
    }
    for (IPooledInstanceSpawnedHandler* handler : handlers)
        Contain("Pooled instance", &copy, [&] { handler->OnPooledInstanceSpawned(); });
}

template <class Handler> void PrefabPool::Notify(Object& copy, void (Handler::*call)()) const
{
    std::vector<Handler*> handlers;
    if (_descriptor.eventExecution == EventExecution::Hierarchy) {
        // Inactive ones must be included: on despawn the copy is already switched off.
        copy.GetBelow(handlers, Inactive::Include);
    } else if (_descriptor.eventExecution == EventExecution::Self) {
        for (const auto& component : copy.Components())
            if (auto* handler = dynamic_cast<Handler*>(component.get())) handlers.push_back(handler);
    }
    for (Handler* handler : handlers) Contain("Pooled instance", &copy, [&] { (handler->*call)(); });
}
