#pragma once
#include "screens/game/devtools/GameDebugStats.h"

class Camera;
class Territory;

// Stands over a territory with its units and the score that an AI player gives it. A click opens the breakdown.
class GameDebugItem final : public PartFinder {
public:
    void Initialize(Territory& country);
    Territory* Country() const { return _country; }
    void UpdatePosition(const Camera& camera, float scale);
    void Disable();
    void SetStats(const AIDebuggerStats& stats);
    void ToggleStats();

private:
    Territory* _country = nullptr;
    Ref<GameDebugStats> _stats;
};
