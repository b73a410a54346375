#pragma once

// What developers can switch on for a build.
struct DebugCoreScreen {
    static constexpr bool IsExpanded = false;
    static constexpr bool IsZombieAlwaysOutbreak = false;
    static constexpr bool IsAIBattle = false;
    static constexpr int AIBattleCount = 0;
    static constexpr bool SlowerFastForward = false;
    static constexpr bool RandomizeOrder = false;
    static constexpr bool MapChecker = false;
};
