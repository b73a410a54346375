#include "core/objects/ToolsCoroutine.h"
#include "engine/base/Clock.h"
#include <cmath>

Routine ToolsCoroutine::WaitForPoll(std::function<bool()> conditionCheck, float pollDuration, int maxAttempts)
{
    double start = Clock::Real() - Clock::tolerance;
    for (int attempt = 0; maxAttempts < 0 || attempt <= maxAttempts; ++attempt) {
        do co_await Wait::Frame();
        while (std::floor((Clock::Real() - start) / pollDuration) < attempt);
        if (conditionCheck()) break;
    }
}
