#pragma once
#include "assets/PooledInstance.h"

// Gives any object back to its pool after a while of game time.
class DespawnManager {
public:
    using Policy = PooledInstance::DespawnFallbackPolicy;
    // A new call takes the place of the one before.
    static void Register(Object& object, float seconds, Policy fallbackPolicy = Policy::Default);
    static void Deregister(const Object& object); // it stays
};

// Does so with its own object.
class Despawner : public Component {
public:
    using Policy = PooledInstance::DespawnFallbackPolicy;

    float Delay() const { return _delay; }
    void SetDelay(float seconds) { _delay = seconds > 0 ? seconds : 0; }
    void SetStartTimerOnEnable(bool starts) { _startTimerOnEnable = starts; }
    void SetFallbackPolicy(Policy policy) { _fallbackPolicy = policy; }

    void Despawn() { DespawnDelay(_delay); }
    void DespawnDelay(float seconds) { DespawnManager::Register(Self(), seconds, _fallbackPolicy); }
    void DespawnImmediately() { PooledInstance::TryDespawn(&Self(), _fallbackPolicy); }

    void Enabled() override;

private:
    float _delay = 1;
    bool _startTimerOnEnable = true;
    Policy _fallbackPolicy = Policy::Destroy;
};
