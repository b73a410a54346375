#include "assets/Despawner.h"

void Despawner::Enabled()
{
    if (_startTimerOnEnable && _delay > 0) Despawn();
}

void Despawner::DespawnDelay(float seconds)
{
    _timer.Kill();
    if (seconds <= 0) return DespawnImmediately();
    _timer = ::Delay(*this, seconds, [this] { DespawnImmediately(); });
    _timer.OnGameTime();
}
