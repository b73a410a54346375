#pragma once
#include "engine/base/Ref.h"
#include "engine/scene/Routine.h"

// One run of a routine with everything it awaits. Loop drives them all; the game holds RoutineHandles.
class RoutineRun {
public:
    static void ResumeAll(bool atEndOfFrame);
    static void StopEvery();

private:
    friend class Routine;
    friend class RoutineHandle;
    friend class RoutineWait;
    friend struct Routine::promise_type;
    friend struct Routine::Awaiter;

    RoutineRun(Component& host, Routine routine) : _host(host), _routine(std::move(routine)) {}
    void Resume();
    void Stop();
    void End();
    void Release();

    Ref<Component> _host;
    Routine _routine;
    std::coroutine_handle<> _next; // where it goes on
    RoutineWait* _wait = nullptr;  // lives in the waiting code
    int _waitingSince = 0;
    bool _waitsForEndOfFrame = false;
    bool _isRunning = true;
    int _onStack = 0; // its code is being run
    int _handles = 0;
    bool _isListed = true;
};
