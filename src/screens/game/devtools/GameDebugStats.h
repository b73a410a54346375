#pragma once
#include "ai/devtools/AIDebuggerStats.h"
#include "ui/elements/PartFinder.h"

// Lists what the score of one territory is made of.
class GameDebugStats final : public PartFinder {
public:
    void UpdateStats(const AIDebuggerStats& data);
};
