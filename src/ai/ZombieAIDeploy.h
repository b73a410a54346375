#pragma once
#include "ai/AIDeploy.h"

// The horde grows everywhere at once.
class ZombieAIDeploy : public AIDeploy {
public:
    using AIDeploy::AIDeploy;
    Routine ExecuteAction() override;

private:
    int GetGrowth(Territory& country, int limit, float factor) const;
};
