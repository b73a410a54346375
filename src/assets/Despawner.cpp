/*
 * Keeps one running timer for each object that is to be despawned, in a map shared by the whole
 * program. Despawner is the component that starts such a timer for its own object, on being
 * enabled if it is set so.
 */
#include "assets/Despawner.h"
#include "engine/scene/Object.h"
#include "engine/scene/Tween.h"
#include <map>

static std::map<const Object*, Tween> pending;

void DespawnManager::Register(Object& object, float seconds, Policy fallbackPolicy)
{
    // Stops an earlier timer first, or the object would go at the old time as well.
    Deregister(object);
    if (seconds <= 0) return void(PooledInstance::TryDespawn(&object, fallbackPolicy));
    pending[&object] = Delay(object, seconds, [&object, fallbackPolicy] {
                           PooledInstance::TryDespawn(&object, fallbackPolicy);
                       }).OnGameTime();
}

void DespawnManager::Deregister(const Object& object)
{
    if (auto found = pending.find(&object); found != pending.end()) found->second.Kill();
    // Also sweeps out other objects' timers that have run out, as nothing else removes them from
    // the map.
    std::erase_if(pending, [](const auto& one) { return !one.second.IsActive(); });
}

void Despawner::Enabled()
{
    if (_startTimerOnEnable && _delay > 0) Despawn();
}
