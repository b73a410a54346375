/*
 * Keeps a table of living pools by their objects' names, and lets a pool pass each request on to
 * the PrefabPool of the template in question. Layout settings and added descriptors are only
 * collected at first; Initialize turns them into PrefabPools, so a descriptor that comes later has
 * no effect. Lookups by name go through a map, those by template compare addresses. Created enters
 * the pool in the table, and Destroyed takes it out and destroys its copies.
 */
#include "assets/Pool.h"
#include "engine/base/Log.h"
#include "engine/canvas/LayoutNode.h"

namespace {
auto& Registered()
{
    static std::map<std::string, Ref<Pool>, std::less<>> pools;
    return pools;
}
} // namespace

Pool* Pools::Get(std::string_view name)
{
    auto found = Registered().find(name);
    return found == Registered().end() ? nullptr : found->second.Get();
}

Pool* Pools::Get(const Object& prefab)
{
    for (const auto& [name, pool] : Registered())
        if (pool && pool->Contains(&prefab)) return pool.Get();
    return nullptr;
}

void Pools::Register(Pool& pool)
{
    Ref<Pool>& place = Registered()[pool.Self().Name()];
    // The first pool keeps the name. The second stays out of the table but still works for whoever
    // holds it directly.
    if (place && place != &pool) return Log::Error("A pool with this name already exists", &pool.Self());
    place = pool;
}

void Pools::Deregister(Pool& pool)
{
    // Goes by identity, not by name, so a pool that was refused for its name cannot push out the
    // one that holds it. Entries whose pool is gone are swept out, too.
    std::erase_if(Registered(), [&pool](const auto& one) { return !one.second || one.second == &pool; });
}

void Pool::Read(const LayoutNode& settings)
{
    settings.Link("prefab", _written.prefab);
    settings.Read("count", _written.count);
    settings.Read("grow", _written.growSize);
    settings.Read(
        "type", _written.type,
        {{"flexible", PrefabPoolType::Flexible}, {"fixed", PrefabPoolType::Fixed}, {"fifo", PrefabPoolType::FIFO}});
    settings.Read("tells", _written.eventExecution,
                  {{"self", EventExecution::Self}, {"all", EventExecution::Hierarchy}});
    settings.Read("initialized", _autoInitialize);
}

void Pool::Created()
{
    Pools::Register(*this);
    if (_autoInitialize) Initialize();
}

void Pool::Destroyed()
{
    Pools::Deregister(*this);
    // The map holds plain pointers into _pools, so it is emptied first. Clearing _pools then
    // destroys the copies, lent ones included.
    _poolsByName->clear();
    _pools->clear();
}

void Pool::Add(PrefabPoolDescriptor descriptor)
{
    _poolDescriptors.push_back(std::move(descriptor));
}

void Pool::Initialize()
{
    if (std::exchange(*_initialized, true)) return;
    // The layout's template comes after the added ones, so it wins when names are equal.
    if (_written.prefab) _poolDescriptors.push_back(_written);
    for (const PrefabPoolDescriptor& descriptor : _poolDescriptors) {
        // A template that is listed twice keeps its first descriptor.
        if (!descriptor.prefab || Contains(descriptor.prefab.Get())) continue;
        // The PrefabPools lie behind unique_ptr, so the pointers in the map stay good when the
        // vector grows.
        PrefabPool& pool = *_pools->emplace_back(std::make_unique<PrefabPool>(Self(), descriptor));
        (*_poolsByName)[descriptor.prefab->Name()] = &pool;
        pool.Initialize();
    }
}

bool Pool::Contains(const Object* prefab) const
{
    return prefab && (prefab->Get<PooledInstance>() || Find(*prefab));
}

PrefabPool* Pool::Find(std::string_view prefabName) const
{
    // The error for an empty name comes from here; Known stays silent about it, which saves a
    // second one.
    if (prefabName.empty()) Log::Error("prefab cannot be null", &Self());
    auto found = _poolsByName->find(prefabName);
    return found == _poolsByName->end() ? nullptr : found->second;
}

PrefabPool* Pool::Find(const Object& prefab) const
{
    for (const auto& pool : *_pools)
        if (pool->Prefab() == &prefab) return pool.get();
    return nullptr;
}

PrefabPool* Pool::Known(PrefabPool* pool, std::string_view prefabName) const
{
    if (!pool && !prefabName.empty())
        Log::Error("No prefab pool exists for prefab: " + std::string(prefabName), &Self());
    return pool;
}

PrefabPool* Pool::GetPrefabPool(std::string_view prefabName)
{
    return Known(Find(prefabName), prefabName);
}

PrefabPool* Pool::GetPrefabPool(const Object& prefab)
{
    return Known(Find(prefab), prefab.Name());
}

Object* Pool::GetPrefab(std::string_view prefabName)
{
    PrefabPool* pool = GetPrefabPool(prefabName);
    return pool ? pool->Prefab() : nullptr;
}

void Pool::Despawn(Object& instance)
{
    // The copy knows its own PrefabPool, so no lookup is needed. An object without the component
    // is left as it is.
    if (PooledInstance* pooled = instance.Get<PooledInstance>()) pooled->Despawn();
}

void Pool::DespawnAll(std::string_view prefabName)
{
    if (PrefabPool* pool = GetPrefabPool(prefabName)) pool->DespawnAll();
}

void Pool::DespawnAll(const Object& prefab)
{
    if (PrefabPool* pool = GetPrefabPool(prefab)) pool->DespawnAll();
}
