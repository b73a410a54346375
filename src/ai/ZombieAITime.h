#pragma once
#include "ai/AITime.h"

// The horde acts faster.
class ZombieAITime : public AITime {
public:
    using AITime::AITime;
    float GetBeforeActionTime() const override;
    float GetDeployTime() const; // between two territories
};
