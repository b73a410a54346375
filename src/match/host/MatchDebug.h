#pragma once
#include "match/devtools/DebugCoreScreen.h"

// Switches of development builds.
struct MatchDebug {
    bool isAIBattle = DebugCoreScreen::IsAIBattle;      // AI players go on without people
    int aiBattleCount = DebugCoreScreen::AIBattleCount; // battles remaining
    bool slowerFastForward = DebugCoreScreen::SlowerFastForward;
    bool isZombieAlwaysOutbreak = DebugCoreScreen::IsZombieAlwaysOutbreak;
};
