#pragma once
#include "engine/scene/Component.h"

class PrefabPool;

// Marks a copy that belongs to a pool, and brings it back.
class PooledInstance : public Component {
public:
    enum class DespawnFallbackPolicy { None = 0, Deactivate = 1, Destroy = 2, Default = Destroy }; // for other objects

    // Gives the object back to its pool; says whether it has one. Otherwise it does with it what the policy says.
    static bool TryDespawn(Object* object, DespawnFallbackPolicy fallback = DespawnFallbackPolicy::Default);
    void Despawn();

    void Bind(PrefabPool& pool);
    PrefabPool* GetPrefabPool() const { return _pool; }
    bool IsSpawned() const { return _isSpawned; }

private:
    friend class PrefabPool;
    Fresh<PrefabPool*> _pool;
    Fresh<bool> _isSpawned;
};

// For components that want to know.
class IPooledInstanceSpawnedHandler {
public:
    virtual ~IPooledInstanceSpawnedHandler() = default;
    virtual void OnPooledInstanceSpawned() = 0;
};
class IPooledInstanceDespawnedHandler {
public:
    virtual ~IPooledInstanceDespawnedHandler() = default;
    virtual void OnPooledInstanceDespawned() = 0;
};
