#pragma once
#include "engine/base/Clock.h"
#include "engine/scene/Routine.h"

namespace Qel::Dice {

// The time that dice may take of a frame. Clocks that go by steps stand still meanwhile, so that a match which repeats
// doesn't depend on the machine. Made from milliseconds, it is also a wait that ends with Stop.
class WaitForTimeBudget final : public RoutineWait {
public:
    explicit WaitForTimeBudget(TimeSpan timeBudget) : _timeBudget(timeBudget) {}
    explicit WaitForTimeBudget(float milliseconds)
        : WaitForTimeBudget(TimeSpan::FromSeconds(double(milliseconds) / 1000))
    {
        _isActive = true;
    }

    bool IsOverBudget() const { return Clock::Real() - _start >= _timeBudget.TotalSeconds(); }
    void Restart() { _start = Clock::Real(); }
    void Stop() { _isActive = false; }
    bool IsOver() override { return !_isActive; }

private:
    TimeSpan _timeBudget;
    double _start = Clock::Real();
    bool _isActive = false;
};

} // namespace Qel::Dice
