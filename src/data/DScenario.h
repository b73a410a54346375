#pragma once
#include "data/DGame.h"

// A game that starts from a stored match and may end by an objective of its own.
class DScenario : public DGame {
public:
    enum class eObjectiveType { None = 0, Defeat = 1, Survive = 2 };

    std::string_view info; // key of the briefing
    std::string_view thumbnailOverlay;
    eObjectiveType objectiveType = eObjectiveType::None;
    std::string_view objectiveValue;            // the name of the seat to defeat, or the rounds to survive
    std::string_view gameState, setupGameState; // the whole start, and its options alone
    bool forceColor = false;                    // the local player's seat keeps its stored colour
    bool reorganisePlayers = false; // after loading, the seats turn until the first one is played on this device

    bool IsTutorial() const { return id == "scenario_tutorial"; } // the guided one
    bool HasObjective() const { return objectiveType != eObjectiveType::None; }
    bool IsOwned() const override { return true; }
};
