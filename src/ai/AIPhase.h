#pragma once
#include "ai/AIHelper.h"
#include "ai/AIPersona.h"
#include "ai/AITime.h"
#include "engine/scene/Routine.h"
#include "match/board/Territory.h"
#include "match/players/Player.h"
#include <string_view>

class AIController;

// What an AI player does in one phase of its turn.
class AIPhase {
public:
    explicit AIPhase(AIController& ai) : _ai(ai) {}
    virtual ~AIPhase() = default;

    // One step: one move, or the end of the phase. The controller asks for the next one.
    virtual Routine ExecuteAction() = 0;

protected:
    Player& player() const;
    AIPersona& persona() const;
    AIHelper& helper() const;
    bool isFastForward() const;

    // What the other players see of it; labels only outside fast-forward.
    void ShowSelection(std::initializer_list<Territory*> countries) const;
    void ShowLabel(Territory& country, char sign, int units) const;

    AIPause PauseBeforeAction() const;               // for others to see what it is up to
    Routine WaitForDebugger(const char* step) const; // after a choice, while a developer watches
    Routine EndPhase();                              // after a little while

    AIController& _ai;
};
