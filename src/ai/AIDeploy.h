#pragma once
#include "ai/AIDeployed.h"
#include "ai/AIPhase.h"
#include "match/board/TerritoryList.h"

// Places the units that the turn brings.
class AIDeploy : public AIPhase, public AIDeployed {
public:
    using AIPhase::AIPhase;
};
