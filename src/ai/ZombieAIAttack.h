#pragma once
#include "ai/AIAttack.h"

// Half of those who fall rise again as zombies.
class ZombieAIAttack : public AIAttack {
public:
    using AIAttack::AIAttack;

protected:
    Routine OnConquest(Ref<Territory> target, int defenderLoss) override;
};
