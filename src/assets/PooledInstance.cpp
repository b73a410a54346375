/*
 * Links a copy to the PrefabPool that made it, so that it can be given back without knowing the
 * pool.
 */
#include "assets/PooledInstance.h"
#include "assets/PrefabPool.h"
#include "engine/base/Log.h"

bool PooledInstance::TryDespawn(Object* object, DespawnFallbackPolicy fallback)
{
    if (!object) return false;
    PooledInstance* instance = object->Get<PooledInstance>();
    if (instance && instance->_pool) {
        instance->Despawn();
        // Also true for a copy that was idle already; false even when the fallback destroyed the
        // object.
        return true;
    }
    if (fallback == DespawnFallbackPolicy::Destroy) object->Destroy();
    if (fallback == DespawnFallbackPolicy::Deactivate) object->SetActive(false);
    return false;
}

void PooledInstance::Despawn()
{
    if (_pool) (*_pool)->Despawn(*this);
}

void PooledInstance::Bind(PrefabPool& pool)
{
    if (_pool) return Log::Error("Instance is already bound!", &Self());
    _pool = &pool;
}
