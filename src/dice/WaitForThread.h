#pragma once
#include "engine/base/Worker.h"
#include "engine/scene/Routine.h"

namespace Qel::Dice {

// Lets a routine wait for a calculation on a thread of its own. A failure there goes to the routine.
class WaitForThread final : public RoutineWait {
public:
    explicit WaitForThread(std::function<void()> action) : _worker(std::move(action)) {}

    bool IsOver() override { return _worker.IsDone(); }
    void await_resume() const { _worker.Check(); }

private:
    Worker _worker;
};

} // namespace Qel::Dice
