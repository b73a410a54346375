#pragma once
#include "engine/scene/Routine.h"
#include <functional>

// The waits of the program's routines:  co_await ToolsCoroutine::WaitForSeconds(0.5f);
class ToolsCoroutine {
public:
    static Wait::Seconds WaitForSeconds(float seconds) { return Wait::Seconds(seconds); } // longer in a paused game
    static Wait::RealSeconds WaitForRealSeconds(float seconds) { return Wait::RealSeconds(seconds); }
    static Wait::Frame WaitForEndOfFrame() { return {}; } // goes on in the next frame

    // Checks the condition in the next frame and then once a period, until it holds or, with a limit, it was checked
    // once more than the limit says. Whoever needs to know whether it held checks again.
    static Routine WaitForPoll(std::function<bool()> conditionCheck, float pollDuration, int maxAttempts);
};
