/*
 * Shortens the inherited pause before an action to 20 to 40 percent, and draws 0.05 to 0.15 for a
 * deployment, or exactly 0 in fast forward.
 */
#include "ai/ZombieAITime.h"
#include "engine/base/Random.h"

float ZombieAITime::GetBeforeActionTime() const
{
    return AITime::GetBeforeActionTime() * Random::Range(0.2f, 0.4f);
}

float ZombieAITime::GetDeployTime() const
{
    return isFastForward ? 0 : Random::Range(0.0f, 0.1f) + 0.05f;
}
